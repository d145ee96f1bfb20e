// The boxes of the photo organizer, in its own language. Lines break at "\n" alone, so file names stay whole.
#pragma once

#include <QStringList>

#include <optional>

namespace galvina {

void showError(const QString& text);
void showWarning(const QString& text);
void showInformation(const QString& text);

bool askYesNo(const QString& question); // true = Yes

// A box with other buttons: the number of the chosen one from 1, 0 = closed.
int askQuestion(const QString& question, const QStringList& englishButtons);

std::optional<QString> askText(const QString& prompt, const QString& initial = {});

} // namespace galvina
