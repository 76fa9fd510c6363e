# How the sources of a part (engine, world, tests, bench) become objects.

function(PartFlags target part)
    target_compile_options(${target} PRIVATE ${${part}_FLAGS} ${${part}_WORDS})
    target_include_directories(${target} PRIVATE ${INCLUDES})
    target_include_directories(${target} SYSTEM PRIVATE ${SYSTEM_INCLUDES})
endfunction()

function(UsePrecompiled part)
    set_property(SOURCE ${ARGN} APPEND PROPERTY COMPILE_OPTIONS -include-pch ${${part}_PRECOMPILED})
    set_property(SOURCE ${ARGN} APPEND PROPERTY OBJECT_DEPENDS ${${part}_PRECOMPILED})
endfunction()

# An object library of every source below a folder, but for src/main.cpp.
function(ObjectsOf target part folder)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    list(REMOVE_ITEM sources ${CMAKE_SOURCE_DIR}/src/main.cpp)
    if(NOT sources)
        set(sources ${CMAKE_BINARY_DIR}/${target}Empty.cpp)
        file(WRITE ${sources} "")
    endif()
    UsePrecompiled(${part} ${sources})
    add_library(${target} OBJECT ${sources})
    PartFlags(${target} ${part})
    WriteFlags(${part})
endfunction()

# What tools/compile needs to compile a single file as this build does.
function(WriteFlags part)
    set(flags ${${part}_FLAGS} ${${part}_WORDS})
    foreach(folder ${INCLUDES})
        list(APPEND flags -I${folder})
    endforeach()
    foreach(folder ${SYSTEM_INCLUDES})
        list(APPEND flags -isystem ${folder})
    endforeach()
    list(JOIN flags "\n" text)
    file(WRITE ${CMAKE_BINARY_DIR}/flags/${part} "${text}\n")
endfunction()
