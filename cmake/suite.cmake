# How a folder of the suite becomes targets.
#
#   suite_module(account
#     LOGIC   item_calculation.cpp work_copy.cpp      # target account: Qt Core alone
#     SCREENS account_screen.cpp                      # target account_screens: windows
#     USES    tables text                             # what the logic stands on
#     SCREENS_USE windows boxes)                      # what the screens need besides
#
# A file NAME_test.cpp beside NAME.cpp is found by itself and becomes part of the module's test program;
# tests without such a twin are listed under LOGIC_TESTS and SCREEN_TESTS.

add_library(suite_flags INTERFACE)
target_compile_features(suite_flags INTERFACE cxx_std_20)
target_include_directories(suite_flags INTERFACE ${PROJECT_SOURCE_DIR})
target_compile_definitions(suite_flags INTERFACE QT_NO_CAST_TO_ASCII QT_NO_FOREACH QT_USE_QSTRINGBUILDER)
if(MSVC)
  target_compile_options(suite_flags INTERFACE /W4 /WX /utf-8 /permissive-)
else()
  target_compile_options(suite_flags INTERFACE -Wall -Wextra -Wpedantic -Wnon-virtual-dtor -Woverloaded-virtual -Werror)
endif()
if(SANITIZE)
  target_compile_options(suite_flags INTERFACE -fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer -g1)
  target_link_options(suite_flags INTERFACE -fsanitize=address,undefined)
endif()

function(_suite_twin_tests result)
  set(found)
  foreach(source ${ARGN})
    string(REGEX REPLACE "\\.cpp$" "_test.cpp" twin ${source})
    if(EXISTS ${CMAKE_CURRENT_SOURCE_DIR}/${twin})
      list(APPEND found ${twin})
    endif()
  endforeach()
  set(${result} ${found} PARENT_SCOPE)
endfunction()

function(_suite_test name main)
  add_executable(${name} ${ARGN})
  target_link_libraries(${name} PRIVATE ${main})
  add_test(NAME ${name} COMMAND ${name})
  set_tests_properties(${name} PROPERTIES TIMEOUT 600
    ENVIRONMENT "QT_QPA_PLATFORM=offscreen;SCREENS_FOLDER=${PROJECT_BINARY_DIR}/screens")
endfunction()

function(suite_module name)
  cmake_parse_arguments(M "" "" "LOGIC;SCREENS;USES;SCREENS_USE;LOGIC_TESTS;SCREEN_TESTS;RESOURCES" ${ARGN})
  if(M_UNPARSED_ARGUMENTS)
    message(FATAL_ERROR "suite_module(${name}): ${M_UNPARSED_ARGUMENTS}?")
  endif()
  if(M_LOGIC)
    add_library(${name} STATIC ${M_LOGIC})
    target_link_libraries(${name} PUBLIC suite_flags Qt6::Core ${M_USES})
    _suite_twin_tests(tests ${M_LOGIC})
    list(APPEND tests ${M_LOGIC_TESTS})
    if(tests)
      _suite_test(${name}_test testing ${tests})
      target_link_libraries(${name}_test PRIVATE ${name})
    endif()
  endif()
  if(M_SCREENS)
    add_library(${name}_screens STATIC ${M_SCREENS} ${M_RESOURCES})
    if(M_RESOURCES)
      set_target_properties(${name}_screens PROPERTIES AUTORCC ON)
    endif()
    target_link_libraries(${name}_screens PUBLIC suite_flags Qt6::Widgets ${M_USES} ${M_SCREENS_USE})
    if(M_LOGIC)
      target_link_libraries(${name}_screens PUBLIC ${name})
    endif()
    _suite_twin_tests(tests ${M_SCREENS})
    list(APPEND tests ${M_SCREEN_TESTS})
    if(tests)
      _suite_test(${name}_screens_test testing_screens ${tests})
      target_link_libraries(${name}_screens_test PRIVATE ${name}_screens)
    endif()
  endif()
endfunction()

# A program of the suite; ./run lays it into the program folder under OUTPUT.
function(suite_program name)
  cmake_parse_arguments(P "" "OUTPUT;FOLDER" "SOURCES;USES" ${ARGN})
  add_executable(${name} ${P_SOURCES})
  target_link_libraries(${name} PRIVATE suite_flags ${P_USES})
  if(P_OUTPUT)
    set_target_properties(${name} PROPERTIES OUTPUT_NAME ${P_OUTPUT})
  endif()
  set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${PROJECT_BINARY_DIR}/suite/${P_FOLDER})
  install(TARGETS ${name} RUNTIME DESTINATION ./${P_FOLDER} COMPONENT suite)
endfunction()
