# The drawings for Windows, where there is no Qt Svg: Debian's server lacks its source. This computer has it, and records each
# drawing as painter's steps; a header in the place of Qt's plays them, so the sources of the suite know nothing of it.
add_library(Qt6::Svg INTERFACE IMPORTED)
target_include_directories(Qt6::Svg INTERFACE ${CMAKE_CURRENT_LIST_DIR}/drawings)

find_program(COMPUTERS_COMPILER NAMES clang++-16 c++ REQUIRED)
execute_process(COMMAND env --unset=PKG_CONFIG_LIBDIR pkg-config --cflags --libs Qt6Svg
  OUTPUT_VARIABLE _qt_svg OUTPUT_STRIP_TRAILING_WHITESPACE COMMAND_ERROR_IS_FATAL ANY)
separate_arguments(_qt_svg)
set(_recorder ${PROJECT_BINARY_DIR}/record_drawings)
set(_recorder_source ${CMAKE_CURRENT_LIST_DIR}/drawings/record_drawings.cpp)
add_custom_command(OUTPUT ${_recorder} VERBATIM
  DEPENDS ${_recorder_source} ${CMAKE_CURRENT_LIST_DIR}/drawings/recorded_drawing.h
  COMMAND ${COMPUTERS_COMPILER} -std=c++17 -fPIC ${_recorder_source} -o ${_recorder} ${_qt_svg})
add_custom_target(drawing_recorder DEPENDS ${_recorder})

# suite_recorded_drawings(FOLDER DRAWING...): records them into FOLDER. One that looks different when played is an error.
function(suite_recorded_drawings folder)
  list(TRANSFORM ARGN REPLACE "^.*/" "${folder}/" OUTPUT_VARIABLE recorded)
  file(MAKE_DIRECTORY ${folder})
  add_custom_command(OUTPUT ${recorded} DEPENDS drawing_recorder ${_recorder} ${ARGN} VERBATIM
    COMMAND env QT_QPA_PLATFORM=offscreen ${_recorder} ${folder} ${ARGN})
endfunction()
