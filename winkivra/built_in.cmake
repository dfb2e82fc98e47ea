# Text files that become part of the kit. Headers are written only when they come out different.
set(generated ${CMAKE_CURRENT_BINARY_DIR}/generated)

# built_in/NAME.h holds the file as a constant.
function(build_in name constant file)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${file})
    file(READ ${file} text)
    file(CONFIGURE OUTPUT ${generated}/built_in/${name}.h @ONLY
        CONTENT "inline constexpr char ${constant}[] = R\"text(@text@)text\";\n")
endfunction()

# built_in/NAME.h lists the files as pairs of name and text.
function(build_in_each name constant)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${ARGN})
    foreach(file ${ARGN})
        get_filename_component(fileName ${file} NAME)
        file(READ ${file} text)
        string(APPEND rows "{\"${fileName}\", R\"text(${text})text\"},\n")
    endforeach()
    file(CONFIGURE OUTPUT ${generated}/built_in/${name}.h @ONLY
        CONTENT "inline constexpr char const* ${constant}[][2] = {\n@rows@};\n")
endfunction()
