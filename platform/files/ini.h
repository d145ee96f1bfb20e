// Settings files: the suite's own by section and key, those of other tools through IniFile.
#pragma once

#include <QString>
#include <QStringList>

#include <functional>
#include <optional>

namespace files {

// The text of a settings file. A change touches one line: order, comments, blank lines and foreign keys stay as they
// are. Names of sections and keys are compared without regard to letter case; the lines before the first "[...]"
// are the section "".
class IniFile {
public:
    explicit IniFile(QString text = {}) : text_(std::move(text)) {}

    const QString& text() const { return text_; }

    QStringList keys(const QString& section) const;
    std::optional<QString> value(const QString& section, const QString& key) const; // without the blanks after "="
    void set(const QString& section, const QString& key, const QString& value);     // a line break becomes a blank
    // For a window that closes. What it did not change stays as another program may have stored it meanwhile.
    void setChanged(const QString& section, const QString& key, const QString& before, const QString& after);
    void remove(const QString& section, const QString& key);

private:
    struct Line;
    QList<Line> lines() const;
    std::optional<Line> find(const QString& section, const QString& key) const;

    QString text_;
};

// Reads the file anew, lets `change` work on it and writes it whole. Others who do the same wait meanwhile, so no
// change of theirs is lost. false = nothing was written, because the file cannot be read, is held too long, cannot
// be written, or a text does not fit the code page.
bool updateIni(const QString& path, const std::function<void(IniFile&)>& change);

// The suite's settings. No file named = KALDERIX.INI of the program folder. Nothing is cached. A missing key, section
// or file reads as "", 0 or false.
QString iniText(const QString& section, const QString& key, const QString& file = {});
qint64 iniNumber(const QString& section, const QString& key, const QString& file = {});
bool iniSwitch(const QString& section, const QString& key, const QString& file = {});

bool writeIniText(const QString& section, const QString& key, const QString& value, const QString& file = {});
bool writeIniNumber(const QString& section, const QString& key, qint64 value, const QString& file = {});
bool writeIniSwitch(const QString& section, const QString& key, bool value, const QString& file = {});

} // namespace files
