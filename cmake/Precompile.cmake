# Precompiles engine/Precompiled.h with a part's flags; further arguments are headers to add. What is inline
# in them is compiled here, too, once for all sources: ${part}_INLINE, an object for the linker.
# CMake's own way is not used: its objects can't be shared between clones.
function(Precompile part)
    set(output ${CMAKE_BINARY_DIR}/precompiled/${part}.pch)
    set(more "")
    foreach(header ${ARGN})
        list(APPEND more -include ${header})
    endforeach()
    add_custom_command(
        OUTPUT ${output} ${output}.o
        COMMAND ${CMAKE_SOURCE_DIR}/tools/precompile ${output} ${${part}_FLAGS} ${more}
        DEPENDS ${CMAKE_SOURCE_DIR}/engine/Precompiled.h ${CMAKE_SOURCE_DIR}/tools/precompile
        DEPFILE ${output}.d
        COMMENT "Precompiling for ${part}"
        VERBATIM)
    set(${part}_PRECOMPILED ${output} PARENT_SCOPE)
    set(${part}_INLINE ${output}.o PARENT_SCOPE)
endfunction()
