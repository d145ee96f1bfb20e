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

source("first")
install_files_to(REPORT/ACCOUNT KEEP_CHANGED ${template})
install_files_to(BMP FALSE ${template})
expect(REPORT/ACCOUNT/Account.html "first")

source("second") # an update reaches who changed nothing
install_files_to(REPORT/ACCOUNT KEEP_CHANGED ${template})
expect(REPORT/ACCOUNT/Account.html "second")

file(WRITE ${work}/suite/REPORT/ACCOUNT/Account.html "mine")
file(WRITE ${work}/suite/BMP/Account.html "mine")
foreach(version third fourth)
  source(${version})
  install_files_to(REPORT/ACCOUNT KEEP_CHANGED ${template})
  install_files_to(BMP FALSE ${template})
  expect(REPORT/ACCOUNT/Account.html "mine")
  expect(BMP/Account.html ${version})
endforeach()

file(REMOVE ${work}/suite/REPORT/ACCOUNT/Account.html) # the way back to the original
install_files_to(REPORT/ACCOUNT KEEP_CHANGED ${template})
expect(REPORT/ACCOUNT/Account.html "fourth")
source("fifth")
install_files_to(REPORT/ACCOUNT KEEP_CHANGED ${template})
expect(REPORT/ACCOUNT/Account.html "fifth")

# A copy from elsewhere, in small letters, whose templates were never installed here.
file(REMOVE_RECURSE ${work}/suite)
file(WRITE ${work}/suite/report/account/ACCOUNT.HTML "theirs")
install_files_to(REPORT/ACCOUNT KEEP_CHANGED ${template})
expect(report/account/ACCOUNT.HTML "theirs")
file(GLOB_RECURSE all RELATIVE ${work}/suite ${work}/suite/*)
if(NOT all STREQUAL "report/account/ACCOUNT.HTML")
  message(SEND_ERROR "A second set of templates beside the one that was there: ${all}")
endif()

install_client_marker()
expect(ADSNO "")
file(REMOVE ${work}/suite/ADSNO)
file(WRITE ${work}/suite/Ads.INI "")
install_client_marker()
expect(ADSNO "(nothing)")
