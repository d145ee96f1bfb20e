# The drawings for Windows, where there is no Qt Svg: Debian's server lacks its source. This computer has it, and records each
# drawing as painter's steps; a header in the place of Qt's plays them, so the sources of the suite know nothing of it.
add_library(Qt6::Svg INTERFACE IMPORTED)
target_include_directories(Qt6::Svg INTERFACE ${CMAKE_CURRENT_LIST_DIR}/drawings)

find_program(COMPUTERS_COMPILER NAMES clang++-16 c++ REQUIRED)
execute_process(COMMAND env --unset=PKG_CONFIG_LIBDIR pkg-config --cflags --libs Qt6Svg
  OUTPUT_VARIABLE _qt_svg OUTPUT_STRIP_TRAILING_WHITESPACE COMMAND_ERROR_IS_FATAL ANY)
separate_arguments(_qt_svg)

# computers_program(PROGRAM SOURCE HEADER...): one that runs on this computer while building.
function(computers_program program source)
  add_custom_command(OUTPUT ${program} VERBATIM DEPENDS ${source} ${ARGN}
    COMMAND ${COMPUTERS_COMPILER} -std=c++17 -fPIC ${source} -o ${program} ${_qt_svg})
  cmake_path(GET program FILENAME name)
  add_custom_target(${name}_program DEPENDS ${program})
endfunction()

set(_recorder ${PROJECT_BINARY_DIR}/record_drawings)
computers_program(${_recorder} ${CMAKE_CURRENT_LIST_DIR}/drawings/record_drawings.cpp
  ${CMAKE_CURRENT_LIST_DIR}/drawings/recorded_drawing.h)

# suite_recorded_drawings(FOLDER DRAWING...): records them into FOLDER. One that looks different when played is an error.
function(suite_recorded_drawings folder)
  list(TRANSFORM ARGN REPLACE "^.*/" "${folder}/" OUTPUT_VARIABLE recorded)
  file(MAKE_DIRECTORY ${folder})
  add_custom_command(OUTPUT ${recorded} DEPENDS record_drawings_program ${_recorder} ${ARGN} VERBATIM
    COMMAND env QT_QPA_PLATFORM=offscreen ${_recorder} ${folder} ${ARGN})
endfunction()
