/*
 * Copies, compares and merges messages by their descriptors, whatever their class. Comparing and
 * merging walk the fields and let VisitField hand each to Equal or Merge, which come back to the
 * Message methods for nested messages. AnyNested owns its message and makes or copies it through
 * the descriptor's make.
 */
#include "proto/FieldAccess.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace Protos {

String::String(const engine::Text& text) : std::string(text) {
    if (!text.IsSet())
        throw engine::Error("a message takes no text that is unset");
}

// The real class isn't known here, so the message's own descriptor makes the copy.
AnyNested::AnyNested(const AnyNested& other)
    : message_(other ? other.message_->GetDescriptor().make(other.message_) : nullptr) {}
AnyNested::~AnyNested() { delete message_; }

bool AnyNested::operator==(const AnyNested& other) const {
    // Two absent messages are equal, but an absent one differs from one that is present and empty.
    return message_ && other.message_ ? *message_ == *other.message_ : message_ == other.message_;
}

// The descriptor counts only when there is no message yet, and must be that of the field's class.
// A message that exists keeps its content.
Message& AnyNested::MakeMessage(const MessageDescriptor& descriptor) {
    if (!message_)
        message_ = descriptor.make(nullptr);
    return *message_;
}

namespace {

struct Equal {
    template <class T>
    bool operator()(const T& a, const T& b) const {
        return a == b;
    }
    // In a list a NaN equals another, unlike in a single field.
    bool operator()(const std::vector<float>& a, const std::vector<float>& b) const {
        return std::ranges::equal(
            a, b, [](float x, float y) { return x == y || (std::isnan(x) && std::isnan(y)); });
    }
    bool operator()(const MessageList& a, const MessageList& b) const {
        bool equal = a.size() == b.size();
        // The sizes are compared first, so the index is valid in both lists.
        for (std::size_t i = 0; equal && i < a.size(); ++i)
            equal = a[i] == b[i];
        return equal;
    }
    template <class K, class V>
    bool operator()(const engine::Map<K, V>& a, const engine::Map<K, V>& b) const {
        // With equal sizes and unique keys, finding each entry of a in b is enough. Their order
        // plays no part.
        return a.size() == b.size() && std::ranges::all_of(a, [&](const auto& entry) {
                   const V* other = b.Get(entry.first);
                   return other && *other == entry.second;
               });
    }
};

struct Merge {
    const FieldDescriptor& field;

    template <class T>
    void operator()(T& to, const T& from) const {
        // A default doesn't overwrite: merging 0 into 5 leaves 5. Merging the written bytes has
        // the same result, since a zero isn't written.
        if (from != T())
            to = from;
    }
    void operator()(AnyNested& to, const AnyNested& from) const {
        if (from)
            to.MakeMessage(*field.message).MergeFrom(*from.GetMessage());
    }
    template <class T>
    void operator()(std::vector<T>& to, const std::vector<T>& from) const {
        to.insert(to.end(), from.begin(), from.end());
    }
    void operator()(const MessageList& to, const MessageList& from) const {
        for (std::size_t i = 0; i < from.size(); ++i)
            to.Add().MergeFrom(from[i]);
    }
    template <class K, class V>
    void operator()(engine::Map<K, V>& to, const engine::Map<K, V>& from) const {
        // Unlike a single field, an entry replaces the one with its key even when its value is
        // zero.
        for (const auto& [key, value] : from)
            to[key] = value;
    }
};

} // namespace

bool Message::operator==(const Message& other) const {
    const MessageDescriptor& descriptor = GetDescriptor();
    // Descriptors are compared by address, which stands for the class. Fields may then be read
    // from both messages at the same offsets.
    return &descriptor == &other.GetDescriptor() &&
           std::ranges::all_of(descriptor.fields, [&](const FieldDescriptor& field) {
               return VisitField(field, Equal(), *this, other);
           });
}

void Message::MergeFrom(const Message& other) {
    if (&other.GetDescriptor() != &GetDescriptor())
        throw engine::Error("messages of different classes don't merge");
    // A vector can't be inserted into itself, so the message is merged from a copy. Its lists
    // double and the rest stays.
    if (&other == this)
        return MergeFrom(*engine::Shared<Message>(GetDescriptor().make(this)));
    for (const FieldDescriptor& field : GetDescriptor().fields)
        VisitField(field, Merge(field), *this, other);
}

const MessageDescriptor* FindMessage(std::string_view name) {
    // Built at the first call and kept. The keys are views of the descriptors' names, so those
    // must last as long as the map.
    static const auto byName = [] {
        std::unordered_map<std::string_view, const MessageDescriptor*> messages;
        for (const MessageDescriptor* message : AllMessages())
            messages.emplace(message->name, message);
        return messages;
    }();
    constexpr std::string_view package = "protos.";
    if (name.starts_with(package))
        name.remove_prefix(package.size());
    auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}

} // namespace Protos
