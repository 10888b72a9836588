# Content/ holds sources that people read; the game reads what the tools make of them, under assets/ in the build
# folder. Each tool's own CMakeLists.txt says which sources it takes. What no tool takes is copied.

set(ASSETS ${CMAKE_BINARY_DIR}/assets)
set(TESTED_ASSETS ${ASSETS} CACHE PATH "What tests read; may be those of another build")

# add_asset([FOLDER folder] OUTPUTS files... SOURCES files... COMMAND command... [DEPENDS targets...] [DEPFILE file])
# Outputs are relative to FOLDER, or else to assets/bin/. Sources are absolute or relative to the project. In DEPFILE,
# the command notes what else it read.
function(add_asset)
    cmake_parse_arguments(ARG "" "FOLDER;DEPFILE" "OUTPUTS;SOURCES;COMMAND;DEPENDS" ${ARGN})
    if(NOT ARG_FOLDER)
        set(ARG_FOLDER ${ASSETS}/bin)
    endif()
    list(TRANSFORM ARG_OUTPUTS PREPEND ${ARG_FOLDER}/)
    foreach(output ${ARG_OUTPUTS})
        get_filename_component(folder ${output} DIRECTORY)
        file(MAKE_DIRECTORY ${folder})
    endforeach()
    if(ARG_DEPFILE)
        set(noted DEPFILE ${ARG_DEPFILE})
    endif()
    list(TRANSFORM ARG_SOURCES PREPEND ${CMAKE_SOURCE_DIR}/ REGEX "^[^/]" OUTPUT_VARIABLE sources)
    add_custom_command(OUTPUT ${ARG_OUTPUTS} COMMAND ${ARG_COMMAND} DEPENDS ${sources} ${ARG_DEPENDS} ${noted}
        WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} VERBATIM)
    take_content(${ARG_SOURCES})

    # A command is only known in its own folder, so each asset brings a target that the others can wait for.
    list(GET ARG_OUTPUTS 0 first)
    string(MD5 target ${first})
    add_custom_target(asset_${target} DEPENDS ${ARG_OUTPUTS})
    set_property(GLOBAL APPEND PROPERTY ASSET_TARGETS asset_${target})
    set_property(GLOBAL APPEND PROPERTY ASSETS_IN_${ARG_FOLDER} ${ARG_OUTPUTS})
endfunction()

# The files of all folders of Content/ whose names fit a pattern, relative to Content/.
function(find_content result pattern)
    file(GLOB_RECURSE found RELATIVE ${CMAKE_SOURCE_DIR}/Content CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/Content/${pattern})
    set(${result} ${found} PARENT_SCOPE)
endfunction()

# Marks files of Content/ as used by a tool, so that they are not copied as they are.
function(take_content)
    foreach(source ${ARGN})
        get_filename_component(source ${source} ABSOLUTE BASE_DIR ${CMAKE_SOURCE_DIR})
        set_property(GLOBAL APPEND PROPERTY ASSET_SOURCES ${source})
    endforeach()
endfunction()

# Where a file below Content/ goes. The game reads assets/bin/; what only tests and the gallery show lies beside it.
function(asset_folder result file)
    if(file MATCHES "^demos/")
        set(${result} ${ASSETS}/demos PARENT_SCOPE)
    elseif(file MATCHES "^(patches|house_ads)/[^/]+")
        set(${result} ${CMAKE_BINARY_DIR}/${CMAKE_MATCH_0} PARENT_SCOPE)
    else()
        set(${result} ${ASSETS}/bin PARENT_SCOPE)
    endif()
endfunction()

# Its name there: the first folder falls away, and so does that of a patch or an ad.
function(asset_name result file)
    string(REGEX REPLACE "^(patches|house_ads)/" "" file ${file})
    string(FIND ${file} "/" slash)
    math(EXPR begin "${slash} + 1")
    string(SUBSTRING ${file} ${begin} -1 name)
    set(${result} ${name} PARENT_SCOPE)
endfunction()

# Copies the rest of Content/, leaving out the first folder of each name, and gathers all in the target `assets`.
function(finish_assets)
    get_property(taken GLOBAL PROPERTY ASSET_SOURCES)
    file(GLOB_RECURSE files CONFIGURE_DEPENDS Content/*)
    list(REMOVE_ITEM files ${taken})
    foreach(file ${files})
        file(RELATIVE_PATH name ${CMAKE_SOURCE_DIR}/Content ${file})
        if(NOT name MATCHES "/" OR name MATCHES "[.]md$")
            continue()
        endif()
        asset_folder(out ${name})
        asset_name(name ${name})
        add_asset(FOLDER ${out} OUTPUTS ${name} SOURCES ${file} COMMAND ${CMAKE_COMMAND} -E copy ${file} ${out}/${name})
    endforeach()
    get_property(targets GLOBAL PROPERTY ASSET_TARGETS)
    add_custom_target(assets ALL)
    if(targets)
        add_dependencies(assets ${targets})
    endif()
endfunction()
