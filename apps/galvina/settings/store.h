// The settings file of the photo organizer: named values and lists in sections.
#pragma once

#include <QRect>
#include <QStringList>

#include <functional>

namespace files {
class IniFile;
}

namespace galvina {

// Values come from the file each time. One that is missing, or is no number where one is wanted, reads as its default.
// Texts are written as UTF-8; what is not valid UTF-8 is read in code page 1250. Every writer says whether the file
// took it.
class TMyOptions {
public:
    explicit TMyOptions(const QString& fileName = {}); // in the program folder; none = Galvina.ini

    QString LoadValue(const QString& section, const QString& name, const QString& otherwise) const;
    int LoadValue(const QString& section, const QString& name, int otherwise) const;
    bool LoadValue(const QString& section, const QString& name, bool otherwise) const;
    QRect LoadValue(const QString& section, const QString& name, const QRect& otherwise) const;
    void LoadValue(const QString&, const QString&, const char*) const = delete; // would be taken for a bool

    bool SaveValue(const QString& section, const QString& name, const QString& value);
    bool SaveValue(const QString& section, const QString& name, int value);
    bool SaveValue(const QString& section, const QString& name, bool value);
    bool SaveValue(const QString& section, const QString& name, const QRect& value);
    void SaveValue(const QString&, const QString&, const char*) = delete;

    // Lists. Empty entries are not read; the entries 0 to `limit` are written (0 = all).
    QStringList Load_Component(const QString& section, const QString& name, const QStringList& otherwise = {}) const;
    bool Save_Component(const QString& section, const QString& name, const QStringList& list, int limit = 0);

    // The place of a window, by the window's name; by default near the corner, 200 pixels smaller than the screen.
    QRect Load_Form_Registry(const QString& window, QSize screen) const;
    bool Save_Form_Registry(const QString& window, const QRect& place);

    // The section that stands for the program's key in the registry; those below it are added with "\".
    static QString GetRegistry_MyPath();

    // All that `work` saves reaches the file in one write. false = none of it did.
    bool together(const std::function<void()>& work);

private:
    files::IniFile content() const;

    QString file_;
    files::IniFile* open_ = nullptr; // during together()
};

} // namespace galvina
