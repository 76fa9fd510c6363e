/*
 * Finds a font for each letter: first among the theme's families, then among the Noto fonts, then
 * in the emoji font, with the theme's first font as the last resort. Emoji try their own font
 * before all others. The constructor lists the installed files and opens the theme's fonts; Noto
 * fonts are opened when a letter first needs them. Fonts stay open as long as the set, so the
 * families and the cache hold plain pointers. Looking up a letter changes these caches.
 */
#include "engine/text/FontSet.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/data/Yaml.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"

#include <unicode/uchar.h>
#include <unicode/uscript.h>

namespace engine {
namespace {

constexpr float EmojiScale = 0.92f; // as high as the line's letters

// What the Noto family calls the scripts that phones are used in.
struct ScriptName {
    UScriptCode script;
    const char* name;
};
constexpr ScriptName ScriptNames[] = {
    {USCRIPT_ARABIC, "Arabic"},       {USCRIPT_HEBREW, "Hebrew"},
    {USCRIPT_THAI, "Thai"},           {USCRIPT_DEVANAGARI, "Devanagari"},
    {USCRIPT_BENGALI, "Bengali"},     {USCRIPT_TAMIL, "Tamil"},
    {USCRIPT_TELUGU, "Telugu"},       {USCRIPT_GUJARATI, "Gujarati"},
    {USCRIPT_GURMUKHI, "Gurmukhi"},   {USCRIPT_KANNADA, "Kannada"},
    {USCRIPT_MALAYALAM, "Malayalam"}, {USCRIPT_ORIYA, "Oriya"},
    {USCRIPT_SINHALA, "Sinhala"},     {USCRIPT_LAO, "Lao"},
    {USCRIPT_KHMER, "Khmer"},         {USCRIPT_MYANMAR, "Myanmar"},
    {USCRIPT_GEORGIAN, "Georgian"},   {USCRIPT_ARMENIAN, "Armenian"},
    {USCRIPT_ETHIOPIC, "Ethiopic"},   {USCRIPT_TIBETAN, "Tibetan"},
    {USCRIPT_MONGOLIAN, "Mongolian"}, {USCRIPT_THAANA, "Thaana"},
    {USCRIPT_SYRIAC, "Syriac"},       {USCRIPT_JAVANESE, "Javanese"},
    {USCRIPT_CHEROKEE, "Cherokee"},   {USCRIPT_CANADIAN_ABORIGINAL, "CanadianAboriginal"},
};

// Also for signs that several scripts share, such as the Arabic comma.
std::string NotoName(char32_t character) {
    // The first match wins, so the order of the table decides for shared signs: the Arabic comma
    // also belongs to Syriac, but gives "Arabic". Scripts outside the table, such as Latin, give
    // an empty name.
    for (auto [script, name] : ScriptNames)
        if (uscript_hasScript(UChar32(character), script))
            return name;
    return "";
}

// Characters that only change others or shape the text around them; no font needs to have them.
bool IsInvisible(char32_t character) {
    return u_hasBinaryProperty(UChar32(character), UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
}

// Null counts as a font that has nothing, so callers needn't check for missing ones. A joiner
// between the parts of an emoji doesn't rule out a font that lacks it.
bool HasAll(const Font* font, std::u32string_view letter) {
    return font && std::ranges::all_of(letter, [font](char32_t character) {
               return font->Has(character) || IsInvisible(character);
           });
}

// A heart, U+2764, is text by default and becomes a picture with U+FE0F behind it. U+FE0E in
// second place forces text, whatever the character is. The letter must not be empty.
bool IsEmoji(std::u32string_view letter) {
    constexpr char32_t AsPicture = 0xFE0F, AsText = 0xFE0E;
    if (letter.size() > 1 && letter[1] == AsText)
        return false;
    return u_hasBinaryProperty(UChar32(letter[0]), UCHAR_EMOJI_PRESENTATION) ||
           letter.find(AsPicture) != letter.npos;
}

} // namespace

FontSet& FontSet::Current() {
    static auto& set = *new FontSet; // outlives its users
    return set;
}

FontSet::FontSet() {
    // Has to run before the first Open, which looks here. Files are known by their bare name, and
    // emplace keeps the first, so /usr/share wins over /usr/local/share.
    for (const char* folder : {"/usr/share/fonts", "/usr/local/share/fonts"})
        for (const std::string& name : Files::Walk(folder))
            files_.emplace(name.substr(name.rfind('/') + 1), std::string(folder) + "/" + name);

    auto text = Content::Read("theme/theme.yaml");
    auto theme = text ? Yaml::Parse(*text, "theme/theme.yaml") : Failure(text.error());
    if (!theme)
        throw Error(theme.error());
    const Yaml& fonts = (*theme)["fonts"];
    for (const Yaml& name : fonts["fallback"].Items()) {
        const Yaml& font = fonts[name.AsText()];
        int face = ToInt(font["face"].AsText());
        float scale = ToFloat(font["scale"].AsText(), 1);
        Family family{
            {Open(font["medium"].AsText(), face, scale), Open(font["bold"].AsText(), face, scale)}};
        // A family needs both weights; with one missing it is skipped and logged. The order of
        // `fallback` is the order of the search.
        if (family.weights[0] && family.weights[1])
            house_.push_back(family);
        else
            Log::Error("The font " + font["family"].AsText() + " is missing");
    }
    // First() takes the first family without a check.
    if (house_.empty())
        throw Error("none of the theme's fonts is installed");
    emoji_ = Open("NotoColorEmoji.ttf", 0, EmojiScale);
}

// A file in the content goes before an installed one of the same name. A file that is nowhere
// gives null silently, one that can't be opened is logged too.
const Font* FontSet::Open(const std::string& file, int face, float scale) {
    auto own = Content::Read("fonts/" + file);
    auto installed = files_.find(file);
    if (!own && installed == files_.end())
        return nullptr;
    auto font = own ? Font::Read(*own, face, scale) : Font::Open(installed->second, face, scale);
    if (!font) {
        Log::Error(font.error());
        return nullptr;
    }
    // The vector may move its unique_ptrs as it grows, but the fonts themselves stay in place.
    return fonts_.emplace_back(std::move(*font)).get();
}

// Failures are kept as well, as a family of nulls, so missing files are looked for only once. The
// empty script stands for "NotoSans-Regular.ttf".
const FontSet::Family& FontSet::OpenNoto(const std::string& script) {
    auto [found, isNew] = noto_.try_emplace(script);
    Family& family = found->second;
    if (isNew) {
        const Font* medium = Open("NotoSans" + script + "-Regular.ttf");
        const Font* bold = Open("NotoSans" + script + "-Bold.ttf");
        // Without a bold file, the medium one serves for both weights.
        family = {{medium, bold ? bold : medium}};
    }
    return family;
}

// If no font has all characters of a letter, the first one alone decides. Only single characters
// are remembered.
const Font& FontSet::For(std::u32string_view letter, bool bold) {
    if (letter.size() != 1) {
        const Font* font = Search(letter, bold);
        return font ? *font : For(letter.substr(0, 1), bold);
    }
    // Search doesn't touch `known_`, so the reference holds while it runs. The last resort is
    // stored too, which spares another search for a character that no font has.
    const Font*& known = known_[bold][letter[0]];
    if (!known)
        known = Search(letter, bold);
    if (!known)
        known = &First(bold);
    return *known;
}

// Emoji go first to the emoji font, so that a plain sign in a house font doesn't take their place.
// Only the first character chooses the script.
const Font* FontSet::Search(std::u32string_view letter, bool bold) {
    if (IsEmoji(letter) && HasAll(emoji_, letter))
        return emoji_;
    for (const Family& family : house_)
        if (HasAll(family.weights[bold], letter))
            return family.weights[bold];
    for (const std::string& name : {NotoName(letter[0]), std::string(), std::string("Symbols"),
                                    std::string("Symbols2"), std::string("Math")})
        if (const Font* font = OpenNoto(name).weights[bold]; HasAll(font, letter))
            return font;
    // For signs that aren't pictures by default, but that no other font has.
    return HasAll(emoji_, letter) ? emoji_ : nullptr;
}

} // namespace engine
