// Descriptors: the tables of messages and fields that encoding, comparing and printing work from,
// and the way to find and make a message by its name.
#pragma once

#include "proto/Message.h"

#include <cstdint>
#include <span>
#include <vector>

namespace Protos {

// The kinds that the schemas use.
enum class FieldKind : std::uint8_t {
    Int32,
    Int64,
    UInt32,
    UInt64,
    Bool,
    Float,
    String,
    Bytes,
    Message,
    UInt32List,
    FloatList,
    StringList,
    MessageList,
    StringToBytes,
    StringToString,
    StringToUInt32,
    StringToBool,
    UInt32ToUInt32,
};

// The way into a std::vector<T> of messages for code that doesn't know T.
struct ListAccess {
    std::size_t (*size)(const void* list);
    Message& (*at)(void* list, std::size_t index);
    Message& (*add)(void* list);
};

struct FieldDescriptor {
    std::string_view name; // as the schema spells it
    std::uint32_t number;
    FieldKind kind;
    std::uint32_t offset;
    const MessageDescriptor* message = nullptr; // of a nested message or a list of them
    const ListAccess* list = nullptr;
};

struct MessageDescriptor {
    std::string_view name;                   // "SyncPush"
    std::span<const FieldDescriptor> fields; // by rising number
    Message* (*make)(const Message* from);   // empty, or a copy

    engine::Shared<Message> Make() const { return engine::Shared<Message>(make(nullptr)); }
};

// Every message of every schema.
std::span<const MessageDescriptor* const> AllMessages();
// By "SyncPush" or by "protos.SyncPush", else none.
const MessageDescriptor* FindMessage(std::string_view name);

} // namespace Protos
