# Sets `day` and `name` of the commit that is built: the one that git tells, or an archive of git holds here. A FILE gets them
# for the programs.
cmake_policy(VERSION 3.25)
set(commit "$Format:%cs;%h$")
if(commit MATCHES Format)
  string(TIMESTAMP commit "%Y-%m-%d;") # of sources that were merely copied
  cmake_path(GET CMAKE_CURRENT_LIST_DIR PARENT_PATH sources)
  if(EXISTS ${sources}/.git)
    # The sources may belong to somebody else, whose folders git doesn't trust by itself.
    execute_process(COMMAND git -c safe.directory=${sources} log -1 "--format=%cs;%h" WORKING_DIRECTORY ${sources}
      OUTPUT_VARIABLE told ERROR_QUIET)
    if(told)
      string(STRIP "${told}" commit)
    endif()
  endif()
endif()
list(GET commit 0 day)
list(GET commit 1 name)
if(FILE)
  file(CONFIGURE OUTPUT ${FILE} CONTENT "#include \"shared/help/version.h\"

const char* const help::commitDay = \"${day}\";
const char* const help::commit = \"${name}\";
")
endif()
