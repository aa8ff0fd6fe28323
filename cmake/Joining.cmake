# Compiles the sources of a library a dozen at a time. Most of what one file takes goes into Qt's headers and the
# standard library's templates, and is the same for its neighbours.
#
# Nobody has to write with that in mind: a file is never put behind one whose private names it mentions, nor
# with one that uses other namespaces. Should joined files not compile all the same, tools/setup.sh builds them
# one by one.

# Of a source file: the names that it keeps to itself, those that it borrows ("numbers::toText"), all that it
# mentions, and a key for the namespaces that it uses as a whole.
function(morvane_read_names source privateNames borrowedNames mentionedNames namespacesKey)
  set(name "[A-Za-z_][A-Za-z0-9_]*")
  string(ASCII 1 end)
  file(READ ${source} text)
  string(REPLACE "\n}  // namespace\n" "\n${end}\n" text "${text}")
  string(REGEX REPLACE "[][;\\]" "(" text "${text}") # these mean something in CMake's lists
  string(REGEX REPLACE "(\n *| )// [^\n]*|\n */// [^\n]*|\n#include [^\n]*" "" text "${text}")

  string(REGEX MATCHALL "\nusing namespace [A-Za-z0-9_:]+" namespaces "${text}")
  string(MD5 key "${namespaces}")
  set(${namespacesKey} ${key} PARENT_SCOPE)

  string(REGEX MATCHALL "\nusing ${name}::[A-Za-z0-9_:]+" borrowed "${text}")
  list(TRANSFORM borrowed REPLACE "\nusing " "")
  set(${borrowedNames} ${borrowed} PARENT_SCOPE)

  string(REGEX REPLACE "(\\.|->|::)${name}" "" unqualified "${text}")
  string(REGEX MATCHALL "${name}" mentioned "${unqualified}")
  list(REMOVE_DUPLICATES mentioned)
  set(${mentionedNames} ${mentioned} PARENT_SCOPE)

  # As clang-format leaves them, declarations begin at the margin.
  string(REGEX MATCHALL "\nnamespace {\n[^${end}]*|\n(static|constexpr|const|using) [^\n]*" private "${text}")
  string(REGEX MATCHALL "\nenum (${name} )?(: [^{]*)?{[^}]*" enums "${private}")
  string(REGEX MATCHALL "[{,][ \n]*${name}" enumerators "${enums}")
  foreach(depth RANGE 2)
    string(REGEX REPLACE "<[^<>\n]*>" "" private "${private}")
  endforeach()
  string(REGEX MATCHALL "\n[A-Za-z(][^\n]*" lines "${private}")
  string(REGEX MATCHALL ", ${name} = " further "${lines}")
  list(TRANSFORM lines REPLACE "\\(\\([a-z_]+\\(\\(" "")
  list(TRANSFORM lines REPLACE "( final| : |[(={]).*" "")
  list(FILTER lines EXCLUDE REGEX "^\n(namespace|template|enum|using namespace .*) *$")
  set(names ${lines} ${further} ${enumerators})
  list(TRANSFORM names REPLACE "[ =]+$" "")
  list(TRANSFORM names REPLACE ".*[^A-Za-z0-9_]" "")
  set(${privateNames} ${names} PARENT_SCOPE)
endfunction()

function(morvane_join target)
  set(mostFiles 14)
  get_target_property(sources ${target} SOURCES)
  list(FILTER sources INCLUDE REGEX "\\.cpp$")
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${sources})
  set(unitCount 0)
  foreach(source IN LISTS sources)
    morvane_read_names(${source} private borrowed mentioned using)
    set(fitting ${unitsWithRoom_${using}})
    # Files that borrow the same name from the same place go well together.
    foreach(origin IN LISTS borrowed)
      string(REGEX REPLACE ".*:" "" name ${origin})
      string(MAKE_C_IDENTIFIER ${origin} origin)
      set(others ${unitsKeeping_${name}})
      list(REMOVE_ITEM others ${unitsBorrowing_${origin}})
      list(REMOVE_ITEM fitting ${others})
      list(REMOVE_ITEM mentioned ${name})
    endforeach()
    foreach(name IN LISTS mentioned)
      list(REMOVE_ITEM fitting ${unitsKeeping_${name}})
    endforeach()
    list(POP_FRONT fitting unit)
    if(NOT unit)
      math(EXPR unitCount "${unitCount} + 1")
      set(unit ${unitCount})
      list(APPEND unitsWithRoom_${using} ${unit})
    endif()

    set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${unit})
    foreach(name IN LISTS private)
      list(APPEND unitsKeeping_${name} ${unit})
    endforeach()
    foreach(origin IN LISTS borrowed)
      string(MAKE_C_IDENTIFIER ${origin} origin)
      list(APPEND unitsBorrowing_${origin} ${unit})
    endforeach()
    list(APPEND filesOf_${unit} ${source})
    list(LENGTH filesOf_${unit} fileCount)
    if(fileCount EQUAL mostFiles)
      list(REMOVE_ITEM unitsWithRoom_${using} ${unit})
    endif()
  endforeach()
  set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
  if(NOT MSVC)
    # The joining itself gives cause for warnings. The other presets look for them, file by file.
    target_compile_options(${target} PRIVATE -w)
  endif()
endfunction()
