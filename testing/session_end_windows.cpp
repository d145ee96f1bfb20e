// session_end TITLE: ends the program that has a window of this title as Windows does at the end of a session: asks all
// its windows, tells them, and stops it as soon as all have answered.
#include <vector>

#include <windows.h>

int wmain(int count, wchar_t** arguments)
{
    const HWND known = count == 2 ? FindWindowW(nullptr, arguments[1]) : nullptr;
    if (!known)
        return 1;
    DWORD process = 0;
    GetWindowThreadProcessId(known, &process);
    std::vector<HWND> all;
    const auto collect = [](HWND window, LPARAM into) -> BOOL {
        reinterpret_cast<std::vector<HWND>*>(into)->push_back(window);
        return TRUE;
    };
    EnumWindows(collect, LPARAM(&all));
    std::erase_if(all, [&](HWND window) {
        DWORD owner = 0;
        GetWindowThreadProcessId(window, &owner);
        return owner != process;
    });

    const HANDLE program = OpenProcess(PROCESS_TERMINATE, FALSE, process);
    for (const UINT message : {WM_QUERYENDSESSION, WM_ENDSESSION})
        for (const HWND window : all)
            SendMessageW(window, message, message == WM_ENDSESSION, LPARAM(ENDSESSION_LOGOFF));
    TerminateProcess(program, 99);
    return 0;
}
