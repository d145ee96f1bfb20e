# Compiler and linker: what is optimised, what is checked, and what makes the build quicker where it is installed.

get_property(several_configurations GLOBAL PROPERTY GENERATOR_IS_MULTI_CONFIG)
if(NOT CMAKE_BUILD_TYPE AND NOT several_configurations)
  if(SANITIZE)
    set(CMAKE_BUILD_TYPE Debug) # with Qt's own assertions
  else()
    set(CMAKE_BUILD_TYPE Release)
  endif()
endif()

if(MSVC)
  set(SUITE_WARNINGS /W4 /WX /utf-8 /permissive-)
  return()
endif()

set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")
if(SANITIZE)
  # Line numbers for the stack traces, no more. Warnings are the plain build's business: instrumented code brings
  # false ones.
  set(CMAKE_CXX_FLAGS_DEBUG "-O1 -g1 -fno-omit-frame-pointer -D_GLIBCXX_ASSERTIONS")
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all)
  add_link_options(-fsanitize=address,undefined)
  set(SUITE_WARNINGS -w)
else()
  set(SUITE_WARNINGS -Wall -Wextra -Wpedantic -Wnon-virtual-dtor -Woverloaded-virtual -Werror)
  if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
    list(APPEND SUITE_WARNINGS -Wshadow -Wconversion -Wno-sign-conversion)
  else()
    # GCC names much here that is right, and takes the checks of GoogleTest for an "else" that could belong elsewhere.
    # Clang, on Debian, finds the real faults.
    list(APPEND SUITE_WARNINGS -Wno-dangling-else)
  endif()
  # What ccache has from another clone leads a debugger to the sources of this one, when it is started at the top.
  add_compile_options($<$<CONFIG:Debug>:-fdebug-prefix-map=${PROJECT_SOURCE_DIR}=.>
    $<$<CONFIG:Debug>:-fdebug-prefix-map=${PROJECT_BINARY_DIR}=.>)
endif()

# ccache keeps what was compiled, for every clone alike: paths count from the top of the clone. A precompiled header is
# known by its .sum file (precompiled.cmake), else its 200 MB would be read for every file.
find_program(CCACHE ccache)
find_program(ENV_PROGRAM env)
if(CCACHE AND ENV_PROGRAM AND (NOT CMAKE_CXX_COMPILER_LAUNCHER OR CMAKE_CXX_COMPILER_LAUNCHER MATCHES "ccache$"))
  set(CMAKE_CXX_COMPILER_LAUNCHER ${ENV_PROGRAM} CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
    CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()

include(CheckLinkerFlag)
foreach(linker mold lld)
  check_linker_flag(CXX -fuse-ld=${linker} HAS_${linker})
  if(HAS_${linker})
    add_link_options(-fuse-ld=${linker})
    break()
  endif()
endforeach()
