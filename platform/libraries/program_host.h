// The program's side of Host: its own boxes, clock and files.
#pragma once

#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/libraries/host.h"
#include "platform/text/clock.h"

namespace libraries {

// `Interface` is Host, or what a library derived from it; the program then adds the rest in a class derived from this.
template <class Interface = Host>
class ProgramHost : public Interface {
public:
    boxes::Service& boxes() override { return boxes::service(); }
    QDateTime now() override { return text::now(); }
    QString native(const QString& path) override { return files::native(path); }

    std::optional<QByteArray> readWhole(const QString& path, QString* reason = nullptr) override
    {
        return files::readWhole(path, reason);
    }

    bool writeWhole(const QString& path, QByteArrayView content, QString* reason = nullptr) override
    {
        return files::writeWhole(path, content, reason);
    }
};

} // namespace libraries
