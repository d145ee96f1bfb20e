// window_list FILE: keeps the windows of Windows' screen in a text file, a line each: 1 for the one with the focus, its
// handle, the place of its inside (x y width height), and its title. It ends when the file is gone.
// window_list HANDLE to-front|minimize: does that with the window.
#include <array>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>

#include <windows.h>

namespace {

std::string titleOf(HWND window)
{
    std::array<wchar_t, 500> title{};
    std::array<char, 1500> utf8{};
    GetWindowTextW(window, title.data(), int(title.size()));
    WideCharToMultiByte(CP_UTF8, 0, title.data(), -1, utf8.data(), int(utf8.size()), nullptr, nullptr);
    return utf8.data();
}

BOOL CALLBACK addLine(HWND window, LPARAM list)
{
    const std::string title = titleOf(window);
    if (!IsWindowVisible(window) || IsIconic(window) || title.empty())
        return TRUE;
    RECT inside;
    POINT corner = {0, 0};
    GetClientRect(window, &inside);
    ClientToScreen(window, &corner);
    *reinterpret_cast<std::ostringstream*>(list)
        << (window == GetForegroundWindow()) << ' ' << reinterpret_cast<UINT_PTR>(window) << ' ' << corner.x << ' '
        << corner.y << ' ' << inside.right << ' ' << inside.bottom << ' ' << title << '\n';
    return TRUE;
}

} // namespace

int wmain(int count, wchar_t** arguments)
{
    if (count == 3) {
        const auto window = reinterpret_cast<HWND>(std::stoull(arguments[1]));
        const bool isMinimized = arguments[2] == std::wstring(L"minimize");
        return (isMinimized ? PostMessageW(window, WM_SYSCOMMAND, SC_MINIMIZE, 0) : SetForegroundWindow(window)) ? 0
                                                                                                                 : 1;
    }
    const std::wstring file = arguments[1], next = file + L".new";
    for (std::string last; GetFileAttributesW(file.c_str()) != INVALID_FILE_ATTRIBUTES; Sleep(10)) {
        std::ostringstream list("Windows:\n", std::ios::ate);
        EnumWindows(addLine, reinterpret_cast<LPARAM>(&list));
        if (list.str() == last)
            continue;
        last = list.str();
        std::ofstream(std::filesystem::path(next), std::ios::binary) << last;
        MoveFileExW(next.c_str(), file.c_str(), MOVEFILE_REPLACE_EXISTING);
    }
    return 0;
}
