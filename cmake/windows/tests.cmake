# What test.sh works under wine. Left out by name is what wine alone can't do.
add_custom_target(works_under_wine DEPENDS suite)
add_dependencies(works_under_wine account_station window_list)

# Test programs for Windows: of all that deals with files, time, other programs, or the order of keys and windows.
set(TESTS_UNDER_WINE tables_test accounts_test package_exchange_test package_readings_test session_test users_test settings_test
  files_test text_test dates_test programs_test libraries_test launch_test notes_test desk_test mode_switch_test
  windows_screens_test boxes_screens_test galvina_files_test galvina_controls_screens_test
  galvina_file_list_screens_test)
# Here Python and the FTP server belong to another system, there are no links and no printer, and nothing is measured.
set(tables_test_WITHOUT OtherReaders.*)
set(package_exchange_test_WITHOUT *Exchange.*:*.AfterAKill*) # the latter needs a process that copies itself
set(accounts_test_WITHOUT *.ARestoredBackup*) # which sets the times of files back, here only to whole seconds
# which need links, or two names that differ only in letter case
set(galvina_files_test_WITHOUT *.DeletingALink*:*.OnLinux*)
set(boxes_screens_test_WITHOUT PdfFile.*)

# Tests of the plain build, which install this one and work its programs with real keys.
set(PLAIN_BUILD ${PROJECT_SOURCE_DIR}/build CACHE PATH "The same sources built for this computer, with their tests")
function(_works_programs test without)
  add_test(NAME ${test} COMMAND ${PROJECT_SOURCE_DIR}/cmake/windows/attempts.sh
    ${PLAIN_BUILD}/end_to_end/${test}_test --gtest_filter=-${without})
  set_tests_properties(${test} PROPERTIES TIMEOUT 1800 ENVIRONMENT WINDOWS_BUILD=${PROJECT_BINARY_DIR})
endfunction()
# X gives a key to the program under the pointer, and wine takes it only when a halted program runs on. After a click on its
# frame wine's own screen draws the main window over the list below an open form, though Windows has the list above it.
_works_programs(typing "*.WhoHasGoneOnInAnotherProgram*:*.WhatIsOpenStaysInFront*")
_works_programs(small_tools "")
_works_programs(session_end "")
_works_programs(one_month "")
_works_programs(printing "")
# Wine does not report that a server has closed a list over TLS. Who kills the FTP program finds it by Linux' means. A
# computer with Windows has one screen here, and two programs that send at the same time need two.
_works_programs(package_cycle "*/1:*.WhatIsSentTwice*:*.OfTwoPrograms*")

# One station for Windows and two of this system, in one folder.
add_test(NAME stations_of_both_systems
  COMMAND ${PLAIN_BUILD}/shared/accounts/accounts_test --gtest_filter=AccountSteps.WhatThreeStationsWereToldIsStoredIsThereOnce)
set_tests_properties(stations_of_both_systems PROPERTIES TIMEOUT 300 ENVIRONMENT WINDOWS_BUILD=${PROJECT_BINARY_DIR})
