/*
 * Turns field values into JSON and back, copies them and sets them from an Any, working on untyped
 * pointers. Plain values meet in the Parse overloads: Read hands them the JSON's text and Set the
 * text of the Any, so both follow the same rules. Records, lists and maps do their own part and
 * leave what is inside to the ValueType of the field or item, so one call walks a whole tree.
 * ValueNames objects form a stack, whose innermost one is asked for names while values are read.
 */
#include "engine/base/Value.h"

#include "engine/base/Type.h"
#include "engine/base/ValueNames.h"
#include "engine/math/Colour.h"
#include "engine/math/Quaternion.h"

#include <limits>

namespace engine {

namespace {

// A number or a text, whichever the Any holds, as text.
std::optional<std::string> AsPlainText(const Any& value) {
    // The Any must hold something too: an empty text is still a value, which ParseBool reads as
    // false.
    if (auto text = value.TryAs<std::string>(); text && value)
        return text;
    if (auto integer = value.TryAs<int>())
        return ToText(*integer);
    if (auto integer = value.TryAs<long long>())
        return ToText(*integer);
    if (auto integer = value.TryAs<long>())
        return ToText(*integer);
    if (auto number = value.TryAs<float>())
        return ToText(*number);
    if (auto number = value.TryAs<double>())
        return ToText(*number);
    if (auto flag = value.TryAs<bool>())
        return ToText(*flag);
    return std::nullopt;
}

// Gives none for a text that is neither. Empty or blank text counts as false.
std::optional<bool> ParseBool(std::string_view text) {
    text = Trim(text);
    if (text == "1" || text == "true" || text == "True" ||
        text == "TRUE") // as spreadsheets write it
        return true;
    if (text == "0" || text == "false" || text == "False" || text == "FALSE" || text.empty())
        return false;
    return std::nullopt;
}

// Parses a plain value from its text; the same rules for JSON, templates and calls by name.
bool Parse(bool& value, std::string_view text) {
    auto parsed = ParseBool(text);
    // Keeps the old value when the text is no flag.
    value = parsed.value_or(value);
    return parsed.has_value();
}
// Tries a whole number first, then a decimal one whose fraction is dropped: "2.9" gives 2 and
// "-2.9" gives -2.
template <std::integral T>
bool Parse(T& value, std::string_view text) {
    // Only these two spellings become 1 and 0. Asking ParseBool about every text would also turn
    // an empty one into 0.
    if (auto flag = text == "True" || text == "False" ? ParseBool(text) : std::nullopt) {
        value = *flag;
        return true;
    }
    auto whole = ParseInteger(text);
    if (!whole) {
        auto number = ParseNumber(text);
        // The bound lies below the largest long long, about 9.22e18, so the cast can't overflow.
        // The negated comparison turns NaN away as well.
        if (!number || !(std::abs(*number) < 9e18))
            return false;
        whole = static_cast<long long>(*number);
    }
    // 300 for an unsigned char, or -1 for an unsigned type, fails instead of wrapping around.
    if (!std::in_range<T>(*whole))
        return false;
    value = static_cast<T>(*whole);
    return true;
}
template <std::floating_point T>
bool Parse(T& value, std::string_view text) {
    auto number = ParseNumber(text);
    // Checked after the conversion to T: 1e39 fails for a float, whose limit is about 3.4e38, but
    // passes for a double.
    if (!number || !std::isfinite(T(*number))) // an infinite one would spread to all it meets
        return false;
    value = T(*number);
    return true;
}
bool Parse(std::string& value, std::string_view text) {
    value = text;
    return true;
}
bool Parse(Text& value, std::string_view text) {
    value = Text(text);
    return true;
}

std::optional<double> FindNamed(std::string_view name) {
    ValueNames* names = ValueNames::Current();
    return names ? names->FindNumber(name) : std::nullopt;
}

template <class T>
class PlainValue final : public TypedValue<ValueType, T> {
public:
    Json Write(const void* value) const override { return Json(*static_cast<const T*>(value)); }
    // Null resets the value to 0, false or an empty text, whereas vectors, colours and enums keep
    // theirs.
    bool Read(void* value, const Json& json) const override {
        if (json.IsNull()) {
            *static_cast<T*>(value) = T{};
            return true;
        }
        if (json.IsArray() || json.IsObject()) {
            if constexpr (std::derived_from<T, std::string>) // nested JSON kept as its text
                return Parse(*static_cast<T*>(value), json.Write());
            return false;
        }
        std::string text = json.AsText();
        if (Parse(*static_cast<T*>(value), text))
            return true;
        // Names come last, so a text that reads as a number is not looked up. A found name gives
        // its number, converted to T.
        if constexpr (std::is_arithmetic_v<T> && !std::same_as<T, bool>)
            if (auto number = FindNamed(text)) {
                *static_cast<T*>(value) = T(*number);
                return true;
            }
        return false;
    }
    void Copy(void* to, const void* from) const override {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    }
    // The exact type goes first, then the way through text: an int 5 set on a float field becomes
    // "5" and then 5.0. Names of numbers are not looked up here, only in Read.
    bool Set(void* value, const Any& from) const override {
        if (TypedValue<ValueType, T>::Set(value, from))
            return true;
        auto text = AsPlainText(from);
        return text && Parse(*static_cast<T*>(value), *text);
    }
};

// Keeps any JSON as it is, null included. Set has no way through text here and needs an Any that
// holds a Json.
class JsonValue final : public TypedValue<ValueType, Json> {
public:
    Json Write(const void* value) const override { return *static_cast<const Json*>(value); }
    bool Read(void* value, const Json& json) const override {
        *static_cast<Json*>(value) = json;
        return true;
    }
    void Copy(void* to, const void* from) const override {
        *static_cast<Json*>(to) = *static_cast<const Json*>(from);
    }
};

// Vectors, rotations and colours: objects with one number a letter. Texts such as "0,1.5,0" too.
template <class T>
class NumbersValue final : public TypedValue<ValueType, T> {
public:
    // The letters name the floats in their order in memory. There may be four at most, the size of
    // the buffers below, and the text must outlive this object, as a literal does.
    explicit NumbersValue(std::string_view letters) : letters_(letters) {}

    Json Write(const void* value) const override {
        Json json = Json::Object();
        // Sees T as a row of floats, so T must start with one float for each letter, without gaps.
        for (std::size_t i = 0; i < letters_.size(); ++i)
            json.Set(letters_.substr(i, 1), static_cast<const float*>(value)[i]);
        return json;
    }
    bool Read(void* value, const Json& json) const override {
        if (json.IsNull())
            return true;
        // While a ValueNames is alive, FindColour alone decides: the forms further down are not
        // tried, and an unknown name keeps the old colour.
        if constexpr (std::same_as<T, Colour>)
            if (ValueNames* names = ValueNames::Current()) {
                auto colour = names->FindColour(json.AsText());
                *static_cast<T*>(value) = colour.value_or(*static_cast<T*>(value));
                return colour.has_value();
            }
        if (json.IsText())
            return ParseNumbers(value, json.AsText());
        if (json.IsArray())
            return ReadList(value, json);
        if (!json.IsObject())
            return false;
        // Starts from the present numbers, so letters left out keep theirs: {"y": 2} read into (1,
        // 5, 3) gives (1, 2, 3). The buffer goes back only when all parts are read, so a bad one
        // changes nothing.
        float numbers[4];
        std::copy_n(static_cast<const float*>(value), letters_.size(), numbers);
        // A null part is passed over here, because the Read of a float would make it 0.
        for (std::size_t i = 0; i < letters_.size(); ++i)
            if (const Json& part = json[letters_.substr(i, 1)];
                !part.IsNull() && !ValueTypeOf<float>().Read(&numbers[i], part))
                return false;
        std::copy_n(numbers, letters_.size(), static_cast<float*>(value));
        return true;
    }
    void Copy(void* to, const void* from) const override {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    }
    bool Set(void* value, const Any& from) const override {
        if (TypedValue<ValueType, T>::Set(value, from))
            return true;
        auto text = from.TryAs<std::string>();
        return text && ParseNumbers(value, *text);
    }

private:
    // Needs exactly one item for each letter: [1, 2] fails for a Vector3. A null item counts and
    // becomes 0.
    bool ReadList(void* value, const Json& json) const {
        float numbers[4];
        if (json.Size() != letters_.size())
            return false;
        for (std::size_t i = 0; i < letters_.size(); ++i)
            if (!ValueTypeOf<float>().Read(&numbers[i], json[i]))
                return false;
        std::copy(numbers, numbers + letters_.size(), static_cast<float*>(value));
        return true;
    }
    bool ParseNumbers(void* value, const std::string& text) const {
        // The notation of Colour goes first; a text it refuses may still be four numbers with
        // commas between.
        if constexpr (std::same_as<T, Colour>)
            if (auto colour = Colour::Parse(text)) {
                *static_cast<T*>(value) = *colour;
                return true;
            }
        auto parts = Split(text, ",");
        if (parts.size() != letters_.size())
            return false;
        float numbers[4];
        for (std::size_t i = 0; i < parts.size(); ++i) {
            auto number = ParseNumber(parts[i]);
            if (!number || !std::isfinite(float(*number)))
                return false;
            numbers[i] = float(*number);
        }
        std::copy(numbers, numbers + parts.size(), static_cast<float*>(value));
        return true;
    }
    std::string_view letters_;
};

} // namespace

// Bodies for the functions that Value.h declares. The object is made at the first call, so one
// type may use another without regard to the order in which files are initialised. The second
// argument must call its variable value, which the body returns.
#define ENGINE_PLAIN_VALUE(T_, ...)                                                                \
    const ValueType& ValueTypeFor<T_>::Instance() {                                                \
        static const __VA_ARGS__;                                                                  \
        return value;                                                                              \
    }
ENGINE_PLAIN_VALUE(bool, PlainValue<bool> value)
ENGINE_PLAIN_VALUE(int, PlainValue<int> value)
ENGINE_PLAIN_VALUE(unsigned, PlainValue<unsigned> value)
ENGINE_PLAIN_VALUE(long, PlainValue<long> value)
ENGINE_PLAIN_VALUE(long long, PlainValue<long long> value)
ENGINE_PLAIN_VALUE(unsigned long, PlainValue<unsigned long> value)
ENGINE_PLAIN_VALUE(unsigned long long, PlainValue<unsigned long long> value)
ENGINE_PLAIN_VALUE(short, PlainValue<short> value)
ENGINE_PLAIN_VALUE(unsigned char, PlainValue<unsigned char> value)
ENGINE_PLAIN_VALUE(float, PlainValue<float> value)
ENGINE_PLAIN_VALUE(double, PlainValue<double> value)
ENGINE_PLAIN_VALUE(std::string, PlainValue<std::string> value)
ENGINE_PLAIN_VALUE(Text, PlainValue<Text> value)
ENGINE_PLAIN_VALUE(Json, JsonValue value)
ENGINE_PLAIN_VALUE(Vector2, NumbersValue<Vector2> value("xy"))
ENGINE_PLAIN_VALUE(Vector3, NumbersValue<Vector3> value("xyz"))
ENGINE_PLAIN_VALUE(Vector4, NumbersValue<Vector4> value("xyzw"))
ENGINE_PLAIN_VALUE(Quaternion, NumbersValue<Quaternion> value("xyzw"))
ENGINE_PLAIN_VALUE(Colour, NumbersValue<Colour> value("rgba"))

// -- References ---------------------------------------------------------------------------------------

static ValueNames* current = nullptr;

ValueNames::ValueNames() : outer_(current) { current = this; }
// Puts the one before back in charge, so these objects must end in the reverse order of their
// making, as locals do. The pointer is one for all threads.
ValueNames::~ValueNames() { current = outer_; }
ValueNames* ValueNames::Current() { return current; }

// Fails for JSON that is no text, null included, and while no ValueNames is alive. FindObject gets
// this type along with the field, since only the type knows which objects fit.
bool ReferenceValue::Read(void* field, const Json& json) const {
    ValueNames* names = ValueNames::Current();
    return names && json.IsText() && names->FindObject(json.AsText(), *this, field);
}

// -- Enums: stored as numbers, read from a name or a number ------------------------------------------

Json EnumValue::Write(const void* value) const { return Json(Load(value)); }

bool EnumValue::Read(void* value, const Json& json) const {
    if (json.IsNull())
        return true;
    return SetFromAny(value, json.AsText());
}

// Goes through a long long because the width of the enum isn't known here.
void EnumValue::Copy(void* to, const void* from) const { Store(to, Load(from)); }

// Even an int in the Any goes through text, so it meets the same rules as a number in JSON. An
// enum without names takes integers only.
bool EnumValue::SetFromAny(void* value, const Any& from) const {
    auto text = AsPlainText(from);
    if (!text)
        return false;
    auto number = Names() ? Names()->Parse(*text) : ParseInteger(*text);
    if (number)
        Store(value, *number);
    return number.has_value();
}

// -- Records -----------------------------------------------------------------------------------------

Json RecordValue::Write(const void* value) const {
    Shared<Record> record = Load(value);
    return record ? ToJson(*record) : Json();
}

// Fills a new record of the declared class, not the old one. Others that share the old record see
// no change, and a failure leaves the field as it was.
bool RecordValue::Read(void* value, const Json& json) const {
    if (json.IsNull())
        return Store(value, {});
    if (!json.IsObject())
        return false;
    auto record = RecordType().Make().As<Shared<Record>>();
    return record && FromJson(*record, json) && Store(value, record);
}

void RecordValue::Copy(void* to, const void* from) const {
    Shared<Record> record = Load(from);
    Store(to, record ? CloneRecord(*record) : record);
}

// Works on the record in place, so whoever shares it sees the new references too.
void RecordValue::Redirect(void* value, const Replace& other) const {
    Shared<Record> record = Load(value);
    if (!record)
        return;
    // Goes by the record's own class, which may be derived from the declared one. The kind is
    // tested first because computed values have no ValueType. An offset counts from the class that
    // declares the field, hence the address as the owner sees it.
    record->GetType().EachValue([&](const Member& member, const Type& owner) {
        if (member.kind == Member::Kind::Field && member.value->HoldsReferences())
            member.value->Redirect(member.In(owner.Address(*record)), other);
    });
}

// -- Lists -------------------------------------------------------------------------------------------

Json ListValue::Write(const void* list) const {
    // An unset list gives null and an empty one [], which Read tells apart again.
    if (!IsSet(list))
        return {};
    Json json = Json::Array();
    for (std::size_t i = 0; i < Size(list); ++i)
        json.Append(Item().Write(At(list, i)));
    return json;
}

// Only JSON of the wrong kind fails, and then before the list is touched.
bool ListValue::Read(void* list, const Json& json) const {
    if (!json.IsNull() && !json.IsArray())
        return false;
    Clear(list, json.IsArray());
    for (const Json& item : json.Items())
        Item().Read(Append(list), item); // one that can't be read keeps its place, with defaults
    return true;
}

// The target is emptied first, so the two must not be the same list.
void ListValue::Copy(void* to, const void* from) const {
    Clear(to, IsSet(from));
    for (std::size_t i = 0; i < Size(from); ++i)
        Item().Copy(Append(to), At(from, i));
}

void ListValue::Redirect(void* list, const Replace& other) const {
    for (std::size_t i = 0; i < Size(list); ++i)
        Item().Redirect(const_cast<void*>(At(list, i)), other);
}

// -- Maps --------------------------------------------------------------------------------------------

Json MapValue::Write(const void* map) const {
    Json json = Json::Object();
    Each(map, [&](const std::string& key, const void* item) { json.Set(key, Item().Write(item)); });
    return json;
}

bool MapValue::Read(void* map, const Json& json) const {
    if (!json.IsNull() && !json.IsObject())
        return false;
    Clear(map);
    // A member whose key doesn't read as one is left out with its value. With int keys "1" and
    // "1.0" are the same key, so the later is read over the earlier.
    for (auto [key, value] : json.Members())
        if (void* item = Add(map, std::string(key)))
            Item().Read(item, value);
    return true;
}

// The target is emptied first, so the two must be different maps. Keys travel as text and must
// read back in Add.
void MapValue::Copy(void* to, const void* from) const {
    Clear(to);
    Each(from, [&](const std::string& key, const void* item) { Item().Copy(Add(to, key), item); });
}

void MapValue::Redirect(void* map, const Replace& other) const {
    Each(map, [&](const std::string&, const void* item) {
        Item().Redirect(const_cast<void*>(item), other);
    });
}

} // namespace engine
