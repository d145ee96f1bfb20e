# Installs a suite into a folder again and again, as updates do, and looks at what the user has then.
cmake_policy(VERSION 3.25)
include(${CMAKE_CURRENT_LIST_DIR}/install.cmake)

set(work ${WORK_FOLDER}/install_test)
file(REMOVE_RECURSE ${work})

function(source content)
  file(WRITE ${work}/source/Account.html "${content}")
endfunction()

function(expect path content)
  set(there "(nothing)")
  if(EXISTS ${work}/suite/${path})
    file(READ ${work}/suite/${path} there)
  endif()
  if(NOT there STREQUAL content)
    message(SEND_ERROR "${path} holds '${there}' in place of '${content}'")
  endif()
endfunction()

set(CMAKE_INSTALL_PREFIX ${work}/suite)
set(template ${work}/source/Account.html)

foreach(version first second) # an update replaces the original, and nothing beside it
  source(${version})
  install_files_to(REPORT/ORIGINAL ${template})
  expect(REPORT/ORIGINAL/Account.html ${version})
  file(WRITE ${work}/suite/REPORT/Account.html "mine")
endforeach()
expect(REPORT/Account.html "mine")

# A copy from elsewhere, in small letters.
file(REMOVE_RECURSE ${work}/suite)
file(WRITE ${work}/suite/report/ACCOUNT.HTML "theirs")
install_files_to(REPORT ${template})
expect(report/ACCOUNT.HTML "second")
file(GLOB_RECURSE all RELATIVE ${work}/suite ${work}/suite/*)
if(NOT all STREQUAL "report/ACCOUNT.HTML")
  message(SEND_ERROR "A second file beside the one that was there: ${all}")
endif()

install_client_marker()
expect(ADSNO "")
file(REMOVE ${work}/suite/ADSNO)
file(WRITE ${work}/suite/Ads.INI "")
install_client_marker()
expect(ADSNO "(nothing)")
