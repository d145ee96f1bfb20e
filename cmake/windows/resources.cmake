# What Windows shows of a program without starting it: its icon, and its name and version.
set(_icon_maker ${PROJECT_BINARY_DIR}/make_icon)
computers_program(${_icon_maker} ${CMAKE_CURRENT_LIST_DIR}/resources/make_icon.cpp)
block(PROPAGATE _version _version_numbers)
  include(${PROJECT_SOURCE_DIR}/cmake/version.cmake)
  string(REGEX REPLACE "(.+)-(.+)-(.+)" "\\3.\\2.\\1" _version "${day}") # as the main window has it
  string(REGEX REPLACE "-0?" "," _version_numbers "${day}")
endblock()
set(_resources ${CMAKE_CURRENT_LIST_DIR}/resources/program.rc.in)

# suite_resources(TARGET OUTPUT DRAWING): a library has no DRAWING.
function(suite_resources name B_OUTPUT drawing)
  set(place ${CMAKE_CURRENT_BINARY_DIR}/${name})
  set(KIND VFT_DLL)
  if(drawing)
    set(KIND VFT_APP)
    set(ICON_LINE "1 ICON \"${place}.ico\"")
    add_custom_command(OUTPUT ${place}.ico DEPENDS make_icon_program ${_icon_maker} ${drawing} VERBATIM
      COMMAND env QT_QPA_PLATFORM=offscreen ${_icon_maker} ${drawing} ${place}.ico)
    set(icon ${place}.ico)
  endif()
  configure_file(${_resources} ${place}.rc @ONLY)
  add_custom_command(OUTPUT ${place}.rc.o DEPENDS ${place}.rc ${icon} VERBATIM
    COMMAND ${CMAKE_RC_COMPILER} ${place}.rc ${place}.rc.o)
  set_source_files_properties(${place}.rc.o PROPERTIES EXTERNAL_OBJECT ON GENERATED ON)
  target_sources(${name} PRIVATE ${place}.rc.o)
endfunction()
