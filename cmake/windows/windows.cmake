# What a build for Windows has besides: recorded drawings, icons and versions, and the libraries beside the programs.
include(${CMAKE_CURRENT_LIST_DIR}/drawings.cmake)
include(${CMAKE_CURRENT_LIST_DIR}/resources.cmake)
include(${CMAKE_CURRENT_LIST_DIR}/tests.cmake)
add_link_options(-s) # no symbols: the folder is carried to other computers

# Where the libraries lie that the programs load. Those of the compiler lose their symbols, most of their size.
list(TRANSFORM WINDOWS_LIBRARIES APPEND /bin OUTPUT_VARIABLE SUITE_LIBRARY_FOLDERS)
list(APPEND SUITE_LIBRARY_FOLDERS ${PROJECT_BINARY_DIR}/compiler)
file(MAKE_DIRECTORY ${PROJECT_BINARY_DIR}/compiler)
foreach(library stdc++-6 gcc_s_seh-1 winpthread-1)
  execute_process(COMMAND ${CMAKE_CXX_COMPILER} -print-file-name=lib${library}.dll OUTPUT_VARIABLE file
    OUTPUT_STRIP_TRAILING_WHITESPACE COMMAND_ERROR_IS_FATAL ANY)
  execute_process(COMMAND ${CMAKE_STRIP} ${file} -o ${PROJECT_BINARY_DIR}/compiler/lib${library}.dll
    COMMAND_ERROR_IS_FATAL ANY)
endforeach()

function(_suite_install_libraries)
  get_property(programs GLOBAL PROPERTY SUITE_PROGRAMS)
  install(CODE "include(\"${PROJECT_SOURCE_DIR}/cmake/windows/install_libraries.cmake\")
    install_libraries(\"${programs}\" \"${WINDOWS_LIBRARIES}\" \"${SUITE_LIBRARY_FOLDERS}\")" COMPONENT suite)
endfunction()
cmake_language(DEFER CALL _suite_install_libraries)

configure_file(${CMAKE_CURRENT_LIST_DIR}/wine.sh.in ${PROJECT_BINARY_DIR}/wine.sh @ONLY FILE_PERMISSIONS OWNER_READ OWNER_WRITE OWNER_EXECUTE)
set(CMAKE_CROSSCOMPILING_EMULATOR ${PROJECT_BINARY_DIR}/wine.sh)
