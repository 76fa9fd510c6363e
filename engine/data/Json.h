// Json: a JSON value of any kind. Reading never fails: a missing member or a value of another kind
// reads as none, and numbers may come as texts or the reverse.
//
//   auto reply = Json::Parse(text);
//   if (reply && (*reply)["code"].AsText() == "0")
//       for (const Json& room : (*reply)["rooms"].Items())
//           Add(room["room_id"].AsText(), room["people"].AsInt());
#pragma once

#include "engine/base/Errors.h"
#include "engine/base/Text.h"

#include <concepts>
#include <cstddef>
#include <initializer_list>
#include <iosfwd>
#include <iterator>
#include <span>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

class Json {
public:
    enum class Kind { Null, Bool, Integer, Number, Text, Array, Object };
    enum class Style { Compact, Pretty };
    struct Member;
    class MemberRange;

    Json() noexcept;
    Json(std::nullptr_t) noexcept : Json() {}
    template <std::integral T>
    Json(T value) : Json() {
        if constexpr (std::same_as<T, bool>)
            SetBool(value);
        else if constexpr (std::signed_integral<T>)
            SetSigned(value);
        else
            SetUnsigned(value);
    }
    Json(float value);
    Json(double value);
    Json(std::string_view text);
    Json(const char* text) : Json(std::string_view(text)) {}
    Json(const std::string& text) : Json(std::string_view(text)) {}
    Json(const engine::Text& text); // null when unset

    Json(const Json& other);
    Json(Json&& other) noexcept;
    Json& operator=(const Json& other);
    Json& operator=(Json&& other) noexcept;
    ~Json();

    // Json::Object({{"id", 7}, {"name", "Lin"}})
    static Json Object(std::initializer_list<std::pair<std::string_view, Json>> members = {});
    static Json Array(std::initializer_list<Json> items = {});

    // The error names line and column.
    static Result<Json> Parse(std::string_view text);
    // Members in their order, numbers as ToText gives them.
    std::string Write(Style style = Style::Compact) const;

    Kind GetKind() const;
    bool IsNull() const { return GetKind() == Kind::Null; }
    bool IsText() const { return GetKind() == Kind::Text; }
    bool IsArray() const { return GetKind() == Kind::Array; }
    bool IsObject() const { return GetKind() == Kind::Object; }
    bool IsNumber() const { return GetKind() == Kind::Integer || GetKind() == Kind::Number; }

    int AsInt(int fallback = 0) const;
    long long AsLong(long long fallback = 0) const;
    float AsFloat(float fallback = 0) const;
    double AsDouble(double fallback = 0) const;
    bool AsBool(bool fallback = false) const;
    // Numbers as ToText gives them, true as "True", arrays and objects as JSON.
    std::string AsText(std::string_view fallback = {}) const;

    bool Has(std::string_view key) const; // also when its value is null
    const Json& operator[](std::string_view key) const;
    const Json& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    const Json& operator[](std::size_t index) const;
    const Json& operator[](int index) const { return (*this)[static_cast<std::size_t>(index)]; }
    std::size_t Size() const; // of an array or object, else 0
    std::span<const Json> Items() const;
    // for (auto [key, value] : json.Members())
    MemberRange Members() const;

    // A null becomes what it is used as; any other kind throws.
    Json& Set(std::string_view key, Json value); // keeps the place of a member that is there
    Json& Append(Json value);
    bool Remove(std::string_view key);

    // By value: 1 equals 1.0, and the order of members doesn't count.
    bool operator==(const Json& other) const;

private:
    void SetBool(bool value);
    void SetSigned(long long value);
    void SetUnsigned(unsigned long long value);

    // A boost::json::value lives here. Those inside it are read as Json too.
    alignas(8) std::byte storage_[24];
};

std::ostream& operator<<(std::ostream& out, const Json& json);

struct Json::Member {
    std::string_view key;
    const Json& value;
};

class Json::MemberRange {
public:
    class Iterator {
    public:
        using value_type = Member;
        using difference_type = std::ptrdiff_t;
        Iterator() = default;
        explicit Iterator(const void* place) : place_(place) {}
        Member operator*() const;
        Iterator& operator++();
        Iterator operator++(int) {
            Iterator old = *this;
            ++*this;
            return old;
        }
        bool operator==(const Iterator&) const = default;

    private:
        const void* place_ = nullptr;
    };
    MemberRange(Iterator begin, Iterator end) : begin_(begin), end_(end) {}
    Iterator begin() const { return begin_; }
    Iterator end() const { return end_; }

private:
    Iterator begin_, end_;
};

} // namespace engine
