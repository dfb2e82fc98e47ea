# Text files that become part of the kit. Headers are written only when they come out different.
set(generated ${CMAKE_CURRENT_BINARY_DIR}/generated)

# built_in/NAME.h holds the files, one after the other, as a constant.
function(build_in name constant)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${ARGN})
    foreach(file ${ARGN})
        file(READ ${file} part)
        string(APPEND text "${part}")
    endforeach()
    file(CONFIGURE OUTPUT ${generated}/built_in/${name}.h @ONLY
        CONTENT "inline constexpr char ${constant}[] = R\"text(@text@)text\";\n")
endfunction()

# texts/kit/NAME.h gives each text of texts/kit/NAME.txt its name.
function(name_texts file)
    get_filename_component(name ${file} NAME_WE)
    file(READ ${file} text)
    string(REGEX MATCHALL "\n[0-9]+ +k[A-Za-z0-9]+" entries "${text}")
    list(TRANSFORM entries REPLACE "\n([0-9]+) +(.+)" "inline constexpr TextId \\2{\\1}")
    list(JOIN entries ";\n" names)
    file(CONFIGURE OUTPUT ${generated}/texts/kit/${name}.h @ONLY CONTENT
        "#pragma once\n#include \"winkivra/app/shared/texts.h\"\nnamespace winkivra::text {\n@names@;\n}\n")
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
