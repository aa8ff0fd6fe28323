# Brings the folder that people use up to date: the shipped files as layOut.cmake does it, and the programs.
#
#   cmake -DSHIPPED=resources -DBUILT=build/release/Morvane -DINSTALLED=… -P cmake/install.cmake
cmake_minimum_required(VERSION 3.25)

# Designs used to live beside the built program: they come along, once. The copy takes its place only when it
# is whole. Its note of where the program lies would be wrong there.
if(NOT EXISTS ${INSTALLED})
  file(COPY ${BUILT}/ DESTINATION ${INSTALLED}.laying PATTERN pathFile.txt EXCLUDE)
  file(RENAME ${INSTALLED}.laying ${INSTALLED})
endif()

include(${CMAKE_CURRENT_LIST_DIR}/layOut.cmake)

foreach(program Lunivar supt/recovery/skelbo)
  # By way of another name: a program that is running cannot be written to, but it can be replaced.
  file(COPY_FILE ${BUILT}/${program} ${INSTALLED}/${program}.laying)
  file(RENAME ${INSTALLED}/${program}.laying ${INSTALLED}/${program})
endforeach()
