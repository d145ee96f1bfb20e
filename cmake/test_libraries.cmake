# What only the tests are built with. ./run does not install it, and the target `suite` does not need it.
#
# A missing library gets an empty target, so that every folder can describe its tests without a condition. ./test
# installs the libraries and configures again, which finds them.
find_package(GTest QUIET)
find_package(Qt6 QUIET OPTIONAL_COMPONENTS Test)
foreach(library GTest::gtest Qt6::Test)
  if(NOT TARGET ${library})
    message(STATUS "${library} is missing: the target `suite` can be built, the tests cannot")
    add_library(${library} INTERFACE IMPORTED)
  endif()
endforeach()

# Qt Test would tell every test the path of this clone, and so no second clone could use what ccache keeps.
set_property(TARGET Qt6::Test PROPERTY INTERFACE_COMPILE_DEFINITIONS QT_TESTLIB_LIB)
