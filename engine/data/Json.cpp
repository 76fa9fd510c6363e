/*
 * Keeps a boost::json::value in the bytes of each Json and works on it through Inner, so that the
 * header needs no Boost. Values inside an array or object are seen as Json in place, through
 * Outer, without copies; such references can dangle once the value around them changes. Floats are
 * stored as marked NaNs, so a stored double must go through NumberOf, NumberText or Unpack before
 * use. The As methods convert between kinds or fall back, while Set and Append throw on a wrong
 * kind.
 */
#include "engine/data/Json.h"

#include "engine/base/Numbers.h"

#include <boost/json/value.hpp>

#include <algorithm>
#include <bit>
#include <cmath>
#include <limits>

namespace engine {

namespace json = boost::json;

namespace {

json::value& Inner(Json& value) { return *reinterpret_cast<json::value*>(&value); }
const json::value& Inner(const Json& value) {
    return *reinterpret_cast<const json::value*>(&value);
}
const Json& Outer(const json::value& value) { return reinterpret_cast<const Json&>(value); }

// Boost knows doubles only. A float travels in the low half of a not-a-number that no calculation
// gives, so that it keeps its exact value and is written with a float's digits.
constexpr std::uint64_t floatMark = 0x7FFC'0F10'0000'0000;

// 1.0f has the bits 3F800000 and becomes 7FFC0F103F800000; IsFloat looks at the upper half and
// Unpack takes the lower.
double Pack(float value) {
    return std::bit_cast<double>(floatMark | std::bit_cast<std::uint32_t>(value));
}

bool IsFloat(double value) { return std::bit_cast<std::uint64_t>(value) >> 32 == floatMark >> 32; }

float Unpack(double value) {
    return std::bit_cast<float>(static_cast<std::uint32_t>(std::bit_cast<std::uint64_t>(value)));
}

// What a reader of the written number gets.
double NumberOf(double value) { return IsFloat(value) ? ToDouble(ToText(Unpack(value))) : value; }

std::string NumberText(double value) {
    return IsFloat(value) ? ToText(Unpack(value)) : ToText(value);
}

template <class T>
T Clamped(double value, T fallback) {
    if (std::isnan(value))
        return fallback;
    // The largest long long becomes 2^63 as a double, one more than fits; >= keeps that value from
    // the cast, which would be undefined.
    if (value >= static_cast<double>(std::numeric_limits<T>::max()))
        return std::numeric_limits<T>::max();
    if (value <= static_cast<double>(std::numeric_limits<T>::min()))
        return std::numeric_limits<T>::min();
    return static_cast<T>(value);
}

bool IsNumeric(const json::value& value) {
    return value.is_int64() || value.is_uint64() || value.is_double();
}

double ToNumber(const json::value& value) {
    if (value.is_int64())
        return static_cast<double>(value.get_int64());
    if (value.is_uint64())
        return static_cast<double>(value.get_uint64());
    // A float counts as its written digits: if ToText writes 0.1f as 0.1, this gives 0.1 and not
    // 0.10000000149011612.
    return NumberOf(value.get_double());
}

bool SameNumber(const json::value& a, const json::value& b) {
    // Integers are compared as such, because beyond 2^53 two different ones can become the same
    // double.
    if (!a.is_double() && !b.is_double())
        return a == b;
    if (a.is_double() && b.is_double() && IsFloat(a.get_double()) && IsFloat(b.get_double()))
        return Unpack(a.get_double()) == Unpack(b.get_double());
    return ToNumber(a) == ToNumber(b);
}

// Numbers go to SameNumber at every depth, since with Boost's own == a packed float, being a NaN,
// would not even equal itself.
bool Same(const json::value& a, const json::value& b) {
    if (IsNumeric(a) && IsNumeric(b))
        return SameNumber(a, b);
    if (a.kind() != b.kind())
        return false;
    if (a.is_array())
        return std::ranges::equal(a.get_array(), b.get_array(), Same);
    if (!a.is_object())
        return a == b;
    const auto& left = a.get_object();
    const auto& right = b.get_object();
    // Keys are unique in an object, so equal sizes and a match for each left member leave nothing
    // over on the right.
    return left.size() == right.size() && std::ranges::all_of(left, [&](const auto& member) {
               auto found = right.find(member.key());
               return found != right.end() && Same(member.value(), found->value());
           });
}

// One shared null, so that operator[] can return a reference for what is missing and
// json["a"]["b"] works without an a.
const Json& None() {
    static const Json none;
    return none;
}

} // namespace

// Items relies on this too: it steps through Boost's array in units of Json.
static_assert(sizeof(Json) == sizeof(json::value) && alignof(Json) == alignof(json::value));

Json::Json() noexcept { ::new (storage_) json::value(); }
Json::Json(float value) { ::new (storage_) json::value(Pack(value)); }
Json::Json(double value) { ::new (storage_) json::value(value); }
Json::Json(std::string_view text) {
    ::new (storage_) json::value(json::string_view(text.data(), text.size()));
}
Json::Json(const engine::Text& text) : Json() {
    if (text.IsSet())
        *this = Json(std::string_view(text));
}
Json::Json(const Json& other) { ::new (storage_) json::value(Inner(other)); }
Json::Json(Json&& other) noexcept { ::new (storage_) json::value(std::move(Inner(other))); }
Json& Json::operator=(const Json& other) {
    Inner(*this) = json::value(Inner(other)); // a copy first: it may be a part of this
    return *this;
}
// The content is taken out into a temporary first, since other may be a part of this and would be
// destroyed with the old content.
Json& Json::operator=(Json&& other) noexcept {
    if (this != &other)
        Inner(*this) = json::value(std::move(Inner(other)));
    return *this;
}
Json::~Json() { Inner(*this).~value(); }

void Json::SetBool(bool value) { Inner(*this) = value; }
void Json::SetSigned(long long value) { Inner(*this) = std::int64_t(value); }
void Json::SetUnsigned(unsigned long long value) { Inner(*this) = std::uint64_t(value); }

// The entries of an initializer_list are const, so each value is copied. A key given twice keeps
// its first place and its last value; no members give an empty object, not a null.
Json Json::Object(std::initializer_list<std::pair<std::string_view, Json>> members) {
    Json result;
    Inner(result).emplace_object().reserve(members.size());
    for (const auto& [key, value] : members)
        result.Set(key, value);
    return result;
}

Json Json::Array(std::initializer_list<Json> items) {
    Json result;
    Inner(result).emplace_array().reserve(items.size());
    for (const Json& item : items)
        result.Append(item);
    return result;
}

Json::Kind Json::GetKind() const {
    switch (Inner(*this).kind()) {
    case json::kind::bool_: return Kind::Bool;
    case json::kind::int64:
    case json::kind::uint64: return Kind::Integer;
    case json::kind::double_: return Kind::Number;
    case json::kind::string: return Kind::Text;
    case json::kind::array: return Kind::Array;
    case json::kind::object: return Kind::Object;
    default: return Kind::Null;
    }
}

// Goes through AsLong and stops at the bounds: 3000000000 gives 2147483647.
int Json::AsInt(int fallback) const {
    return static_cast<int>(std::clamp<long long>(AsLong(fallback), std::numeric_limits<int>::min(),
                                                  std::numeric_limits<int>::max()));
}

// Fractions are cut toward zero, so 2.9 gives 2, and a number out of range stops at the nearest
// bound. A NaN, a null, an array or an object gives the fallback.
long long Json::AsLong(long long fallback) const {
    const auto& value = Inner(*this);
    switch (value.kind()) {
    case json::kind::bool_: return value.get_bool();
    case json::kind::int64: return value.get_int64();
    case json::kind::uint64: return Clamped<long long>(double(value.get_uint64()), fallback);
    case json::kind::double_: return Clamped<long long>(NumberOf(value.get_double()), fallback);
    case json::kind::string: return ToLong(std::string_view(value.get_string()), fallback);
    default: return fallback;
    }
}

float Json::AsFloat(float fallback) const {
    const auto& value = Inner(*this);
    // A packed float comes back bit for bit, without the way through text that AsDouble takes.
    if (value.is_double() && IsFloat(value.get_double()))
        return Unpack(value.get_double());
    return static_cast<float>(AsDouble(fallback));
}

double Json::AsDouble(double fallback) const {
    const auto& value = Inner(*this);
    if (IsNumeric(value))
        return ToNumber(value);
    if (value.is_string())
        return ToDouble(std::string_view(value.get_string()), fallback);
    return value.is_bool() ? value.get_bool() : fallback;
}

// A text is judged by ToBool alone; the fallback serves null, arrays and objects.
bool Json::AsBool(bool fallback) const {
    const auto& value = Inner(*this);
    if (IsNumeric(value))
        return ToNumber(value) != 0;
    if (value.is_string())
        return ToBool(std::string_view(value.get_string()));
    return value.is_bool() ? value.get_bool() : fallback;
}

std::string Json::AsText(std::string_view fallback) const {
    const auto& value = Inner(*this);
    switch (value.kind()) {
    case json::kind::null: return std::string(fallback);
    case json::kind::bool_: return ToText(value.get_bool());
    case json::kind::int64: return ToText(value.get_int64());
    case json::kind::uint64: return ToText(value.get_uint64());
    case json::kind::double_: return NumberText(value.get_double());
    case json::kind::string: return std::string(std::string_view(value.get_string()));
    // Arrays and objects go to Write, whose Writer comes back here for numbers only, so the two
    // can't call each other forever.
    default: return Write();
    }
}

bool Json::Has(std::string_view key) const {
    const auto* object = Inner(*this).if_object();
    return object && object->contains({key.data(), key.size()});
}

const Json& Json::operator[](std::string_view key) const {
    const auto* object = Inner(*this).if_object();
    const auto* value = object ? object->if_contains({key.data(), key.size()}) : nullptr;
    return value ? Outer(*value) : None();
}

const Json& Json::operator[](std::size_t index) const {
    // Anything but an array has no items, so an index into an object gives a null. A negative int
    // arrives as a huge index and does the same.
    auto items = Items();
    return index < items.size() ? items[index] : None();
}

std::size_t Json::Size() const {
    const auto* object = Inner(*this).if_object();
    return object ? object->size() : Items().size();
}

std::span<const Json> Json::Items() const {
    const auto* array = Inner(*this).if_array();
    if (!array || array->empty())
        return {};
    return {&Outer(array->front()), array->size()};
}

Json::MemberRange Json::Members() const {
    using Iterator = MemberRange::Iterator;
    const auto* object = Inner(*this).if_object();
    // Two default iterators are equal, so a loop over another kind ends at once.
    if (!object)
        return {Iterator(), Iterator()};
    return {Iterator(object->begin()), Iterator(object->end())};
}

Json::Member Json::MemberRange::Iterator::operator*() const {
    // place_ is a void pointer to keep Boost's types out of the header. It points into the object,
    // where the pairs lie next to each other, so operator++ just adds one.
    const auto& pair = *static_cast<const json::key_value_pair*>(place_);
    return {std::string_view(pair.key().data(), pair.key().size()), Outer(pair.value())};
}

Json::MemberRange::Iterator& Json::MemberRange::Iterator::operator++() {
    place_ = static_cast<const json::key_value_pair*>(place_) + 1;
    return *this;
}

// The value is complete before anything changes here, so even json.Set("self", json) works with a
// copy. A new member can move the others in memory, which ends references to them.
Json& Json::Set(std::string_view key, Json value) {
    auto& inner = Inner(*this);
    if (inner.is_null())
        inner.emplace_object();
    if (!inner.is_object())
        throw Error("only an object has members to set: " + std::string(key));
    inner.get_object().insert_or_assign({key.data(), key.size()}, std::move(Inner(value)));
    return *this;
}

Json& Json::Append(Json value) {
    auto& inner = Inner(*this);
    if (inner.is_null())
        inner.emplace_array();
    if (!inner.is_array())
        throw Error("only an array can be appended to");
    // The array may move to a larger block here, which ends spans from Items and references to its
    // items.
    inner.get_array().push_back(std::move(Inner(value)));
    return *this;
}

bool Json::Remove(std::string_view key) {
    auto* object = Inner(*this).if_object();
    if (!object)
        return false;
    auto found = object->find({key.data(), key.size()});
    if (found == object->end())
        return false;
    // A plain erase would put the last member into the gap; stable_erase keeps the order.
    object->stable_erase(found);
    return true;
}

bool Json::operator==(const Json& other) const { return Same(Inner(*this), Inner(other)); }

} // namespace engine
