# The compiler's and linker's flags for each part of the project.
set(COMMON_FLAGS
    -std=c++23 -Wall -Wextra -Werror -Wno-invalid-offsetof -fmacro-backtrace-limit=2
    -fno-omit-frame-pointer
    # No path of this checkout in an object, so that other clones can share it.
    -ffile-prefix-map=${CMAKE_SOURCE_DIR}/= -fdebug-compilation-dir=.)

if(BUILD_KIND STREQUAL test)
    set(SANITIZERS -fsanitize=address,undefined -fno-sanitize-recover=undefined)
    list(APPEND COMMON_FLAGS -gline-tables-only ${SANITIZERS})
    set(engine_FLAGS ${COMMON_FLAGS} -O2) # the rest is mostly run once, so compile it fast
    set(world_FLAGS ${COMMON_FLAGS} -O0)
    add_link_options(-no-pie) # else each start puts right eight million addresses
else()
    list(APPEND COMMON_FLAGS -gline-tables-only -O2)
    set(engine_FLAGS ${COMMON_FLAGS})
    set(world_FLAGS ${COMMON_FLAGS})
endif()
set(tests_FLAGS ${world_FLAGS})
set(bench_FLAGS ${world_FLAGS})

# Headers that a part's sources see without including them. They are precompiled, too.
set(vocabulary -include ${CMAKE_SOURCE_DIR}/src/Vocabulary.h)
set(world_WORDS ${vocabulary})
set(tests_WORDS ${vocabulary})
set(bench_WORDS ${vocabulary})

set(INCLUDES ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/src)
set(SYSTEM_INCLUDES /usr/include/freetype2 /usr/include/bullet)

set(LIBRARIES
    SDL2 EGL GLESv2 freetype harfbuzz fribidi icuuc boost_json yaml-cpp curl ssl crypto
    webp turbojpeg png zip z protobuf
    lua5.4-c++ BulletDynamics BulletCollision LinearMath meshoptimizer openal sndfile
    avformat avcodec swscale swresample avutil opus speexdsp ZXing)

add_link_options(-fuse-ld=lld ${SANITIZERS})
