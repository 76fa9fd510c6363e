// What the fields of a message are made of, where the standard library has no fitting type.
#pragma once

#include "engine/base/Record.h"
#include "engine/base/Text.h"

namespace Protos {

class Message;
struct MessageDescriptor;

// A text. Peers know no unset ones, so taking one throws and leaves the field as it was.
class String : public std::string {
public:
    String() = default;
    String(std::nullptr_t) = delete;
    String(const char* text) : std::string(text) {}
    String(std::string_view text) : std::string(text) {}
    String(std::string text) : std::string(std::move(text)) {}
    String(const engine::Text& text);
};

// What Nested<T> does whatever T is.
class AnyNested {
public:
    AnyNested() = default;
    AnyNested(const AnyNested& other);
    AnyNested(AnyNested&& other) noexcept : message_(std::exchange(other.message_, nullptr)) {}
    AnyNested& operator=(AnyNested other) noexcept {
        std::swap(message_, other.message_);
        return *this;
    }
    ~AnyNested();

    explicit operator bool() const { return message_ != nullptr; }
    bool operator==(std::nullptr_t) const { return !message_; }
    bool operator==(const AnyNested& other) const;

    Message* GetMessage() const { return message_; }
    Message& MakeMessage(const MessageDescriptor& descriptor);

protected:
    explicit AnyNested(Message* message) : message_(message) {}

private:
    Message* message_ = nullptr;
};

// A message inside another one, or none. Copies copy it. T may be declared only, until it is used:
//
//   if (push.UserInfo)
//       Show(push.UserInfo->UserId);
//   request.UserInfo.Make().UserId = id;
template <class T>
class Nested : public AnyNested {
public:
    Nested() = default;
    Nested(std::nullptr_t) {}
    Nested(const T& message) : AnyNested(new T(message)) {}

    T* Get() { return static_cast<T*>(GetMessage()); }
    const T* Get() const { return static_cast<const T*>(GetMessage()); }
    T* operator->() { return &**this; }
    const T* operator->() const { return &**this; }
    // Reading an absent one throws, as with any empty reference.
    T& operator*() { return const_cast<T&>(*std::as_const(*this)); }
    const T& operator*() const {
        if (const T* message = Get())
            return *message;
        engine::ThrowEmptyReference(typeid(T));
    }
    // The message, made empty when there is none.
    T& Make() { return static_cast<T&>(MakeMessage(T::Descriptor)); }
};

} // namespace Protos
