/*
 * Takes a text with tags apart in one pass from front to back. At each '<' the Reader tries to
 * take a tag or an emoji; what it cannot take stays in the text as letters, so wrong tags show
 * instead of failing. Every character points to the span that was current when it was read.
 * Opening a tag remembers the look before it, and closing puts back only that tag's part of it, so
 * tags may overlap.
 */
#include "engine/text/RichText.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

#include <array>

namespace engine {
namespace {

// The order matters: Open takes the kinds from Size on as needing a value and those before as
// refusing one. KindCount gives before_ one stack a kind.
enum TagKind { Bold, Slanted, Underlined, Size, Tint, Link, KindCount };

constexpr std::pair<std::string_view, TagKind> Kinds[] = {
    {"b", Bold},     {"i", Slanted}, {"u", Underlined}, {"size", Size},
    {"color", Tint}, {"a", Link},    {"link", Link},
};

constexpr std::pair<std::string_view, std::uint32_t> ColourNames[] = {
    {"white", 0xFFFFFF},  {"black", 0x000000},   {"red", 0xFF0000},    {"green", 0x008000},
    {"blue", 0x0000FF},   {"yellow", 0xFFEB04},  {"orange", 0xFFA500}, {"purple", 0x800080},
    {"cyan", 0x00FFFF},   {"magenta", 0xFF00FF}, {"grey", 0x808080},   {"gray", 0x808080},
    {"silver", 0xC0C0C0}, {"lime", 0x00FF00},    {"brown", 0xA52A2A},  {"navy", 0x000080},
    {"teal", 0x008080},   {"olive", 0x808000},   {"maroon", 0x800000}, {"lightblue", 0xADD8E6},
};

// Texts come from other people: one name must not fill everybody's screen.
constexpr float LargestSize = 1000, LargestScale = 10;
// spanOf holds 16 bits. Only opening tags are refused beyond this number while closing ones may
// still add spans, so it stays well under 65536.
constexpr std::size_t MostSpans = 10000;

std::optional<Colour> ColourOf(std::string_view value) {
    if (value.starts_with('#'))
        return Colour::Parse(value);
    // For orange, 0xFFA500 gives 255, 165 and 0.
    for (auto [name, code] : ColourNames)
        if (name == value)
            return Colour::FromBytes(code >> 16, code >> 8 & 255, code & 255);
    return {};
}

// "32" is a size in units; "2.4em" and "80%" are parts of the size around the tag.
bool ReadSize(std::string_view value, TextSpan& span) {
    auto number = [&value](std::size_t unit) {
        return float(ParseNumber(value.substr(0, value.size() - unit)).value_or(0));
    };
    // Parts multiply with the scale around them: 80% inside 2.4em gives 1.92, and a third 2.4em
    // inside two others would reach 13.8 and is refused. Where span.size is 0, the style's, only
    // the scale is limited.
    if (value.ends_with("em") || value.ends_with('%')) {
        float part = value.back() == '%' ? number(1) / 100 : number(2);
        span.scale *= part;
        return part > 0 && span.scale <= LargestScale && span.size * span.scale <= LargestSize;
    }
    // A size in units drops the scale around it. What does not parse counts as 0 and is refused.
    span.size = number(0);
    span.scale = 1;
    return span.size > 0 && span.size <= LargestSize;
}

struct Tag {
    std::string name, value;
    bool closes = false;
    std::size_t length = 0; // with its brackets
};

// The text has to begin with '<', which is cut off unseen. Only the first 1000 bytes are searched
// for the '>', so that many lone '<' do not each cost a walk through the whole rest.
std::optional<Tag> ReadTag(std::string_view text) {
    constexpr std::size_t Longest = 1000;
    std::size_t end = text.substr(0, Longest).find('>');
    if (end == text.npos)
        return {};
    std::string_view inside = text.substr(1, end - 1);
    Tag tag;
    tag.length = end + 1;
    tag.closes = inside.starts_with('/');
    if (tag.closes)
        inside.remove_prefix(1);
    std::size_t equals = inside.find('=');
    tag.name = ToLower(Trim(inside.substr(0, equals)));
    if (tag.name == "a href")
        tag.name = "a";
    if (equals != inside.npos) {
        std::string_view value = Trim(inside.substr(equals + 1));
        if (value.size() >= 2 && (value[0] == '"' || value[0] == '\'') && value.back() == value[0])
            value = value.substr(1, value.size() - 2);
        tag.value = value;
    }
    return tag;
}

class Reader {
public:
    // Span 0 is the style unchanged; it has to exist before the first character or tag, as span_
    // begins there.
    Reader(RichText& result, std::string_view text)
        : result_(result), text_(text), lastLiteralEnd_(text.rfind("</noparse>")) {
        result.spans.emplace_back();
    }

    void Read(RichText::Tags tags) {
        const bool all = tags == RichText::Tags::Read;
        while (position_ < text_.size()) {
            if (text_[position_] == '<' && (all ? TakeTag() : TakeEmoji()))
                continue;
            std::size_t start = position_;
            char32_t character = NextCharacter(text_, position_);
            // A 0xFFFC typed in the text would be taken for a sprite that is not in the list, so
            // it becomes 0xFFFD.
            Add(character == RichText::SpriteCharacter ? 0xFFFD : character, start);
        }
    }

private:
    void Add(char32_t character, std::size_t start) {
        result_.characters += character;
        result_.places.push_back({std::uint32_t(start), std::uint32_t(position_)});
        result_.spanOf.push_back(span_);
    }

    bool TakeTag() {
        auto tag = ReadTag(text_.substr(position_));
        if (!tag)
            return false;
        if (literal_) {
            if (!tag->closes || tag->name != "noparse")
                return false;
            literal_ = false;
        } else if (tag->name == "sprite" && !tag->closes) {
            return TakeSprite(*tag);
        } else if (tag->name == "noparse" && !tag->closes && tag->value.empty()) {
            // Without an end further on the tag stays letters, else the rest of the text would
            // lose its tags. npos is the largest number, so it needs its own test.
            if (lastLiteralEnd_ == text_.npos || lastLiteralEnd_ < position_)
                return false;
            literal_ = true;
        } else if (!(tag->closes ? Close(*tag) : Open(*tag))) {
            return false;
        }
        position_ += tag->length;
        return true;
    }

    // Emoji are read even where other tags show as letters: there is no other way to write them.
    bool TakeEmoji() {
        auto tag = ReadTag(text_.substr(position_));
        return tag && tag->name == "sprite" && ParseInteger(tag->value) && TakeSprite(*tag);
    }

    bool TakeSprite(const Tag& tag) {
        const TextSprites* sprites = TextSprites::Current();
        auto sprite = sprites ? sprites->Find(tag.value) : std::nullopt;
        if (!sprite)
            return false;
        // Taken before position_ moves, so that the place covers the whole tag. The nth
        // SpriteCharacter belongs to the nth of the sprites, so both are added together.
        std::size_t start = position_;
        position_ += tag.length;
        Add(RichText::SpriteCharacter, start);
        result_.sprites.push_back(*sprite);
        return true;
    }

    static std::optional<TagKind> KindOf(const std::string& name) {
        for (auto [known, kind] : Kinds)
            if (known == name)
                return kind;
        return {};
    }

    bool Open(const Tag& tag) {
        auto kind = KindOf(tag.name);
        // Refuses a size without a value as well as a b with one.
        if (!kind || (*kind >= Size) == tag.value.empty() || result_.spans.size() > MostSpans)
            return false;
        // A copy: earlier characters still use the old span, and a refused tag must leave no
        // trace.
        TextSpan span = result_.spans[span_];
        switch (*kind) {
        case Bold: span.bold = true; break;
        case Slanted: span.slanted = true; break;
        case Underlined: span.underlined = true; break;
        case Size:
            if (!ReadSize(tag.value, span))
                return false;
            break;
        case Tint:
            span.colour = ColourOf(tag.value);
            if (!span.colour)
                return false;
            break;
        default:
            span.link = int(result_.links.size());
            span.bold = true; // shows that it answers taps
            result_.links.push_back(tag.value);
        }
        before_[*kind].push_back(result_.spans[span_]);
        Use(span);
        return true;
    }

    // Ends the last open tag of its kind, whatever was opened since.
    bool Close(const Tag& tag) {
        auto kind = KindOf(tag.name);
        if (!kind || before_[*kind].empty() || !tag.value.empty())
            return false;
        // With b, i, /b, /i in this order the spans are plain, bold, bold and slanted, slanted,
        // and plain again as a fifth entry.
        TextSpan span = result_.spans[span_];
        const TextSpan& before = before_[*kind].back();
        switch (*kind) {
        case Bold: span.bold = before.bold; break;
        case Slanted: span.slanted = before.slanted; break;
        case Underlined: span.underlined = before.underlined; break;
        case Size:
            span.size = before.size;
            span.scale = before.scale;
            break;
        case Tint: span.colour = before.colour; break;
        default: span.link = before.link; span.bold = before.bold;
        }
        before_[*kind].pop_back();
        Use(span);
        return true;
    }

    // A tag that changes nothing adds no span. Adding may move the spans in memory, so callers
    // pass a copy, not a reference into them.
    void Use(const TextSpan& span) {
        if (span == result_.spans[span_])
            return;
        result_.spans.push_back(span);
        span_ = std::uint16_t(result_.spans.size() - 1);
    }

    RichText& result_;
    std::string_view text_;
    std::size_t position_ = 0, lastLiteralEnd_;
    std::uint16_t span_ = 0;
    bool literal_ = false;
    std::array<std::vector<TextSpan>, KindCount> before_; // what each open tag changed
};

} // namespace

RichText::RichText(std::string_view text, Tags tags) : length(text.size()) {
    characters.reserve(text.size());
    places.reserve(text.size());
    spanOf.reserve(text.size());
    Reader(*this, text).Read(tags);
}

} // namespace engine
