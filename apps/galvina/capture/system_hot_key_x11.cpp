#include "apps/galvina/capture/system_hot_key.h"
#include "platform/text/literals.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QSocketNotifier>
#include <QTimer>

// Last, since its macros have names that Qt uses too.
#include <X11/XKBlib.h>
#include <X11/keysym.h>

namespace galvina {
namespace {

bool refused = false;

// Xlib's own handler would end the program.
int noteRefusal(Display*, XErrorEvent*)
{
    refused = true;
    return 0;
}

Display* openDisplay()
{
    const bool isX11 = QGuiApplication::platformName() == u"xcb"_s && qgetenv("XDG_SESSION_TYPE") != "wayland";
    return isX11 ? XOpenDisplay(nullptr) : nullptr;
}

} // namespace

// A connection of its own, so that Qt's events stay Qt's.
struct SystemHotKey::System {
    KeyCode keyCodeOf(int key) const
    {
        const KeySym symbol = XStringToKeysym(keyName(key).toLatin1().constData());
        return symbol == NoSymbol ? 0 : XKeysymToKeycode(display.get(), symbol);
    }

    void readEvents()
    {
        while (XPending(display.get()) > 0) {
            XEvent event;
            XNextEvent(display.get(), &event);
            const bool isKey = event.type == KeyPress || event.type == KeyRelease;
            if (!isKey || event.xkey.keycode != grabbed)
                continue;
            if (!std::exchange(held, event.type == KeyPress) && held)
                QTimer::singleShot(0, &notifier, pressed);
        }
    }

    std::function<void()> pressed;
    std::unique_ptr<Display, int (*)(Display*)> display{openDisplay(), XCloseDisplay};
    QSocketNotifier notifier{QSocketNotifier::Read};
    KeyCode grabbed = 0;
    bool held = false;
};

SystemHotKey::SystemHotKey(std::function<void()> pressed) : system_(std::make_unique<System>())
{
    system_->pressed = std::move(pressed);
    if (!isAvailable())
        return;
    XkbSetDetectableAutoRepeat(system_->display.get(), True, nullptr); // no releases while a key is held
    system_->notifier.setSocket(ConnectionNumber(system_->display.get()));
    system_->notifier.setEnabled(true);
    QObject::connect(&system_->notifier, &QSocketNotifier::activated, [this] { system_->readEvents(); });
}

SystemHotKey::~SystemHotKey() = default;

bool SystemHotKey::isAvailable() const
{
    return system_->display != nullptr;
}

void SystemHotKey::SetHotKey(HotKey hotKey)
{
    UnSetHotKey();
    Display* display = system_->display.get();
    const KeyCode code = display ? system_->keyCodeOf(hotKey.key) : 0;
    if (code == 0) // which would stand for every key
        return;
    const unsigned modifiers =
        (hotKey.shift ? ShiftMask : 0) | (hotKey.ctrl ? ControlMask : 0) | (hotKey.alt ? Mod1Mask : 0);
    const unsigned capsLock = LockMask;
    const unsigned numLock = XkbKeysymToModifiers(display, XK_Num_Lock);

    refused = false;
    const XErrorHandler usualHandler = XSetErrorHandler(noteRefusal);
    for (const unsigned locks : {0U, capsLock, numLock, capsLock | numLock})
        XGrabKey(display, code, modifiers | locks, DefaultRootWindow(display), False, GrabModeAsync, GrabModeAsync);
    XSync(display, False);
    XSetErrorHandler(usualHandler);

    system_->grabbed = code;
    if (refused)
        UnSetHotKey();
    system_->readEvents(); // what came during the wait does not wake the notifier
}

void SystemHotKey::UnSetHotKey()
{
    if (system_->grabbed == 0)
        return;
    Display* display = system_->display.get();
    XUngrabKey(display, std::exchange(system_->grabbed, 0), AnyModifier, DefaultRootWindow(display));
    XFlush(display);
    system_->held = false;
}

int SystemHotKey::keyOf(const QKeyEvent& event) const
{
    for (int key = 0; key < 256 && isAvailable() && event.nativeScanCode() != 0; ++key) {
        if (system_->keyCodeOf(key) == event.nativeScanCode())
            return key;
    }
    return 0;
}

} // namespace galvina
