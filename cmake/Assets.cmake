# Content/ holds sources that people read; the game reads what the tools make of them, under assets/ in the build
# folder. Each tool's own CMakeLists.txt says which sources it takes. What no tool takes is copied.

set(ASSETS ${CMAKE_BINARY_DIR}/assets)

# add_asset(OUTPUTS files... SOURCES files... COMMAND command...)
# Outputs are relative to assets/bin/. Sources are absolute or relative to the project.
function(add_asset)
    cmake_parse_arguments(ARG "" "" "OUTPUTS;SOURCES;COMMAND;DEPENDS" ${ARGN})
    list(TRANSFORM ARG_OUTPUTS PREPEND ${ASSETS}/bin/)
    foreach(output ${ARG_OUTPUTS})
        get_filename_component(folder ${output} DIRECTORY)
        file(MAKE_DIRECTORY ${folder})
    endforeach()
    add_custom_command(OUTPUT ${ARG_OUTPUTS} COMMAND ${ARG_COMMAND} DEPENDS ${ARG_SOURCES} ${ARG_DEPENDS}
        WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} VERBATIM)
    # A command's outputs are known in its own folder alone, so each has a target there for `assets` to stand on.
    get_property(targets GLOBAL PROPERTY ASSET_TARGETS)
    list(LENGTH targets number)
    add_custom_target(asset_${number} DEPENDS ${ARG_OUTPUTS})
    set_property(GLOBAL APPEND PROPERTY ASSET_TARGETS asset_${number})
    take_content(${ARG_SOURCES})
endfunction()

# Marks files of Content/ as used by a tool, so that they are not copied as they are.
function(take_content)
    foreach(source ${ARGN})
        get_filename_component(source ${source} ABSOLUTE BASE_DIR ${CMAKE_SOURCE_DIR})
        set_property(GLOBAL APPEND PROPERTY ASSET_SOURCES ${source})
    endforeach()
endfunction()

# Copies the rest of Content/, leaving out the first folder of each name, and gathers all in the target `assets`.
function(finish_assets)
    get_property(taken GLOBAL PROPERTY ASSET_SOURCES)
    file(GLOB_RECURSE files CONFIGURE_DEPENDS Content/*)
    foreach(file ${files})
        file(RELATIVE_PATH name ${CMAKE_SOURCE_DIR}/Content ${file})
        if(file IN_LIST taken OR NOT name MATCHES "/" OR name MATCHES "[.]md$")
            continue()
        endif()
        string(REGEX REPLACE "^[^/]*/" "" name ${name})
        add_asset(OUTPUTS ${name} SOURCES ${file} COMMAND ${CMAKE_COMMAND} -E copy ${file} ${ASSETS}/bin/${name})
    endforeach()
    add_custom_target(assets ALL)
    get_property(targets GLOBAL PROPERTY ASSET_TARGETS)
    if(targets)
        add_dependencies(assets ${targets})
    endif()
endfunction()
