# A room is a folder with one purpose: all its .cpp files make one static library, and all files in
# the folder of the same name under tests/ make one test program. Both join the build when they exist.

# Everything that ctest runs.
add_custom_target(tests)

# The target of a folder: game/base is game_base.
function(room_target folder result)
    string(REPLACE "/" "_" name ${folder})
    set(${result} ${name} PARENT_SCOPE)
endfunction()

# room(folder needed-rooms...)
function(room folder)
    room_target(${folder} target)
    file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    set(kind INTERFACE)
    if(sources)
        add_library(${target} STATIC ${sources})
        set(kind PUBLIC)
    else()
        add_library(${target} INTERFACE)
    endif()
    foreach(needed ${ARGN})
        room_target(${needed} neededTarget)
        target_link_libraries(${target} ${kind} ${neededTarget})
    endforeach()
    room_tests(${folder})
endfunction()

# The tests of a room: tests/base/ for game/base, tests/winkivra_engine/ for winkivra/engine.
function(room_tests folder)
    room_target(${folder} target)
    string(REGEX REPLACE "^game_" "" name ${target})
    file(GLOB tests CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*_test.cpp)
    if(tests)
        add_executable(test_${name} ${tests})
        target_link_libraries(test_${name} PRIVATE ${target} GTest::gtest_main)
        add_dependencies(tests test_${name})
        gtest_discover_tests(test_${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} DISCOVERY_TIMEOUT 60)
    endif()
endfunction()

# Builds a table of a room into it: its NAME_text.h holds the text as a constant.
function(embed_text folder name constant)
    room_target(${folder} target)
    set(file ${CMAKE_SOURCE_DIR}/${folder}/${name}.tsv)
    set(generated ${CMAKE_BINARY_DIR}/generated)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${file})
    file(READ ${file} text)
    file(CONFIGURE OUTPUT ${generated}/${folder}/${name}_text.h @ONLY
        CONTENT "inline constexpr char ${constant}[] = R\"text(@text@)text\";\n")
    target_include_directories(${target} PRIVATE ${generated})
endfunction()
