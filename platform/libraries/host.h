// What a program hands to a library that it has loaded at run time.
//
// A library has its own copy of every static that it links: no box service, a clock that tests cannot set, other open
// windows. So it links `text` alone and takes a Host with each call, which it keeps no longer than the call or the
// session that the call opens. A library that needs more derives its own interface from this one.
#pragma once

#include "platform/boxes/service.h"

#include <QByteArray>
#include <QDateTime>
#include <QString>

#include <optional>

namespace libraries {

class Host {
public:
    virtual ~Host() = default;

    virtual boxes::Service& boxes() = 0;
    virtual QDateTime now() = 0;

    // As their namesakes in platform/files, with paths of the suite.
    virtual QString native(const QString& path) = 0;
    virtual std::optional<QByteArray> readWhole(const QString& path, QString* reason = nullptr) = 0;
    [[nodiscard]] virtual bool writeWhole(const QString& path, QByteArrayView content, QString* reason = nullptr) = 0;
};

} // namespace libraries
