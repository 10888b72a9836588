# One target for each folder of the tree. Sources are found, never listed.

# Adds every folder below the given ones that has a CMakeLists.txt.
function(add_folders_below)
    foreach(top ${ARGN})
        file(GLOB_RECURSE found RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS ${top}/CMakeLists.txt)
        foreach(file ${found})
            get_filename_component(folder ${file} DIRECTORY)
            add_subdirectory(${folder})
        endforeach()
    endforeach()
endfunction()

# The sources below this folder, without those of folders that are targets of their own.
function(find_sources result)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp *.c)
    file(GLOB_RECURSE inner CONFIGURE_DEPENDS */CMakeLists.txt)
    foreach(file ${inner})
        get_filename_component(folder ${file} DIRECTORY)
        if(NOT folder STREQUAL CMAKE_CURRENT_SOURCE_DIR)
            list(FILTER sources EXCLUDE REGEX "^${folder}/")
        endif()
    endforeach()
    set(${result} ${sources} PARENT_SCOPE)
endfunction()

# Headers of the standard library, GLM and for tests GoogleTest, compiled once and used by every target.
set(COMMON_HEADERS <algorithm> <array> <cmath> <cstdint> <cstring> <functional> <map> <memory> <optional> <string>
    <string_view> <unordered_map> <unordered_set> <utility> <variant> <vector>
    <glm/glm.hpp> <glm/gtc/matrix_transform.hpp>)

function(use_common_headers target)
    use_precompiled(${target} common_headers ${COMMON_HEADERS})
endfunction()

function(use_test_headers target)
    use_precompiled(${target} common_test_headers ${COMMON_HEADERS} <gmock/gmock.h> <gtest/gtest.h>)
    target_link_libraries(common_test_headers PRIVATE GTest::gmock)
endfunction()

function(use_precompiled target headers)
    if(NOT TARGET ${headers})
        file(WRITE ${CMAKE_BINARY_DIR}/${headers}.cpp "")
        add_library(${headers} OBJECT ${CMAKE_BINARY_DIR}/${headers}.cpp)
        target_precompile_headers(${headers} PRIVATE ${ARGN})
    endif()
    target_precompile_headers(${target} REUSE_FROM ${headers})
endfunction()

# The release build compiles each folder of sources as one file, as most of the time goes into the headers that they
# share. Two files of one folder thus can't use one name for two things, not even in unnamed namespaces.
function(compile_by_folder target)
    if(NOT CMAKE_BUILD_TYPE STREQUAL "Release")
        return()
    endif()
    foreach(source ${ARGN})
        get_filename_component(folder ${source} DIRECTORY)
        file(RELATIVE_PATH group ${CMAKE_CURRENT_SOURCE_DIR} ${folder}/all)
        string(REPLACE "/" "_" group ${group})
        # Services all sign themselves up under the same names, and the kinds of loaders take in a whole namespace.
        if(NOT folder MATCHES "/(services|kinds)$")
            set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${group})
        endif()
    endforeach()
    set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
    target_compile_options(${target} PRIVATE -w)  # Joined files raise false alarms; the debug build tells the true ones.
endfunction()

# add_folder([NAME name] [WHOLE] [LINKS targets...] [TEST_LINKS targets...])
# Makes this folder a static library. Its name is the folder's own unless NAME says otherwise. LINKS names what it
# stands on, TEST_LINKS what its tests need besides. Of a WHOLE folder the linker also keeps the files that no code
# refers to: entries that only Java calls, and services that sign themselves up.
function(add_folder)
    cmake_parse_arguments(ARG "WHOLE" "NAME" "LINKS;TEST_LINKS" ${ARGN})
    file(RELATIVE_PATH path ${CMAKE_SOURCE_DIR} ${CMAKE_CURRENT_SOURCE_DIR})
    string(REGEX REPLACE "/.*" "" floor ${path})
    get_filename_component(name ${path} NAME)
    if(ARG_NAME)
        set(name ${ARG_NAME})
    endif()

    find_sources(sources)
    if(sources)
        add_library(${name} STATIC ${sources})
        use_common_headers(${name})
        compile_by_folder(${name} ${sources})
        set(kind PUBLIC)
    else()
        add_library(${name} INTERFACE)
        set(kind INTERFACE)
    endif()
    target_include_directories(${name} ${kind} ${CMAKE_SOURCE_DIR}/${floor})
    target_link_libraries(${name} ${kind} ${ARG_LINKS})
    if(ARG_WHOLE)
        target_link_options(${name} INTERFACE LINKER:--whole-archive,$<TARGET_FILE:${name}>,--no-whole-archive)
    endif()
    set_property(GLOBAL PROPERTY "TARGET_OF_${path}" ${name})
    set_property(GLOBAL PROPERTY "TEST_LINKS_OF_${path}" ${ARG_TEST_LINKS})
endfunction()

# add_messages(target folder schemas...): compiles schemas into the target, which includes "folder/NAME.pb.h".
function(add_messages target folder)
    find_package(Protobuf REQUIRED)
    set(generated ${CMAKE_BINARY_DIR}/generated/${folder})
    file(MAKE_DIRECTORY ${generated})
    foreach(schema ${ARGN})
        get_filename_component(schema ${schema} ABSOLUTE)
        get_filename_component(place ${schema} DIRECTORY)
        get_filename_component(name ${schema} NAME_WE)
        set(code ${generated}/${name}.pb.cc ${generated}/${name}.pb.h)
        add_custom_command(OUTPUT ${code} DEPENDS ${schema} VERBATIM
            COMMAND protobuf::protoc --cpp_out=${generated} -I${place} ${name}.proto)
        target_sources(${target} PRIVATE ${code})
        # Sanitizers find nothing in generated code but take minutes to build it.
        set_source_files_properties(${generated}/${name}.pb.cc PROPERTIES
            COMPILE_OPTIONS "$<$<CONFIG:Debug>:-O0;-fno-sanitize=all>" SKIP_PRECOMPILE_HEADERS ON)
    endforeach()
    target_include_directories(${target} SYSTEM PUBLIC ${CMAKE_BINARY_DIR}/generated)
    target_link_libraries(${target} PUBLIC protobuf::libprotobuf-lite)
endfunction()

# add_program(name [LINKS targets...]): makes this folder a program.
function(add_program name)
    cmake_parse_arguments(ARG "" "" "LINKS" ${ARGN})
    find_sources(sources)
    add_executable(${name} ${sources})
    use_common_headers(${name})
    target_link_libraries(${name} PRIVATE ${ARG_LINKS})
endfunction()

# add_engine_test(NAME PROGRAM [arguments...]): a ctest that finds the assets and tells our leaks from the driver's. Its
# language is none and its dates are those of Greenwich; a test that is about either sets its own.
function(add_engine_test name program)
    add_test(NAME ${name} COMMAND ${program} ${ARGN})
    # The leak checker guesses where libraries keep their thread variables, and now and then crashes on a wrong guess.
    set(leaks "suppressions='${CMAKE_SOURCE_DIR}/Tests/leaks.txt'" print_suppressions=0 intercept_tls_get_addr=0)
    list(JOIN leaks ":" leaks)
    set(threads "suppressions='${CMAKE_SOURCE_DIR}/Tests/threads.txt':second_deadlock_stack=1")
    set(environment LSAN_OPTIONS=${leaks} UBSAN_OPTIONS=print_stacktrace=1 TSAN_OPTIONS=${threads}
        ASSETS=${TESTED_ASSETS} LC_ALL=C.UTF-8 TZ=UTC)
    set_tests_properties(${name} PROPERTIES TIMEOUT 1200 ENVIRONMENT "${environment}")
endfunction()

# Each folder below Tests/ that holds sources and no CMakeLists.txt is one small test program. It links the target of
# the folder that it mirrors: Tests/Platform/engine/actions tests Platform/engine.
function(add_test_programs)
    find_package(GTest REQUIRED)
    file(GLOB_RECURSE sources RELATIVE ${CMAKE_SOURCE_DIR}/Tests CONFIGURE_DEPENDS Tests/*.cpp)
    set(folders)
    foreach(source ${sources})
        get_filename_component(folder ${source} DIRECTORY)
        list(APPEND folders ${folder})
    endforeach()
    list(REMOVE_DUPLICATES folders)

    # Folders with a CMakeLists.txt, such as the gallery, are programs of their own with all that lies below them.
    file(GLOB_RECURSE programs RELATIVE ${CMAKE_SOURCE_DIR}/Tests CONFIGURE_DEPENDS Tests/CMakeLists.txt)
    foreach(program ${programs})
        get_filename_component(program ${program} DIRECTORY)
        list(FILTER folders EXCLUDE REGEX "^${program}(/|$)")
    endforeach()

    foreach(folder ${folders})
        set(tested ${folder})
        get_property(target GLOBAL PROPERTY "TARGET_OF_${tested}")
        while(NOT target AND tested)
            get_filename_component(tested "${tested}" DIRECTORY)
            get_property(target GLOBAL PROPERTY "TARGET_OF_${tested}")
        endwhile()
        get_property(links GLOBAL PROPERTY "TEST_LINKS_OF_${tested}")

        string(REPLACE "/" "_" program "test_${folder}")
        file(GLOB own CONFIGURE_DEPENDS Tests/${folder}/*.cpp)
        add_executable(${program} ${own})
        use_test_headers(${program})
        target_include_directories(${program} PRIVATE Tests)
        target_link_libraries(${program} PRIVATE ${target} ${links} GTest::gmock GTest::gtest_main)
        add_engine_test(${folder} ${program})
    endforeach()
endfunction()
