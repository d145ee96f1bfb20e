// The lines of an open service book, and what its buttons do with them.
#pragma once

#include "platform/windows/browse.h"
#include "shared/service/service_book.h"

namespace service {

class ServiceLines {
public:
    ServiceLines(const BookMode& mode, const MachineBook& book); // tells why, when it cannot be opened

    explicit operator bool() const { return lines_.isOpen(); }
    windows::BrowseView& browse() { return browse_; }
    bool mayChange() const { return !book_.protect; }
    bool mayPrint() const { return bool(mode_.print); }

    void DODAJ_SLOG();
    void IZMENI_SLOG();
    void BRISI_SLOG();
    void NADJI_WORD();
    void showDossier();
    void print();

    std::function<void()> onLost; // another station has taken the table, which a box has shown

private:
    bool okOrReport(const tables::Result& result) const; // false = not done, and the user knows why
    bool open(tables::Access access);                    // unless it is open that way already
    tables::Order FIL() const; // the lines of this machine and history period, the oldest first

    const BookMode& mode_;
    const MachineBook& book_;
    tables::Access access_;
    tables::Table lines_;
    windows::BrowseView browse_;
};

void VIDI_HELP();

} // namespace service
