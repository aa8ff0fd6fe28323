# The folder from which the program runs: resources/ with the program in it. It is looked through at every
# build, so that it is complete whatever was deleted or checked out in between.
set(MORVANE_INSTALL_FOLDER ${CMAKE_BINARY_DIR}/Morvane)
add_custom_target(installFolder ALL
  COMMAND ${CMAKE_COMMAND} -DSHIPPED=${CMAKE_SOURCE_DIR}/resources -DINSTALLED=${MORVANE_INSTALL_FOLDER}
          -P ${CMAKE_SOURCE_DIR}/cmake/layOut.cmake
  COMMENT "Laying out the install folder"
  VERBATIM)
