# What holds for every target: language, warnings, sanitizers, cache and linker.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_CXX_VISIBILITY_PRESET hidden)
set(CMAKE_VISIBILITY_INLINES_HIDDEN ON)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_FIND_PACKAGE_TARGETS_GLOBAL ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)
set(CMAKE_LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/lib)

# The same for libraries and programs, with SDL or without, so that they share the compiled common headers.
add_compile_options(-fPIC -pthread)
add_compile_definitions(_REENTRANT)  # as SDL's users have it

# Other processors join a multiplication and an addition, which gives other numbers.
if(NOT CMAKE_SYSTEM_PROCESSOR STREQUAL "x86_64")
    add_compile_options(-ffp-contract=off)
endif()

add_compile_options(-Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers)

if(CMAKE_BUILD_TYPE STREQUAL "Debug")
    set(CMAKE_CXX_FLAGS_DEBUG "-O1 -g1 -fno-omit-frame-pointer")
    # The address sanitizer finds bad pointers already; without these checks files build a third faster.
    set(SANITIZERS address,undefined,float-cast-overflow CACHE STRING "What a debug build is watched by")
    add_compile_definitions(_GLIBCXX_ASSERTIONS)  # an index beyond the end, an empty optional
    add_compile_options(-fsanitize=${SANITIZERS} -fno-sanitize-recover=undefined,float-cast-overflow
        -fno-sanitize=null,alignment,object-size,vptr,nonnull-attribute,returns-nonnull-attribute)
    add_link_options(-fsanitize=${SANITIZERS})
else()
    set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")
endif()

# Every clone and work tree shares the cache: paths count from the project's own folder. One whose name has a space keeps
# to itself, as the cache would hand its paths on to the others. Each file is hashed only once, as the precompiled
# headers are large.
find_program(CCACHE ccache)
if(CCACHE)
    set(cache env CCACHE_INODECACHE=1
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime)
    if(NOT CMAKE_SOURCE_DIR MATCHES " ")
        list(APPEND cache CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1)
    endif()
    list(APPEND cache ${CCACHE})
    set(CMAKE_C_COMPILER_LAUNCHER ${cache})
    set(CMAKE_CXX_COMPILER_LAUNCHER ${cache})
    add_compile_options(-fpch-preprocess)
endif()

include(CheckLinkerFlag)
foreach(linker mold lld)
    check_linker_flag(CXX -fuse-ld=${linker} LINKS_WITH_${linker})
    if(LINKS_WITH_${linker})
        add_link_options(-fuse-ld=${linker})
        break()
    endif()
endforeach()
