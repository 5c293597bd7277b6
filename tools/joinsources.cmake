# Most of a source file's time goes into its headers, so the files of a folder are compiled several at once.
# Names that are private to a file must therefore differ within a folder.
set(MOST_JOINED_SOURCES 10)

# Replaces the files in the list of that name by files that include them.
function(join_sources LIST)
  foreach(SOURCE ${${LIST}})
    file(RELATIVE_PATH SOURCE ${CMAKE_SOURCE_DIR} ${SOURCE})
    get_filename_component(FOLDER ${SOURCE} DIRECTORY)
    string(REGEX REPLACE "^(tests/[a-z]+)/.*" "\\1" FOLDER ${FOLDER})  # most folders of tests hold few files
    list(APPEND FOLDERS ${FOLDER})
    list(APPEND IN_${FOLDER} ${SOURCE})
  endforeach()
  list(REMOVE_DUPLICATES FOLDERS)

  foreach(FOLDER ${FOLDERS})
    list(LENGTH IN_${FOLDER} COUNT)
    math(EXPR GROUPS "(${COUNT} + ${MOST_JOINED_SOURCES} - 1) / ${MOST_JOINED_SOURCES}")
    math(EXPR SIZE "(${COUNT} + ${GROUPS} - 1) / ${GROUPS}")
    math(EXPR LAST "${COUNT} - 1")
    foreach(FIRST RANGE 0 ${LAST} ${SIZE})
      list(SUBLIST IN_${FOLDER} ${FIRST} ${SIZE} GROUP)
      list(TRANSFORM GROUP REPLACE "^[a-z]+/(.+)$" "#include \"\\1\"\n")
      string(JOIN "" TEXT ${GROUP})
      set(JOINED ${CMAKE_BINARY_DIR}/joined/${FOLDER}.${FIRST}.cpp)
      file(CONFIGURE OUTPUT ${JOINED} CONTENT "${TEXT}")
      list(APPEND RESULT ${JOINED})
    endforeach()
  endforeach()
  set(${LIST} ${RESULT} PARENT_SCOPE)
endfunction()
