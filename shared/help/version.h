// The commit that was built; each build writes version.cpp (cmake/version.cmake).
#pragma once

namespace help {

extern const char* const commitDay; // "2024-12-16"
extern const char* const commit;    // its short name; empty where nobody knows it

} // namespace help
