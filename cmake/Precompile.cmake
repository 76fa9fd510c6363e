# Precompiles engine/Precompiled.h with a part's flags; further arguments are headers to add.
# CMake's own way is not used: its objects can't be shared between clones.
# For engine and world, what is inline there is compiled here, too, once for all sources: ${part}_INLINE, an object
# for the linker. The headers of test libraries have inline functions that can't be linked.
function(Precompile part)
    set(output ${CMAKE_BINARY_DIR}/precompiled/${part}.pch)
    set(flags ${${part}_FLAGS})
    set(outputs ${output})
    foreach(header ${ARGN})
        list(APPEND flags -include ${header})
    endforeach()
    if(part MATCHES "^(engine|world)$")
        list(APPEND flags -fpch-codegen)
        list(APPEND outputs ${output}.o)
        set(${part}_INLINE ${output}.o PARENT_SCOPE)
    endif()
    add_custom_command(
        OUTPUT ${outputs}
        COMMAND ${CMAKE_SOURCE_DIR}/tools/precompile ${output} ${flags}
        DEPENDS ${CMAKE_SOURCE_DIR}/engine/Precompiled.h ${CMAKE_SOURCE_DIR}/tools/precompile
        DEPFILE ${output}.d
        COMMENT "Precompiling for ${part}"
        VERBATIM)
    set(${part}_PRECOMPILED ${output} PARENT_SCOPE)
endfunction()
