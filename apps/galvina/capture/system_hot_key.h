// A key that reaches this program whichever one is in front. There is one file for X11 and one for Windows.
#pragma once

#include "apps/galvina/capture/hot_key.h"

#include <functional>
#include <memory>

class QKeyEvent;

namespace galvina {

class SystemHotKey {
public:
    explicit SystemHotKey(std::function<void()> pressed); // runs from the event loop, once for a key that is held
    ~SystemHotKey();

    bool isAvailable() const; // not on Wayland, which keeps other programs' keys and pixels to itself

    void SetHotKey(HotKey hotKey); // in place of the last one; without effect where another program has it
    void UnSetHotKey();

    int keyOf(const QKeyEvent& event) const; // for HotKey::key, whatever modifiers are held; 0 = not known

private:
    struct System;
    std::unique_ptr<System> system_;
};

} // namespace galvina
