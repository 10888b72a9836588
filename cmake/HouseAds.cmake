# Each ad of Content/house_ads/ becomes an archive for the servers: one folder, with its own files and the shared ones.

set(made ${CMAKE_BINARY_DIR}/house_ads)
set(recipes Content/sound/Common.tones Content/house_ads/shared/chime.tones)
add_asset(FOLDER ${made}/shared OUTPUTS chime.mp3 SOURCES ${recipes} DEPENDS tones COMMAND tones ${made}/shared ${recipes})
get_property(shared GLOBAL PROPERTY ASSETS_IN_${made}/shared)

find_content(icons house_ads/*_adIcon.scene)
foreach(icon ${icons})
    string(REGEX REPLACE "^house_ads/([^/]+)/.*" "\\1" ad ${icon})
    get_property(own GLOBAL PROPERTY ASSETS_IN_${made}/${ad})
    set(archive ${CMAKE_BINARY_DIR}/offers/${ad}.zip)
    add_custom_command(OUTPUT ${archive} DEPENDS ${shared} ${own} WORKING_DIRECTORY ${made}/packed VERBATIM
        COMMAND ${CMAKE_COMMAND} -E rm -rf ${ad}
        COMMAND ${CMAKE_COMMAND} -E make_directory ${ad}
        COMMAND ${CMAKE_COMMAND} -E copy ${shared} ${own} ${ad}
        COMMAND ${CMAKE_COMMAND} -E tar cf ${archive} --format=zip ${ad})
    list(APPEND archives ${archive})
endforeach()

file(MAKE_DIRECTORY ${made}/packed ${CMAKE_BINARY_DIR}/offers)
add_custom_target(house_ads DEPENDS ${archives})
set_property(GLOBAL APPEND PROPERTY ASSET_TARGETS house_ads)
