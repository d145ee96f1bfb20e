#include "platform/modal/termination.h"

#include <QObject>

#include <cstdlib>
#include <future>
#include <mutex>
#include <string_view>
#include <thread>

#include <windows.h>

namespace windows {

namespace {

// Windows ends a program as soon as all its windows have answered WM_ENDSESSION, but those that people see can close
// only after their answer. So a hidden one, in a thread of its own, answers as the last thing that the program does.
// After 5 seconds Windows shows what it waits for, and lets the user choose.
class SessionEnd {
public:
    static SessionEnd& instance()
    {
        static auto* const only = new SessionEnd; // the thread may use it to the very end of the program
        return *only;
    }

    void listen(QObject* context, const std::function<void()>& stop)
    {
        const std::lock_guard guard(lock_);
        context_ = context;
        stop_ = stop;
        QObject::connect(context, &QObject::destroyed, [this] {
            const std::lock_guard guard(lock_);
            context_ = nullptr;
        });
    }

private:
    SessionEnd()
    {
        std::promise<DWORD> listens;
        std::future<DWORD> number = listens.get_future();
        thread_ = std::thread(answerWindows, std::move(listens));
        number_ = number.get();
        std::atexit([] {
            PostThreadMessageW(instance().number_, WM_QUIT, 0, 0);
            instance().thread_.join();
            if (instance().hasAnswered_)
                Sleep(1000); // Windows ends the program now; who is gone before the answer arrives confuses it
        });
    }

    static void answerWindows(std::promise<DWORD> listens)
    {
        WNDCLASSW kind{};
        kind.lpfnWndProc = answer;
        kind.hInstance = GetModuleHandleW(nullptr);
        kind.lpszClassName = L"SessionEnd";
        RegisterClassW(&kind);
        CreateWindowW(kind.lpszClassName, nullptr, 0, 0, 0, 0, 0, nullptr, nullptr, kind.hInstance, nullptr);
        listens.set_value(GetCurrentThreadId());
        handleMessages();
    }

    static void handleMessages()
    {
        for (MSG message; GetMessageW(&message, nullptr, 0, 0) > 0;)
            DispatchMessageW(&message);
    }

    static LRESULT CALLBACK answer(HWND window, UINT message, WPARAM isEnding, LPARAM more)
    {
        if (message == WM_CLOSE) { // from a program that waits for this one, or from the task manager
            instance().stop();
            return 0;
        }
        if (message != WM_ENDSESSION || !isEnding)
            return DefWindowProcW(window, message, isEnding, more);
        ShutdownBlockReasonCreate(window,
                                  L"Čuva upisano i zatvara prozore - Stores what was typed, closes its windows");
        instance().stop();
        handleMessages(); // the user may break the end off, and try again later
        PostQuitMessage(0);
        instance().hasAnswered_ = true;
        return 0;
    }

    void stop()
    {
        const std::lock_guard guard(lock_);
        if (context_)
            QMetaObject::invokeMethod(context_, stop_, Qt::QueuedConnection);
    }

    std::thread thread_;
    DWORD number_ = 0;
    bool hasAnswered_ = false; // read when the thread has ended
    std::mutex lock_;
    QObject* context_ = nullptr;
    std::function<void()> stop_;
};

} // namespace

void onTermination(QObject* context, const std::function<void()>& stop)
{
    SessionEnd::instance().listen(context, stop);
}

bool closeSystemDialog()
{
    // Of several only the one on top is enabled.
    const auto closeDialog = [](HWND window, LPARAM) -> BOOL {
        wchar_t kind[16] = {};
        GetClassNameW(window, kind, std::size(kind));
        const bool isDialog =
            std::wstring_view(kind) == L"#32770" && IsWindowVisible(window) && IsWindowEnabled(window);
        return !isDialog || !PostMessageW(window, WM_CLOSE, 0, 0);
    };
    return !EnumThreadWindows(GetCurrentThreadId(), closeDialog, 0);
}

} // namespace windows
