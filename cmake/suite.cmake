# How a folder of the suite becomes targets.
#
#   suite_module(account
#     LOGIC   item_calculation.cpp work_copy.cpp      # target account: Qt Core alone
#     SCREENS account_screen.cpp                      # target account_screens: windows
#     USES    tables text                             # what the logic stands on
#     SCREENS_USE windows boxes                       # what the screens need besides
#     TESTS_USE failing_disk)                         # what only the tests need
#
# A file NAME_test.cpp beside NAME.cpp is found by itself and becomes part of the module's test program;
# tests without such a twin are listed under LOGIC_TESTS and SCREEN_TESTS. A library made by hand gets its tests by
# `suite_tests(look testing_screens SOURCES palette.cpp fonts.cpp)`; `testing` in place of `testing_screens` has no window.

# What all our targets are compiled with; compiler.cmake has what depends on the compiler.
add_library(suite_flags INTERFACE)
target_include_directories(suite_flags INTERFACE ${PROJECT_SOURCE_DIR})
target_compile_definitions(suite_flags INTERFACE QT_NO_CAST_TO_ASCII QT_NO_FOREACH)
target_compile_options(suite_flags INTERFACE ${SUITE_WARNINGS})
include(cmake/precompiled.cmake)

function(suite_module name)
  cmake_parse_arguments(M "" "" "LOGIC;SCREENS;USES;SCREENS_USE;LOGIC_TESTS;SCREEN_TESTS;TESTS_USE" ${ARGN})
  if(M_UNPARSED_ARGUMENTS)
    message(FATAL_ERROR "suite_module(${name}): ${M_UNPARSED_ARGUMENTS}?")
  endif()
  if(M_LOGIC)
    add_library(${name} STATIC ${M_LOGIC})
    target_link_libraries(${name} PUBLIC suite_flags Qt6::Core ${M_USES})
    target_precompile_headers(${name} REUSE_FROM precompiled_core)
    suite_tests(${name} testing SOURCES ${M_LOGIC} FURTHER ${M_LOGIC_TESTS} USES ${M_TESTS_USE})
  endif()
  if(M_SCREENS)
    add_library(${name}_screens STATIC ${M_SCREENS})
    target_link_libraries(${name}_screens PUBLIC suite_flags Qt6::Widgets ${M_USES} ${M_SCREENS_USE} ${SUITE_PICTURES})
    target_precompile_headers(${name}_screens REUSE_FROM precompiled_windows)
    if(M_LOGIC)
      target_link_libraries(${name}_screens PUBLIC ${name})
    endif()
    suite_tests(${name}_screens testing_screens SOURCES ${M_SCREENS} FURTHER ${M_SCREEN_TESTS} USES ${M_TESTS_USE})
  endif()
endfunction()

# suite_drawing_files(TARGET PREFIX DRAWING...): the drawings of one folder, in the form that QSvgRenderer reads on the
# system built for. TARGET has them as :PREFIX/NAME.svg.
function(suite_drawing_files target prefix)
  list(GET ARGN 0 first)
  cmake_path(GET first PARENT_PATH folder)
  if(COMMAND suite_recorded_drawings)
    set(folder ${CMAKE_CURRENT_BINARY_DIR}/drawings)
    suite_recorded_drawings(${folder} ${ARGN})
  endif()
  list(TRANSFORM ARGN REPLACE "^.*/" "${folder}/" OUTPUT_VARIABLE drawings)
  qt_add_resources(${target} ${target}_drawings PREFIX ${prefix} BASE ${folder} FILES ${drawings})
endfunction()

# suite_drawings(TARGET): the pictures of this folder, for every program and test that links TARGET.
# windows::picture("NAME") then finds drawings/NAME.svg, and what a drawing_list.cpp beside that folder names.
function(suite_drawings target)
  file(GLOB drawings CONFIGURE_DEPENDS drawings/*.svg)
  if(drawings)
    suite_drawing_files(${target} /pictures ${drawings})
  endif()
  file(GLOB list CONFIGURE_DEPENDS drawing_list.cpp)
  if(list)
    # Nothing refers to this file, so the linker would leave it out of a static library.
    add_library(${target}_drawing_list OBJECT ${list})
    target_link_libraries(${target}_drawing_list PRIVATE suite_flags)
    target_link_libraries(${target} PUBLIC $<TARGET_OBJECTS:${target}_drawing_list>)
    add_dependencies(${target} ${target}_drawing_list)
  endif()
endfunction()

# suite_pictures(NAME USES look): a target for a folder that holds nothing but pictures. After
# `set(SUITE_PICTURES NAME)` the screens of all modules in that folder and below it have them.
function(suite_pictures name)
  cmake_parse_arguments(P "" "" "USES" ${ARGN})
  add_library(${name} STATIC ${PROJECT_BINARY_DIR}/precompiled.cpp) # an empty file: a library needs one
  target_link_libraries(${name} PUBLIC ${P_USES})
  suite_drawings(${name})
endfunction()

# The test program of a library: the tests beside its SOURCES and the FURTHER ones. A new test file is noticed at the
# next build; one that no library of its folder takes is an error, else it would never run.
function(suite_tests library main)
  cmake_parse_arguments(T "" "" "SOURCES;FURTHER;USES" ${ARGN})
  get_property(known DIRECTORY PROPERTY SUITE_TESTS_KNOWN)
  if(NOT known)
    set_property(DIRECTORY PROPERTY SUITE_TESTS_KNOWN ON) # the list itself counts as unset once it is empty
    file(GLOB left CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} *_test.cpp */*_test.cpp)
    file(GLOB own RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} */CMakeLists.txt) # folders with libraries of their own
    foreach(folder ${own})
      cmake_path(GET folder PARENT_PATH folder)
      list(FILTER left EXCLUDE REGEX "^${folder}/")
    endforeach()
    set_property(DIRECTORY PROPERTY SUITE_TESTS_LEFT ${left})
    cmake_language(DEFER CALL _suite_no_test_left)
  endif()
  get_property(left DIRECTORY PROPERTY SUITE_TESTS_LEFT)

  set(tests ${T_FURTHER})
  foreach(source ${T_SOURCES})
    string(REGEX REPLACE "\\.cpp$" "_test.cpp" twin ${source})
    if(twin IN_LIST left OR (twin MATCHES "/.*_test" AND EXISTS ${CMAKE_CURRENT_SOURCE_DIR}/${twin}))
      list(APPEND tests ${twin})
    endif()
  endforeach()
  if(NOT tests)
    return()
  endif()
  list(REMOVE_ITEM left ${tests})
  set_property(DIRECTORY PROPERTY SUITE_TESTS_LEFT ${left})

  add_executable(${library}_test ${tests})
  target_link_libraries(${library}_test PRIVATE ${main} ${library} ${T_USES})
  target_compile_options(${library}_test PRIVATE ${SUITE_TEST_OPTIONS})
  if(main STREQUAL testing)
    target_precompile_headers(${library}_test REUSE_FROM precompiled_core_test)
  else()
    target_precompile_headers(${library}_test REUSE_FROM precompiled_windows_test)
  endif()
  set(environment QT_QPA_PLATFORM=offscreen SCREENS_FOLDER=${PROJECT_BINARY_DIR}/screens)
  set(test ${library}_test)
  if(SANITIZE)
    # Here they also run as on a computer without any language settings.
    string(APPEND test .sanitized)
    list(APPEND environment SLOW_BUILD=1 LANG=C LC_ALL=)
  endif()
  if(CMAKE_CROSSCOMPILING)
    if(NOT ${library}_test IN_LIST TESTS_UNDER_WINE)
      return()
    endif()
    # Wine takes a minute for its first start on a busy computer, and hands on a variable of Qt when WINE stands before its
    # name.
    list(APPEND environment SLOW_BUILD=1 GTEST_FILTER=-${${library}_test_WITHOUT}
      WINEQT_QPA_FONTDIR=Z:/usr/share/fonts/truetype/liberation)
    add_dependencies(works_under_wine ${library}_test)
  endif()
  add_test(NAME ${test} COMMAND ${library}_test)
  # Only a test that hangs meets it: on a busy computer the longest one takes six minutes.
  set_tests_properties(${test} PROPERTIES TIMEOUT 1800 ENVIRONMENT "${environment}")
  if(SANITIZE)
    # Seldom the search for leaks itself crashes, after all tests of a program have passed: then nothing was searched.
    set_tests_properties(${test} PROPERTIES SKIP_REGULAR_EXPRESSION
      "PASSED  . [0-9]+ tests?[.]\nTracer caught signal [^\n]*\n[^\n]*LeakSanitizer has encountered a fatal error")
  endif()
endfunction()

function(_suite_no_test_left)
  get_property(left DIRECTORY PROPERTY SUITE_TESTS_LEFT)
  if(left)
    message(FATAL_ERROR "${CMAKE_CURRENT_SOURCE_DIR}: no library takes ${left}. "
      "Name it after a source file, or list it under LOGIC_TESTS or SCREEN_TESTS.")
  endif()
endfunction()

# The program folder: what ./run installs, by `cmake --install build --component suite --prefix FOLDER`.
#
#   suite_program(vodevad OUTPUT VODEVAD ICON shared/pictures/drawings/app_vodevad.svg SOURCES main.cpp USES main_window_screens)
#   suite_library(logo OUTPUT SOLVARLOGO SOURCES logo.cpp USES Qt6::Gui)           # SOLVARLOGO.so or .dll
#   suite_files(BMP pictures/camera.bmp pictures/pen.bmp)
#   suite_files(REPORT/ORIGINAL templates/account.html)                            # users may change it (originals.h)
#
# Every update replaces all of these, by ./run or by copying, so what users change must lie beside them.
# A library shows the outside only what it marks with Q_DECL_EXPORT. Programs and libraries take FOLDER for a place
# below the program folder. Data that the programs write are never installed.

add_custom_target(suite) # all that is installed
set(_suite_install "include(\"${PROJECT_SOURCE_DIR}/cmake/install.cmake\")")

function(suite_files folder)
  set(files)
  foreach(file ${ARGN})
    get_filename_component(file ${file} ABSOLUTE)
    if(NOT EXISTS ${file})
      message(FATAL_ERROR "suite_files(${folder}): there is no ${file}")
    endif()
    string(APPEND files " \"${file}\"")
  endforeach()
  install(CODE "${_suite_install}\ninstall_files_to(\"${folder}\"${files})" COMPONENT suite)
endfunction()

# Installs programs and libraries in a further folder, which is a program folder of its own.
function(suite_copies folder)
  foreach(target ${ARGN})
    install(CODE "${_suite_install}\ninstall_files_to(\"${folder}\" \"$<TARGET_FILE:${target}>\")" COMPONENT suite)
    set_property(GLOBAL APPEND PROPERTY SUITE_PROGRAMS "./${folder}|$<TARGET_FILE:${target}>")
  endforeach()
endfunction()

function(suite_program_folder folder)
  install(CODE "${_suite_install}\ninstall_client_marker(\"${folder}\")" COMPONENT suite)
endfunction()

function(suite_program name)
  if(NOT "ICON" IN_LIST ARGN)
    message(FATAL_ERROR "${name}: on a Windows desktop it would look like any program without an ICON")
  endif()
  add_executable(${name})
  _suite_binary(${name} ${ARGN})
endfunction()

function(suite_library name)
  add_library(${name} SHARED)
  _suite_binary(${name} ${ARGN})
  if(NOT WIN32) # else the static libraries in it would be shown too, and mixed up with those of the program
    target_link_options(${name} PRIVATE LINKER:--exclude-libs,ALL)
  endif()
endfunction()

suite_program_folder("")
install(CODE "${_suite_install}" COMPONENT suite)

function(_suite_binary name)
  cmake_parse_arguments(B "" "OUTPUT;FOLDER;ICON" "SOURCES;USES" ${ARGN})
  if(B_UNPARSED_ARGUMENTS)
    message(FATAL_ERROR "${name}: ${B_UNPARSED_ARGUMENTS}?")
  endif()
  if(NOT B_OUTPUT)
    set(B_OUTPUT ${name})
  endif()
  target_sources(${name} PRIVATE ${B_SOURCES})
  target_link_libraries(${name} PRIVATE suite_flags ${B_USES})
  if(B_ICON)
    cmake_path(ABSOLUTE_PATH B_ICON BASE_DIRECTORY ${PROJECT_SOURCE_DIR})
  endif()
  if(COMMAND suite_resources)
    suite_resources(${name} ${B_OUTPUT} "${B_ICON}")
  endif()
  # The build folder has the same layout, so that a program finds its libraries and helpers there too.
  set(place ${PROJECT_BINARY_DIR}/suite/${B_FOLDER})
  # Libraries are looked for only beside the program: above a worker's folder lies whatever he has moved it into.
  set_target_properties(${name} PROPERTIES OUTPUT_NAME ${B_OUTPUT} PREFIX "" WIN32_EXECUTABLE ON CXX_VISIBILITY_PRESET hidden
    RUNTIME_OUTPUT_DIRECTORY ${place} LIBRARY_OUTPUT_DIRECTORY ${place}
    BUILD_WITH_INSTALL_RPATH ON INSTALL_RPATH "$ORIGIN")
  add_dependencies(suite ${name})
  suite_copies("${B_FOLDER}" ${name})
endfunction()
