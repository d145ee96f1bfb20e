// The numbered texts of a desk tool: built in in English, and replaced one by one from a language file.
#pragma once

#include <QStringList>

namespace desk {

class LanguageTable {
public:
    explicit LanguageTable(QStringList builtIn) : texts_(std::move(builtIn)) {}

    // From Languages/TOOL/ of the program folder, else from Languages/ itself. Without a name, or without its file,
    // the user's own language is tried.
    void load(const QString& programFolder, const QString& tool, const QString& language);
    void replaceFrom(const QString& languageFile); // its content

    const QString& operator[](int number) const { return texts_[number - 1]; }

    // For the few texts that language files have no number for.
    QString either(const QString& english, const QString& serbian) const { return isSerbian_ ? serbian : english; }

private:
    QStringList texts_;
    bool isSerbian_ = false;
};

} // namespace desk
