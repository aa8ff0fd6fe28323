# Lays out the install folder: brings what is new or changed in resources/, and leaves alone whatever a
# person changed, made or removed there. Designs and settings live in that folder too.
#
#   cmake -DSHIPPED=resources -DINSTALLED=build/release/Morvane -P cmake/layOut.cmake
#
# The record in the folder says what was laid, one "hash path" a line, the last one of a path counts. A file
# is replaced only while it is still as it was laid. Nothing is ever deleted. Without the record, missing
# files come back and all others stay.
cmake_minimum_required(VERSION 3.25)

set(record ${INSTALLED}/.laidOut)

# What the program expects to find although nothing ships in it.
set(folders
    Borders
    Help/images Help/tmp
    newUpdates
    Patterns/Batch Patterns/Block "Patterns/Border Sets" "Patterns/Continous Line" Patterns/Corner
    Patterns/Custom Patterns/Dusker Patterns/Edge-to-Edge Patterns/Fonts "Patterns/Full Borders"
    Patterns/PantoPreview Patterns/Pantos "Patterns/Pellum Patterns" Patterns/SVG Patterns/Templates
    Patterns/Triangle "Patterns/Zircal Patterns" "Patterns/Zone Projects/Auto-saved Zone Projects"
    Plugins/Borders Plugins/Brevant "Plugins/Pattern Sizing"
    Plugins/PatternNocten Plugins/PointToPoint Plugins/Tellux/activeDoc Plugins/Tellux/cache/tmp
    Plugins/Tellux/devfiles/devcodes Plugins/Tellux/devfiles/themes
    Plugins/Tellux/help Plugins/Tellux/local "Plugins/Zone Management/Zone Files"
    Quilts
    supt/auxfiles/analytics supt/auxfiles/backdoors supt/auxfiles/Branding supt/auxfiles/messages
    supt/auxfiles/showmore supt/combos supt/ftdi/Files supt/patterns/batch supt/Preferences supt/recovery
    supt/resources/embeddedtext supt/resources/images/standard supt/SewModels supt/tmp
    supt/resources/images/standard/Embedded supt/trace supt/Updates
    tmp/Borders tmp/copyBuf tmp/tempSlices
    Tutorials
    Undo
    Updates
    Version)
list(TRANSFORM folders PREPEND ${INSTALLED}/)
file(MAKE_DIRECTORY ${folders})

if(EXISTS ${record})
  file(STRINGS ${record} lines REGEX "^[0-9a-f]+ ." ENCODING UTF-8)
  foreach(line IN LISTS lines)
    string(REGEX MATCH "^([0-9a-f]+) (.+)$" line "${line}")
    set("laid/${CMAKE_MATCH_2}" "${CMAKE_MATCH_1}")
  endforeach()
endif()

file(GLOB_RECURSE paths RELATIVE ${SHIPPED} ${SHIPPED}/*)
foreach(path IN LISTS paths)
  file(SHA256 "${SHIPPED}/${path}" shipped)
  set(laid "${laid/${path}}")
  set(found "")
  if(EXISTS "${INSTALLED}/${path}")
    file(SHA256 "${INSTALLED}/${path}" found)
  endif()

  if(found STREQUAL shipped AND laid STREQUAL shipped)
    continue()
  endif()
  if(found STREQUAL "" AND laid STREQUAL shipped)
    continue() # removed by a person
  endif()
  if(NOT found STREQUAL "" AND NOT found STREQUAL laid AND NOT found STREQUAL shipped)
    continue() # made or changed by a person
  endif()

  if(NOT found STREQUAL shipped)
    # Complete before it takes its place: a half-laid file would pass for one that a person changed.
    cmake_path(GET path PARENT_PATH folder)
    file(MAKE_DIRECTORY "${INSTALLED}/${folder}")
    file(COPY_FILE "${SHIPPED}/${path}" "${INSTALLED}/${path}.laying")
    file(RENAME "${INSTALLED}/${path}.laying" "${INSTALLED}/${path}")
  endif()
  file(APPEND ${record} "${shipped} ${path}\n")
endforeach()
