# Headers of Qt and the standard library that nearly every file includes, read once instead of five hundred times.
# The files still include what they use; a build without this works all the same.

set(_core_headers <QByteArray> <QDate> <QDir> <QFile> <QString> <QStringList> <algorithm> <functional> <map> <memory>
  <optional> <span> <vector>)
set(_window_headers ${_core_headers} <QApplication> <QKeyEvent> <QLabel> <QPainter> <QPointer> <QTimer> <QWidget>)

if(CMAKE_CXX_COMPILER_ID STREQUAL Clang AND NOT MSVC)
  # Without the dates of the headers and the path of the clone, so that ccache serves every clone.
  list(APPEND CMAKE_CXX_COMPILE_OPTIONS_CREATE_PCH -Xclang -fno-pch-timestamp)
  set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)
endif()

file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/precompiled.cpp CONTENT "") # keeps its date, so nothing is linked anew
function(_suite_precompile name headers)
  add_library(precompiled_${name} STATIC ${PROJECT_BINARY_DIR}/precompiled.cpp)
  target_link_libraries(precompiled_${name} PRIVATE suite_flags ${ARGN})
  target_precompile_headers(precompiled_${name} PRIVATE ${${headers}})
  # ccache reads this in place of the 130 MB of the compiled header, which hold nothing but what is named here.
  file(WRITE ${PROJECT_BINARY_DIR}/CMakeFiles/precompiled_${name}.dir/cmake_pch.hxx${CMAKE_PCH_EXTENSION}.sum
    "${${headers}}${_own_header} Qt ${Qt6_VERSION} ${CMAKE_CXX_COMPILER_ID} ${CMAKE_CXX_COMPILER_VERSION}")
endfunction()
_suite_precompile(core _core_headers Qt6::Core)
_suite_precompile(windows _window_headers Qt6::Widgets)

# Every test prints texts alike. The only header of ours here: ccache knows its content by this.
file(SHA256 ${PROJECT_SOURCE_DIR}/testing/printed_texts.h _own_header)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/testing/printed_texts.h)
list(APPEND _core_headers <gtest/gtest.h> <testing/printed_texts.h>)
list(APPEND _window_headers <gtest/gtest.h> <testing/printed_texts.h>)
_suite_precompile(core_test _core_headers Qt6::Core GTest::gtest)
_suite_precompile(windows_test _window_headers Qt6::Widgets GTest::gtest)

# The code of a test is not worth optimising, and takes the longest to optimise. Whoever uses a compiled header must
# have its options.
set(SUITE_TEST_OPTIONS $<$<AND:$<CONFIG:Release,Debug>,$<NOT:$<BOOL:${MSVC}>>>:-O0>)
target_compile_options(precompiled_core_test PRIVATE ${SUITE_TEST_OPTIONS})
target_compile_options(precompiled_windows_test PRIVATE ${SUITE_TEST_OPTIONS})
