// Lists that keep what was used last on top: folders, and the values typed into fields.
#pragma once

#include <QMap>
#include <QSet>
#include <QStringList>

namespace galvina {

class TMyOptions;

constexpr int recentFolders = 20;

// Puts the trimmed text on top, once; an empty one changes nothing. `most` 0 = no limit.
void QL_AddLine(const QString& text, QStringList& list, int most = recentFolders);

// The values typed into drop-down fields, by the field's name ("TE_Title"). Fields of one name share one history, in
// whichever window they stand.
class ValueHistories {
public:
    explicit ValueHistories(TMyOptions& store) : store_(store) {}

    QStringList values(const QString& field);
    void Combo_Remembertext(const QString& field, const QString& text);
    void replace(const QString& field, const QStringList& values);
    bool Combo_Save(); // those that have changed

private:
    TMyOptions& store_;
    QMap<QString, QStringList> lists_;
    QSet<QString> changed_;
};

} // namespace galvina
