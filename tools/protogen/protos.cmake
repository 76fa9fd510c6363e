# Builds the protoc plug-in and makes the message classes with it. Sets PROTO_SOURCES and
# PROTO_INCLUDES for the targets of the top CMakeLists.txt.
set(plugin ${CMAKE_BINARY_DIR}/protoc-gen-structs)
set(pluginSource ${CMAKE_SOURCE_DIR}/tools/protogen/Plugin.cpp)
# Compiled by itself: it runs here, whatever flags and machine the client is built for.
add_custom_command(OUTPUT ${plugin} DEPENDS ${pluginSource} VERBATIM
    COMMENT "Building the generator of the messages"
    COMMAND clang++-19 -std=c++23 -O1 -Wall -Wextra -Werror ${pluginSource} -o ${plugin}
            -lprotoc -lprotobuf -pthread)

file(GLOB_RECURSE schemas CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/proto/*.proto)
set(folders "")
set(PROTO_SOURCES ${CMAKE_BINARY_DIR}/proto/messages.pb.cpp)
set(headers "")
foreach(schema ${schemas})
    get_filename_component(folder ${schema} DIRECTORY)
    get_filename_component(name ${schema} NAME_WE)
    list(APPEND folders -I${folder})
    list(APPEND PROTO_SOURCES ${CMAKE_BINARY_DIR}/proto/${name}.pb.cpp)
    list(APPEND headers ${CMAKE_BINARY_DIR}/proto/${name}.pb.h)
endforeach()
list(REMOVE_DUPLICATES folders)
add_custom_command(OUTPUT ${PROTO_SOURCES} ${headers} DEPENDS ${plugin} ${schemas} VERBATIM
    COMMENT "Making the messages"
    COMMAND protoc --plugin=${plugin} --structs_out=${CMAKE_BINARY_DIR} ${folders} ${schemas})
set(PROTO_INCLUDES ${CMAKE_BINARY_DIR})

# What a benchmark compares our messages with.
set(official ${CMAKE_BINARY_DIR}/bench/ProtoBench.pb)
add_custom_command(OUTPUT ${official}.cc ${official}.h VERBATIM
    DEPENDS ${CMAKE_SOURCE_DIR}/bench/ProtoBench.proto
    COMMAND protoc --cpp_out=${CMAKE_BINARY_DIR} -I${CMAKE_SOURCE_DIR}
            ${CMAKE_SOURCE_DIR}/bench/ProtoBench.proto)

# Whoever includes the headers waits for them.
add_custom_target(protos DEPENDS ${PROTO_SOURCES} ${headers})
function(UseProtos)
    foreach(target world client localserver_objects test_objects bench_objects)
        if(TARGET ${target})
            add_dependencies(${target} protos)
        endif()
    endforeach()
    if(TARGET bench_objects)
        target_sources(bench_objects PRIVATE ${official}.cc)
    endif()
endfunction()
cmake_language(DEFER CALL UseProtos)
