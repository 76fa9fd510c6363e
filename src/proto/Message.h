// Message: base of what is exchanged with the game server and the users of a room. The messages
// themselves are plain structs made from the schemas in this folder: room.proto gives
// "proto/room.pb.h". Fields go by the schema's names in capitals: mould_gerden is MouldGerden.
// Not in use yet: CalculateSize.
#pragma once

#include "engine/base/Map.h"
#include "proto/Fields.h"

namespace Protos {

class Message : public engine::Record {
public:
    virtual const MessageDescriptor& GetDescriptor() const = 0;

    std::string Serialize() const;
    std::size_t CalculateSize() const; // of what Serialize gives
    // Adds what the bytes hold to what is here: single values replace, lists and maps grow. After
    // a failure the message holds a part of it and is of no use.
    engine::Result<void> MergeFrom(std::string_view bytes);
    void MergeFrom(const Message& other); // of the same class
    // JSON for the log. Fields at their default are left out.
    std::string ToText() const;

    template <class T>
    T Clone(this const T& self) {
        return self;
    }
    // Maps are equal whatever their order.
    bool operator==(const Message& other) const;
};

template <std::derived_from<Message> M>
engine::Shared<M> Clone(const engine::Shared<M>& message) {
    return message ? engine::Shared<M>(new M(*message)) : engine::Shared<M>();
}

} // namespace Protos

// First line of every message. Its functions are made once, in the schema's own source.
#define PROTOS_MESSAGE(Name_)                                                                      \
    static const Protos::MessageDescriptor Descriptor;                                             \
    static engine::Result<Name_> Parse(std::string_view bytes);                                    \
    Name_();                                                                                       \
    Name_(const Name_&);                                                                           \
    Name_(Name_&&) noexcept;                                                                       \
    Name_& operator=(const Name_&);                                                                \
    Name_& operator=(Name_&&) noexcept;                                                            \
    ~Name_() override;                                                                             \
    const Protos::MessageDescriptor& GetDescriptor() const override { return Descriptor; }
