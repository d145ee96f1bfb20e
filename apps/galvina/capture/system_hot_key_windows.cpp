#include "apps/galvina/capture/system_hot_key.h"

#include <QAbstractNativeEventFilter>
#include <QCoreApplication>
#include <QKeyEvent>
#include <QTimer>
#include <QWindow>

#include <windows.h>

namespace galvina {
namespace {

constexpr int identifier = 1; // need only differ from others of the same window

} // namespace

// The key is sent to a window that is never shown: a message without a window is lost while a system dialog is open.
struct SystemHotKey::System : QAbstractNativeEventFilter {
    bool nativeEventFilter(const QByteArray&, void* message, qintptr*) override
    {
        const MSG& sent = *static_cast<const MSG*>(message);
        if (sent.message != WM_HOTKEY || sent.hwnd != handle)
            return false;
        QTimer::singleShot(0, &window, pressed);
        return true;
    }

    std::function<void()> pressed;
    QWindow window;
    HWND handle = reinterpret_cast<HWND>(window.winId());
};

SystemHotKey::SystemHotKey(std::function<void()> pressed) : system_(std::make_unique<System>())
{
    system_->pressed = std::move(pressed);
    QCoreApplication::instance()->installNativeEventFilter(system_.get());
}

SystemHotKey::~SystemHotKey()
{
    UnSetHotKey();
}

bool SystemHotKey::isAvailable() const
{
    return true;
}

void SystemHotKey::SetHotKey(HotKey hotKey)
{
    UnSetHotKey();
    RegisterHotKey(system_->handle, identifier, UINT(Key_BoolToNum(hotKey)) | MOD_NOREPEAT, UINT(hotKey.key));
}

void SystemHotKey::UnSetHotKey()
{
    UnregisterHotKey(system_->handle, identifier);
}

int SystemHotKey::keyOf(const QKeyEvent& event) const
{
    const int key = int(event.nativeVirtualKey());
    return keyName(key).isEmpty() ? 0 : key;
}

} // namespace galvina
