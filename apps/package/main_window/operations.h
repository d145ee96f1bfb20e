// What each edition offers: one table feeds the transfer menu and the column of buttons.
#pragma once

#include "apps/package/edition/edition.h"
#include "shared/session/session.h"

#include <span>

namespace package {

enum class From { Menu, Button };

struct Operation {
    struct Call {
        const Edition& edition;
        const QString& dataFolder;
        From from;
    };
    QStringView caption;
    const char* icon;
    void (*run)(const Call& call);
    QStringView menuCaption = {}; // where it differs
    bool beginsGroup = false;
};

struct EditionLook {
    const char* banner;
    std::span<const Operation> operations;
};
EditionLook lookOf(const Edition& edition);

} // namespace package
