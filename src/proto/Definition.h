// What the sources made from the schemas are written with.
#pragma once

#include "proto/Descriptor.h"

namespace Protos {

// Each function casts the pointer back without a check, so it must point to a std::vector of
// exactly this T.
template <class T>
constexpr ListAccess ListOf = {
    [](const void* list) { return static_cast<const std::vector<T>*>(list)->size(); },
    [](void* list, std::size_t index) -> Message& {
        // Nothing checks the index: it must be below what size gives. The reference holds until
        // the vector grows.
        return (*static_cast<std::vector<T>*>(list))[index];
    },
    [](void* list) -> Message& { return static_cast<std::vector<T>*>(list)->emplace_back(); },
};

// Fills the make entry of a descriptor. The caller owns what comes back.
template <class T>
Message* MakeMessage(const Message* from) {
    // The cast is unchecked, so a from that isn't null must really be a T.
    return from ? new T(static_cast<const T&>(*from)) : new T;
}

// Starts from a new message, so fields that the bytes don't mention have their defaults.
template <class T>
engine::Result<T> ParseMessage(std::string_view bytes) {
    engine::Result<T> message;
    // MergeFrom may fail after some fields are read. Putting the error in place of the message
    // keeps a half-filled one from the caller.
    if (auto merged = message->MergeFrom(bytes); !merged)
        message = std::unexpected(std::move(merged).error());
    return message;
}

} // namespace Protos

// The message's name, then its fields by rising number.
#define PROTOS_DEFINE(Name_, ...)                                                                  \
    static constexpr std::initializer_list<FieldDescriptor> Name_##Fields = {__VA_ARGS__};         \
    constinit const MessageDescriptor Name_::Descriptor = {                                        \
        #Name_, {Name_##Fields.begin(), Name_##Fields.size()}, &MakeMessage<Name_>};               \
    engine::Result<Name_> Name_::Parse(std::string_view bytes) {                                   \
        return ParseMessage<Name_>(bytes);                                                         \
    }                                                                                              \
    Name_::Name_() = default;                                                                      \
    Name_::Name_(const Name_&) = default;                                                          \
    Name_::Name_(Name_&&) noexcept = default;                                                      \
    Name_& Name_::operator=(const Name_&) = default;                                               \
    Name_& Name_::operator=(Name_&&) noexcept = default;                                           \
    Name_::~Name_() = default;
