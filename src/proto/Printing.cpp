// Messages as JSON for the log.
#include "engine/base/Numbers.h"
#include "engine/data/Encode.h"
#include "engine/data/Json.h"
#include "proto/FieldAccess.h"

#include <cmath>

namespace Protos {

namespace {

// The JSON writer adds the quotes and the escapes, so a text with a quote inside still gives valid
// JSON.
std::string Quoted(std::string_view text) { return engine::Json(text).Write(); }

std::string Print(const AnyNested& message) { return message.GetMessage()->ToText(); }
std::string Print(bool value) { return value ? "true" : "false"; }
std::string Print(std::int32_t value) { return std::to_string(value); }
std::string Print(std::uint32_t value) { return std::to_string(value); }
// Numbers that a JSON reader would damage stand as texts.
std::string Print(std::int64_t value) { return '"' + std::to_string(value) + '"'; }
// As a plain number, 9007199254740993 would become 9007199254740992 in a reader that keeps
// doubles.
std::string Print(std::uint64_t value) { return '"' + std::to_string(value) + '"'; }
// JSON has no number for infinity or NaN, so these are written in quotes.
std::string Print(float value) {
    std::string text = engine::ToText(value);
    return std::isfinite(value) ? text : Quoted(text);
}
std::string Print(const String& text) { return Quoted(text); }
// The C++ type tells the two apart: a String is text, a std::string holds raw bytes. Base64 has no
// character to escape, so the quotes can be added by hand.
std::string Print(const std::string& bytes) { return '"' + engine::ToBase64(bytes) + '"'; }

// Parts a and b give "[ a, b ]". No parts give "[ ]", because the space before the closing sign is
// then left out.
std::string Enclose(char open, const std::vector<std::string>& parts, char close) {
    std::string text = open + (" " + engine::Join(parts, ", "));
    return text + (parts.empty() ? "" : " ") + close;
}

template <class T>
std::string Print(const std::vector<T>& values) {
    std::vector<std::string> parts;
    for (const T& value : values)
        parts.push_back(Print(value));
    return Enclose('[', parts, ']');
}
// Repeated texts are kept as std::string, which alone would match the overload for bytes and come
// out as Base64. Copying them to String picks the one for text.
std::string Print(const std::vector<std::string>& texts) {
    return Print(std::vector<String>(texts.begin(), texts.end()));
}
std::string Print(const MessageList& messages) {
    std::vector<std::string> parts;
    for (std::size_t i = 0; i < messages.size(); ++i)
        parts.push_back(messages[i].ToText());
    return Enclose('[', parts, ']');
}
// Names in a JSON object must be texts, so number keys are quoted too: 7 with true gives { "7":
// true }.
template <class K, class V>
std::string Print(const engine::Map<K, V>& map) {
    std::vector<std::string> parts;
    for (const auto& [key, value] : map)
        parts.push_back(Quoted(engine::ToText(key)) + ": " + Print(value));
    return Enclose('{', parts, '}');
}

// A nested message that is present counts as set even if all its own fields are at their default;
// it then shows as "{ }".
struct IsDefault {
    bool operator()(const MessageList& messages) const { return messages.size() == 0; }
    bool operator()(const AnyNested& message) const { return !message; }
    template <class T>
    bool operator()(const T& value) const {
        if constexpr (std::is_arithmetic_v<T>)
            return value == T();
        else
            return value.empty();
    }
};

// "mould_gerden" is shown as "mouldGerden".
std::string JsonName(std::string_view name) {
    std::string result;
    // The test of i keeps the first character from looking at the one before it. A run of
    // underscores acts as one: "a__b" gives "aB".
    for (std::size_t i = 0; i < name.size(); ++i)
        if (name[i] != '_')
            result += i && name[i - 1] == '_' ? engine::ToUpper(name.substr(i, 1))[0] : name[i];
    return result;
}

} // namespace

std::string Message::ToText() const {
    std::vector<std::string> parts;
    // Print is a set of overloads and can't be passed as one value; the generic lambda picks the
    // right one for each field's type.
    auto print = [](const auto& value) { return Print(value); };
    // Each field is visited up to twice, first to test for its default and then to print it.
    // Nested messages come back to ToText through Print.
    for (const FieldDescriptor& field : GetDescriptor().fields)
        if (!VisitField(field, IsDefault(), *this))
            parts.push_back(Quoted(JsonName(field.name)) + ": " + VisitField(field, print, *this));
    return Enclose('{', parts, '}');
}

} // namespace Protos
