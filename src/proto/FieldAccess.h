// VisitField: hands a field's value to a function by its real type, so that an operation on
// messages is one overload for each type. For the sources of this folder.
#pragma once

#include "proto/Descriptor.h"

namespace Protos {

// A view of a vector of messages whose type isn't known here. It owns nothing and must not outlive
// the vector or the access table.
class MessageList {
public:
    // Drops const so that one class serves both kinds of message. A list taken from a const
    // message must therefore only be read, as Add would still change it.
    MessageList(const ListAccess& access, const void* list)
        : access_(access), list_(const_cast<void*>(list)) {}
    std::size_t size() const { return access_.size(list_); }
    Message& operator[](std::size_t index) const { return access_.at(list_, index); }
    Message& Add() const { return access_.add(list_); }

private:
    const ListAccess& access_;
    void* list_;
};

// Finds a field by its offset in bytes from the start of the Message. T has to be the type that
// really stands there, since the cast checks nothing. From a const message the value comes out
// const.
template <class T, class M>
decltype(auto) ValueIn(const FieldDescriptor& field, M& message) {
    using Byte = std::conditional_t<std::is_const_v<M>, const std::byte, std::byte>;
    auto* place = reinterpret_cast<Byte*>(&message) + field.offset;
    // A list of messages comes back as a view by value, while other fields come back as a
    // reference to the field itself, so that writing to it changes the message.
    if constexpr (std::same_as<T, MessageList>)
        return MessageList(*field.list, place);
    else
        return *reinterpret_cast<std::conditional_t<std::is_const_v<M>, const T, T>*>(place);
}

// The same field of one or more messages of one class: visit(value of the first, ...).
template <class Visit, class... M>
decltype(auto) VisitField(const FieldDescriptor& field, Visit&& visit, M&... messages) {
    using Text = std::string;
    // The messages must be of the class that the field belongs to. Since the return type is
    // deduced from all cases, visit has to return the same type for each kind.
    switch (field.kind) {
    case FieldKind::Int32: return visit(ValueIn<std::int32_t>(field, messages)...);
    case FieldKind::Int64: return visit(ValueIn<std::int64_t>(field, messages)...);
    case FieldKind::UInt32: return visit(ValueIn<std::uint32_t>(field, messages)...);
    case FieldKind::UInt64: return visit(ValueIn<std::uint64_t>(field, messages)...);
    case FieldKind::Bool: return visit(ValueIn<bool>(field, messages)...);
    case FieldKind::Float: return visit(ValueIn<float>(field, messages)...);
    // String and Bytes are kept apart though both are std::string underneath: by the type, Reader
    // knows to mend the one and leave the other as it came.
    case FieldKind::String: return visit(ValueIn<String>(field, messages)...);
    case FieldKind::Bytes: return visit(ValueIn<std::string>(field, messages)...);
    case FieldKind::Message: return visit(ValueIn<AnyNested>(field, messages)...);
    case FieldKind::UInt32List:
        return visit(ValueIn<std::vector<std::uint32_t>>(field, messages)...);
    case FieldKind::FloatList: return visit(ValueIn<std::vector<float>>(field, messages)...);
    case FieldKind::StringList: return visit(ValueIn<std::vector<Text>>(field, messages)...);
    case FieldKind::MessageList: return visit(ValueIn<MessageList>(field, messages)...);
    case FieldKind::StringToBytes:
        return visit(ValueIn<engine::Map<Text, std::string>>(field, messages)...);
    case FieldKind::StringToString:
        return visit(ValueIn<engine::Map<Text, String>>(field, messages)...);
    case FieldKind::StringToUInt32:
        return visit(ValueIn<engine::Map<Text, std::uint32_t>>(field, messages)...);
    case FieldKind::StringToBool:
        return visit(ValueIn<engine::Map<Text, bool>>(field, messages)...);
    case FieldKind::UInt32ToUInt32:
        return visit(ValueIn<engine::Map<std::uint32_t, std::uint32_t>>(field, messages)...);
    }
    // Reached only by a kind outside the enum, as each one in it returns above.
    throw engine::Error("a field of no known kind");
}

} // namespace Protos
