# One static library for each folder of src/, made of all the sources in it: a new file is part of
# the program as soon as it stands in its folder.

# What every target of ours is compiled with.
add_library(houseRules INTERFACE)
target_include_directories(houseRules INTERFACE ${CMAKE_SOURCE_DIR}/src)
target_compile_definitions(houseRules INTERFACE QT_NO_CAST_FROM_ASCII QT_NO_KEYWORDS)
target_link_libraries(houseRules INTERFACE Qt6::Core Qt6::Gui Qt6::Widgets Qt6::Network
                                           Qt6::PrintSupport Qt6::SerialPort Qt6::Multimedia Qt6::Svg)
if(MSVC)
  target_compile_options(houseRules INTERFACE /W4 /WX /utf-8 /permissive- /fp:precise)
else()
  target_compile_options(houseRules INTERFACE -Wall -Wextra -Wpedantic -Wshadow -Wnon-virtual-dtor
                                              -Woverloaded-virtual -Werror -ffp-contract=off)
  if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU" AND CMAKE_CXX_COMPILER_VERSION VERSION_LESS 13)
    # GCC 12 takes the joining of texts for an overflow when it optimises.
    target_compile_options(houseRules INTERFACE
                           "$<$<CONFIG:Release>:-Wno-restrict;-Wno-stringop-overflow;-Wno-array-bounds>")
  endif()
  if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU" AND NOT CMAKE_DISABLE_PRECOMPILE_HEADERS)
    # ccache can only keep what was built upon a precompiled header with this.
    target_compile_options(houseRules INTERFACE -fpch-preprocess)
  endif()
endif()
if(MORVANE_SANITIZE)
  target_compile_options(houseRules INTERFACE -fsanitize=address,undefined,float-cast-overflow
                                              -fno-sanitize-recover=all -fno-omit-frame-pointer)
  # Checks that are written out at every use of a pointer took two thirds of the time to compile, most of all
  # in the many small expressions of the tests. Addresses are checked through a call instead, and that check
  # also finds the wild pointers that the ones left out here look for.
  target_compile_options(houseRules INTERFACE
                         -fno-sanitize=null,nonnull-attribute,alignment,object-size,pointer-overflow,vptr)
  if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
    target_compile_options(houseRules INTERFACE --param=asan-instrumentation-with-call-threshold=0
                                                -Wno-maybe-uninitialized)
  endif()
  target_compile_definitions(houseRules INTERFACE _GLIBCXX_ASSERTIONS)
  target_link_options(houseRules INTERFACE -fsanitize=address,undefined)
endif()

# The headers that most files include, compiled once. Each one more makes every file slower to compile.
function(morvane_precompile target)
  target_precompile_headers(${target} PRIVATE
    <algorithm> <array> <cmath> <functional> <memory> <optional> <string> <string_view> <utility> <vector>
    <QDir> <QPainter> <QPushButton> <QString> <QTimer> <QWidget> ${ARGN})
endfunction()

add_library(commonHeaders OBJECT ${CMAKE_SOURCE_DIR}/cmake/commonHeaders.cpp)
target_link_libraries(commonHeaders PUBLIC houseRules)
morvane_precompile(commonHeaders)

function(morvane_use_house target)
  target_link_libraries(${target} PUBLIC houseRules)
  target_precompile_headers(${target} REUSE_FROM commonHeaders)
endfunction()

# The library of src/core is lib_core, and so on.
function(morvane_add_folder name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS
       ${CMAKE_SOURCE_DIR}/src/${name}/*.cpp ${CMAKE_SOURCE_DIR}/src/${name}/*.h
       ${CMAKE_SOURCE_DIR}/src/${name}/*.qrc)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  if(NOT sources)
    return()
  endif()
  add_library(lib_${name} STATIC ${sources})
  set_target_properties(lib_${name} PROPERTIES OUTPUT_NAME ${name})
  morvane_use_house(lib_${name})
  if(MORVANE_JOINED)
    morvane_join(lib_${name})
  endif()
  # The engines of the lower floors declare no Qt signals of their own.
  if(NOT name MATCHES "^(core|geometry|pattern)$")
    set_target_properties(lib_${name} PROPERTIES AUTOMOC ON AUTORCC ON)
    # A new class with signals is only looked for when a file has changed that CMake read: the list of sources
    # has to be one.
    set(list ${CMAKE_BINARY_DIR}/sources/${name}.cmake)
    file(CONFIGURE OUTPUT ${list} CONTENT "# ${sources}\n")
    include(${list})
  endif()
endfunction()

# Makes the libraries and lets each see those below it.
function(morvane_add_folders)
  set(below "")
  foreach(name IN LISTS MORVANE_FOLDERS)
    morvane_add_folder(${name})
    target_link_libraries(lib_${name} PUBLIC ${below})
    list(PREPEND below lib_${name})
  endforeach()
  # A program of its own that shares the folders up to the controls.
  morvane_add_folder(restart)
  target_link_libraries(lib_restart PUBLIC lib_ui)
endfunction()
