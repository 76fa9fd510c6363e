# Precompiles engine/Precompiled.h with a part's flags; further arguments are headers to add.
# CMake's own way is not used: its objects can't be shared between clones.
function(Precompile part)
    set(output ${CMAKE_BINARY_DIR}/precompiled/${part}.pch)
    set(more "")
    foreach(header ${ARGN})
        list(APPEND more -include ${header})
    endforeach()
    add_custom_command(
        OUTPUT ${output}
        COMMAND ${CMAKE_SOURCE_DIR}/tools/precompile ${output} ${${part}_FLAGS} ${more}
        DEPENDS ${CMAKE_SOURCE_DIR}/engine/Precompiled.h ${CMAKE_SOURCE_DIR}/tools/precompile
        DEPFILE ${output}.d
        COMMENT "Precompiling for ${part}"
        VERBATIM)
    set(${part}_PRECOMPILED ${output} PARENT_SCOPE)
endfunction()
