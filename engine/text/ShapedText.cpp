/*
 * Turns the characters of a RichText into glyphs and clusters in the order of reading. The Shaper
 * first finds the direction of each character, then walks through the text once: control
 * characters and sprites become clusters without glyphs, the rest goes to HarfBuzz in runs.
 * ShapedText::Of stands before this and keeps finished texts, so a text is shaped again only once
 * it has been forgotten. The known texts and the HarfBuzz buffer are shared without a lock, so
 * calls have to come from one thread.
 */
#include "engine/text/ShapedText.h"

#include "engine/text/FontSet.h"
#include "engine/text/TextBreaks.h"

#include <fribidi/fribidi.h>
#include <harfbuzz/hb.h>

#include <unordered_map>

namespace engine {
namespace {

// Hebrew, the first script from right to left, begins here. Texts wholly below it skip FriBidi and
// keep level 0.
constexpr char32_t FirstRightToLeft = 0x590;

class Shaper {
public:
    Shaper(ShapedText& result, bool bold)
        : result_(result), text_(result.text.characters), bold_(bold), breaks_(text_),
          levels_(text_.size()), baseLevels_(text_.size()) {}

    void Shape() {
        result_.clusters.reserve(text_.size());
        result_.glyphs.reserve(text_.size());
        FindLevels();
        for (std::size_t start = 0; start < text_.size();)
            start = text_[start] < ' ' || text_[start] == RichText::SpriteCharacter
                        ? TakeSpecial(start)
                        : TakeRun(start);
        result_.letterStarts.resize(text_.size() + 1);
        for (std::size_t i = 0; i <= text_.size(); ++i)
            result_.letterStarts[i] = breaks_.IsLetterStart(i);
    }

private:
    void FindLevels() {
        if (std::ranges::none_of(text_, [](char32_t c) { return c >= FirstRightToLeft; }))
            return;
        for (std::size_t start = 0; start < text_.size();) {
            // A paragraph includes its line break: ab, a break and cd give 0 to 3 and then 3 to 5,
            // where find gives npos and the last character counts instead.
            std::size_t end = std::min(text_.find(U'\n', start), text_.size() - 1) + 1;
            int length = int(end - start);
            static_assert(sizeof(FriBidiChar) == sizeof(char32_t));
            auto* characters = reinterpret_cast<const FriBidiChar*>(&text_[start]);
            std::vector<FriBidiCharType> types(length);
            std::vector<FriBidiBracketType> brackets(length);
            std::vector<FriBidiLevel> levels(length);
            fribidi_get_bidi_types(characters, length, types.data());
            fribidi_get_bracket_types(characters, length, types.data(), brackets.data());
            // Neutral: FriBidi picks the direction from the first strong letter and writes it back
            // here.
            FriBidiParType base = FRIBIDI_PAR_ON;
            // Gives the highest level plus one, or 0 on failure; the paragraph then stays at level
            // 0, from left to right.
            if (fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &base,
                                                    levels.data()) > 0) {
                std::ranges::copy(levels, levels_.begin() + start);
                std::fill_n(baseLevels_.begin() + start, length, FRIBIDI_IS_RTL(base) ? 1 : 0);
            }
            start = end;
        }
    }

    // Has to be called before the cluster's glyphs are added, as it notes where they begin. Use
    // the reference only until the next call.
    TextCluster& AddCluster(std::size_t character, std::size_t characters) {
        TextCluster& cluster = result_.clusters.emplace_back();
        cluster.character = std::uint32_t(character);
        cluster.characters = std::uint32_t(characters);
        cluster.glyph = std::uint32_t(result_.glyphs.size());
        cluster.span = result_.text.spanOf[character];
        cluster.level = levels_[character];
        cluster.baseLevel = baseLevels_[character];
        cluster.lineMayEnd = breaks_.MayStartLine(character + characters);
        return cluster;
    }

    // Control characters have no glyphs: line breaks, tabs, and what stands for a sprite.
    std::size_t TakeSpecial(std::size_t index) {
        // One font size. Other control characters, such as a carriage return, still get a cluster
        // without width, so that no character is left out.
        constexpr float TabWidth = 1;
        char32_t character = text_[index];
        TextCluster& cluster = AddCluster(index, 1);
        if (character == RichText::SpriteCharacter) {
            cluster.kind = TextCluster::Kind::Sprite;
            cluster.glyph = sprites_;
            cluster.advance = result_.text.sprites[sprites_++].width;
        } else if (character == '\n') {
            cluster.kind = TextCluster::Kind::NewLine;
        } else if (character == '\t') {
            cluster.kind = TextCluster::Kind::Space;
            cluster.advance = TabWidth;
        }
        return index + 1;
    }

    std::size_t LetterEnd(std::size_t index) const {
        do
            ++index;
        while (index < text_.size() && !breaks_.IsLetterStart(index));
        return index;
    }

    const Font& FontOf(std::size_t start, std::size_t end) const {
        bool bold = bold_ || result_.text.spans[result_.text.spanOf[start]].bold;
        return FontSet::Current().For(std::u32string_view(text_).substr(start, end - start), bold);
    }

    // As many characters as share a font, a script, a direction and a look.
    std::size_t TakeRun(std::size_t start) {
        auto* functions = hb_unicode_funcs_get_default();
        hb_script_t script = HB_SCRIPT_COMMON;
        std::size_t end = start;
        const Font* font = nullptr;
        // Looked at only where a letter starts: a tag between a base and its accent counts from
        // the next letter on.
        while (end < text_.size() && text_[end] >= ' ' && text_[end] != RichText::SpriteCharacter &&
               result_.text.spanOf[end] == result_.text.spanOf[start] &&
               levels_[end] == levels_[start]) {
            std::size_t next = LetterEnd(end);
            const Font& own = FontOf(end, next);
            hb_script_t ownScript = hb_unicode_script(functions, text_[end]);
            bool isCommon = ownScript == HB_SCRIPT_COMMON || ownScript == HB_SCRIPT_INHERITED;
            // Spaces, digits and punctuation belong to no one script and join any run; leading
            // ones take the first script that follows. In one font, "(да) ok" gives the runs "(да)
            // " and "ok".
            if (font &&
                (font != &own || (!isCommon && script != HB_SCRIPT_COMMON && script != ownScript)))
                break;
            font = &own;
            if (!isCommon)
                script = ownScript;
            end = next;
        }
        // The font is set: Shape sends only starts that pass the loop's test, and the first letter
        // is taken in any case.
        ShapeRun(start, end, *font, script);
        return end;
    }

    void ShapeRun(std::size_t start, std::size_t end, const Font& font, hb_script_t script) {
        struct Deleter {
            void operator()(hb_buffer_t* buffer) const { hb_buffer_destroy(buffer); }
        };
        static const std::unique_ptr<hb_buffer_t, Deleter> shared(hb_buffer_create());
        static const hb_language_t language = hb_language_from_string("en", -1);
        hb_buffer_t* buffer = shared.get();
        bool rightToLeft = levels_[start] & 1;
        hb_buffer_reset(buffer);
        // HarfBuzz gets the whole text and the range in it, so it sees the neighbours of a run
        // when joining letters, and the glyphs' cluster numbers are indexes into the whole text.
        hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t*>(text_.data()),
                            int(text_.size()), unsigned(start), int(end - start));
        hb_buffer_set_direction(buffer, rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        hb_buffer_set_script(buffer, script);
        hb_buffer_set_language(buffer, language);
        hb_shape(font.Shaper(), buffer, nullptr, 0);

        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        // Glyphs come from left to right; clusters go from the first character to the last.
        std::size_t firstCluster = result_.clusters.size();
        // Glyphs with the same cluster number make one cluster, such as a letter and its accent.
        // The count of 1 is set right further down.
        for (unsigned i = 0; i < count;) {
            unsigned character = infos[i].cluster;
            TextCluster& cluster = AddCluster(character, 1);
            float pen = 0;
            for (; i < count && infos[i].cluster == character; ++i) {
                result_.glyphs.push_back({&font, infos[i].codepoint,
                                          pen + places[i].x_offset * font.ToSize(),
                                          places[i].y_offset * font.ToSize()});
                pen += places[i].x_advance * font.ToSize();
            }
            cluster.glyphs = std::uint32_t(result_.glyphs.size()) - cluster.glyph;
            cluster.advance = pen;
            if (IsSpace(text_[character]))
                cluster.kind = TextCluster::Kind::Space;
        }
        // Only the clusters turn; the glyphs stay in place, as each cluster knows its first one by
        // number.
        if (rightToLeft)
            std::reverse(result_.clusters.begin() + firstCluster, result_.clusters.end());
        for (std::size_t i = firstCluster; i < result_.clusters.size(); ++i) {
            TextCluster& cluster = result_.clusters[i];
            // A cluster reaches up to the next one, which needs the order of reading. If the ffi
            // of "office" is one glyph, its cluster starts at 1 and the next at 4, so it has 3
            // characters.
            std::size_t next =
                i + 1 < result_.clusters.size() ? result_.clusters[i + 1].character : end;
            cluster.characters = std::uint32_t(next - cluster.character);
            cluster.lineMayEnd = breaks_.MayStartLine(next);
        }
    }

    // Spaces at which lines end; they may stand outside the box.
    static bool IsSpace(char32_t character) {
        // The figure space 0x2007 is left out, as no line may end at it; nor is the no-break space
        // 0xA0 here.
        return character == ' ' || character == 0x3000 || character == 0x200B ||
               (character >= 0x2000 && character <= 0x200A && character != 0x2007);
    }

    ShapedText& result_;
    // Has to stay before breaks_ and the levels, which are built from it.
    const std::u32string& text_;
    bool bold_;
    TextBreaks breaks_;
    std::vector<std::uint8_t> levels_, baseLevels_;
    std::uint32_t sprites_ = 0;
};

// Two halves: when the young one is full it becomes the old one, and what nobody asked for
// meanwhile is forgotten.
class KnownTexts {
public:
    using Entry = std::shared_ptr<const ShapedText>;

    static KnownTexts& Current() {
        static auto& texts = *new KnownTexts; // for good: asked for even while the program ends
        return texts;
    }

    Entry Find(const std::string& key) {
        if (auto found = young_.find(key); found != young_.end())
            return found->second;
        auto found = old_.find(key);
        if (found == old_.end())
            return nullptr;
        // A copy, as Add may throw away the old half and what `found` points to.
        Entry entry = found->second;
        Add(key, entry);
        return entry;
    }

    void Add(const std::string& key, const Entry& entry) {
        constexpr std::size_t MostCharacters = 100000;
        // Tested before adding, so the young half may go over by one text. Whoever still holds a
        // dropped entry keeps it alive.
        if (characters_ > MostCharacters) {
            old_ = std::move(young_);
            young_.clear();
            characters_ = 0;
        }
        characters_ += key.size();
        young_.emplace(key, entry);
    }

    void Clear() {
        young_.clear();
        old_.clear();
        characters_ = 0;
    }

private:
    std::unordered_map<std::string, Entry> young_, old_;
    std::size_t characters_ = 0;
};

} // namespace

ShapedText::ShapedText(std::string_view text, bool bold, RichText::Tags tags) : text(text, tags) {
    Shaper(*this, bold).Shape();
}

std::shared_ptr<const ShapedText> ShapedText::Of(std::string_view text, bool bold,
                                                 RichText::Tags tags) {
    // One digit from 0 to 3 before the text: tags read and bold give 3, tags shown and not bold 0.
    // Without it the same text could come back in the wrong look.
    std::string key(1, char('0' + 2 * (tags == RichText::Tags::Read) + bold));
    key += text;
    KnownTexts& known = KnownTexts::Current();
    auto shaped = known.Find(key);
    if (!shaped) {
        shaped = std::make_shared<ShapedText>(text, bold, tags);
        known.Add(key, shaped);
    }
    return shaped;
}

// The key knows nothing of fonts and sprites, so after these change this has to be called, or
// texts come back with the old ones.
void ShapedText::Forget() { KnownTexts::Current().Clear(); }

} // namespace engine
