// Loads a library of the suite at run time.
#pragma once

#include <QLibrary>
#include <QString>

namespace libraries {

// Only the named file counts, never one that the system would find elsewhere. It stays loaded until the program ends,
// because texts that it has handed out point into it.
class Library {
public:
    explicit Library(const QString& path); // a path of the suite: "KALDERIX9.DLL" lies in the program folder

    explicit operator bool() const { return reason_.isEmpty(); }
    const QString& reason() const { return reason_; } // why it is not loaded, to be shown

    // What the library declares as `extern "C" Q_DECL_EXPORT`; nullptr = it has no such entry, or is not loaded.
    template <class Function>
    Function* entry(const char* name) const
    {
        return *this ? reinterpret_cast<Function*>(library_.resolve(name)) : nullptr;
    }

private:
    mutable QLibrary library_; // looking up a name is not const there
    QString reason_;
};

} // namespace libraries
