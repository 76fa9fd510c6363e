// Reading and writing of JSON texts.
#include "engine/base/Numbers.h"
#include "engine/data/Json.h"

#include <boost/json/basic_parser_impl.hpp>
#include <boost/json/value_stack.hpp>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <ostream>

namespace engine {

namespace json = boost::json;

namespace {

constexpr std::size_t maxSize = 256u << 20;
// Writer::Value calls itself once per level, so this also bounds the stack that writing a parsed
// value takes.
constexpr std::size_t maxDepth = 256;

// Builds the value as Boost's own parser does, but reads fractions exactly.
struct Handler {
    static constexpr std::size_t max_object_size = json::object::max_size();
    static constexpr std::size_t max_array_size = json::array::max_size();
    static constexpr std::size_t max_key_size = json::string::max_size();
    static constexpr std::size_t max_string_size = json::string::max_size();
    using Code = json::error_code;
    using View = json::string_view;

    // Finished values wait here until their container closes: for [1,2] two numbers are pushed,
    // then on_array_end with 2 puts one array in their place.
    json::value_stack stack;

    bool on_document_begin(Code&) { return true; }
    bool on_document_end(Code&) { return true; }
    bool on_object_begin(Code&) { return true; }
    bool on_object_end(std::size_t n, Code&) { return stack.push_object(n), true; }
    bool on_array_begin(Code&) { return true; }
    bool on_array_end(std::size_t n, Code&) { return stack.push_array(n), true; }
    // Pieces of a key gather on the stack until on_key adds the last one and closes it; strings go
    // the same way.
    bool on_key_part(View text, std::size_t, Code&) { return stack.push_chars(text), true; }
    bool on_key(View text, std::size_t, Code&) { return stack.push_key(text), true; }
    bool on_string_part(View text, std::size_t, Code&) { return stack.push_chars(text), true; }
    bool on_string(View text, std::size_t, Code&) { return stack.push_string(text), true; }
    // ParseOnce gives the whole text in one call, so on_double sees each number in full and parts
    // can be ignored.
    bool on_number_part(View, Code&) { return true; }
    bool on_int64(std::int64_t value, View, Code&) { return stack.push_int64(value), true; }
    bool on_uint64(std::uint64_t value, View, Code&) { return stack.push_uint64(value), true; }
    bool on_double(double value, View text, Code&) {
        // Boost's quick result can miss the nearest double by a last digit, so the text is read
        // again. If from_chars finds it out of range, it leaves Boost's value as it is.
        std::from_chars(text.data(), text.data() + text.size(), value);
        return stack.push_double(value), true;
    }
    bool on_bool(bool value, Code&) { return stack.push_bool(value), true; }
    bool on_null(Code&) { return stack.push_null(), true; }
    bool on_comment_part(View, Code&) { return true; }
    bool on_comment(View, Code&) { return true; }
};

std::string PlaceOf(std::string_view text, std::size_t position) {
    auto before = text.substr(0, position);
    auto line = std::ranges::count(before, '\n') + 1;
    // On the first line rfind gives npos, and npos + 1 wraps to 0. With a line break at 1 and
    // position 4, the column is 4 - 2 + 1 = 3, counted in bytes.
    auto column = before.size() - (before.rfind('\n') + 1) + 1;
    return Format("line {0}, column {1}", line, column);
}

// The unit that the escape at this place stands for, if it is a \u escape.
int EscapedUnit(std::string_view text, std::size_t position) {
    int unit = -1;
    // The length is checked first, so a position beyond the end gives -1 too.
    if (position + 6 <= text.size() && text[position] == '\\' && text[position + 1] == 'u') {
        const char* digits = text.data() + position + 2;
        if (std::from_chars(digits, digits + 4, unit, 16).ptr != digits + 4)
            return -1;
    }
    return unit;
}

// Peers cut names to a length in UTF-16 units, which leaves halves of emoji. One such name must not
// cost a whole reply, so halves become U+FFFD.
std::string WithoutHalves(std::string_view text) {
    std::string result(text);
    for (std::size_t i = 0; i < result.size(); ++i) {
        if (result[i] != '\\')
            continue;
        int unit = EscapedUnit(result, i);
        if (unit >= 0xD800 && unit < 0xDC00) {
            int next = EscapedUnit(result, i + 6);
            if (next >= 0xDC00 && next < 0xE000) {
                // A whole pair stays: 11 and the loop's own step pass both escapes of 6
                // characters.
                i += 11;
                continue;
            }
        }
        if (unit >= 0xD800 && unit < 0xE000)
            result.replace(i + 2, 4, "fffd");
        ++i;
    }
    return result;
}

void WriteEscape(std::string& out, unsigned char c) {
    static constexpr char digits[] = "0123456789abcdef";
    switch (c) {
    case '\n': out += "\\n"; break;
    case '\r': out += "\\r"; break;
    case '\t': out += "\\t"; break;
    case '"':
    case '\\': (out += '\\') += char(c); break;
    default: ((out += "\\u00") += digits[c >> 4]) += digits[c & 15];
    }
}

void WriteString(std::string& out, std::string_view text) {
    out += '"';
    for (std::size_t i = 0; i < text.size();) {
        unsigned char c = text[i];
        if (c >= 0x80) {
            // NextCharacter has to move i on, as nothing else does on this path.
            AppendCharacter(out, NextCharacter(text, i)); // damaged bytes would spoil the document
            continue;
        }
        ++i;
        if (c < 0x20 || c == '"' || c == '\\')
            WriteEscape(out, c);
        else
            out += char(c);
    }
    out += '"';
}

class Writer {
public:
    Writer(std::string& out, Json::Style style) : out_(out), style_(style) {}

    void Value(const Json& value) {
        switch (value.GetKind()) {
        case Json::Kind::Null: out_ += "null"; break;
        case Json::Kind::Bool: out_ += value.AsBool() ? "true" : "false"; break;
        case Json::Kind::Integer: out_ += value.AsText(); break;
        case Json::Kind::Number: // JSON has no infinity, and a peer that meets null drops it all
            // The test needs AsDouble, which unpacks a float first; the stored form is a NaN and
            // would turn each float into 0.
            out_ += std::isfinite(value.AsDouble()) ? value.AsText() : "0";
            break;
        case Json::Kind::Text:
            WriteString(out_, reinterpret_cast<const json::value&>(value).get_string());
            break;
        case Json::Kind::Array:
            Each('[', value.Items(), ']', [&](const Json& item) { Value(item); });
            break;
        case Json::Kind::Object:
            Each('{', value.Members(), '}', [&](const Json::Member& member) {
                WriteString(out_, member.key);
                out_ += style_ == Json::Style::Pretty ? ": " : ":";
                Value(member.value);
            });
            break;
        }
    }

private:
    // An empty range starts no line, so Pretty writes a bare [] or {} too. depth_ goes down before
    // the last line break, which aligns the closing bracket with the line that opened it.
    void Each(char open, const auto& range, char close, const auto& write) {
        out_ += open;
        ++depth_;
        bool first = true;
        for (const auto& item : range) {
            if (!first)
                out_ += ',';
            first = false;
            NewLine();
            write(item);
        }
        --depth_;
        if (!first)
            NewLine();
        out_ += close;
    }
    void NewLine() {
        if (style_ == Json::Style::Pretty)
            (out_ += '\n').append(depth_ * 4, ' ');
    }

    std::string& out_;
    Json::Style style_;
    std::size_t depth_ = 0;
};

Result<Json> ParseOnce(std::string_view text) {
    json::error_code error;
    json::basic_parser<Handler> parser({.max_depth = maxDepth, .allow_invalid_utf8 = true});
    parser.handler().stack.reset();
    // false says that no more text follows, so a value cut short is an error and not a pause. end
    // is where the parser stopped.
    std::size_t end = parser.write_some(false, text.data(), text.size(), error);
    // Blanks after the value are passed over, and npos becomes the size. Anything else, like the x
    // in {} x, is extra data.
    if (!error)
        end = std::min(text.find_first_not_of(" \t\r\n", end), text.size());
    if (!error && end < text.size())
        error = json::error::extra_data;
    if (error)
        return Failure("no valid JSON at " + PlaceOf(text, end) + ": " + error.message());
    Json result;
    // release needs one complete value on the stack, so it comes after the error check.
    reinterpret_cast<json::value&>(result) = parser.handler().stack.release();
    return result;
}

} // namespace

Result<Json> Json::Parse(std::string_view text) {
    if (text.size() > maxSize)
        return Failure(Format("a JSON text of {0} bytes is too long", text.size()));
    // Places in error messages count from after this byte order mark.
    if (text.starts_with("\xEF\xBB\xBF"))
        text.remove_prefix(3);
    // The text is copied and mended only when it fails as it is. If mending changes nothing, the
    // first error is returned without a second run.
    auto result = ParseOnce(text);
    if (!result)
        if (std::string mended = WithoutHalves(text); mended != text)
            return ParseOnce(mended);
    return result;
}

std::string Json::Write(Style style) const {
    std::string text;
    Writer(text, style).Value(*this);
    return text;
}

std::ostream& operator<<(std::ostream& out, const Json& json) { return out << json.Write(); }

} // namespace engine
