/*
 * Turns theme.yaml into the tables of a Theme and hands out the newest one. Load goes through the
 * sections with small readers that throw at a value of the wrong kind and name its place.
 * Theme::Current loads at its first call, and again once both the content's edition and the file's
 * id have changed.
 */
#include "engine/ui/Theme.h"

#include "engine/base/Numbers.h"
#include "engine/data/Yaml.h"
#include "engine/files/Content.h"
#include "engine/scene/Frame.h"

#include <cmath>
#include <deque>

namespace engine {

namespace {

[[noreturn]] void Fail(const Yaml& at, const std::string& message) {
    throw Error(at.Place() + ": " + message);
}

float NumberOf(const Yaml& value) {
    if (auto number = ParseNumber(value.AsText()); value.IsText() && number)
        return float(*number);
    Fail(value, "expected a number, not \"" + value.AsText() + "\"");
}

Colour ColourOf(const Yaml& value) {
    if (auto colour = Colour::Parse(value.AsText()))
        return *colour;
    Fail(value, "expected a colour, not \"" + value.AsText() + "\"");
}

const Yaml& Item(const Yaml& list, std::size_t index) {
    if (index < list.Items().size())
        return list.Items()[index];
    Fail(list, "expected a longer list");
}

// "half" is half of the height, or of the width where it stands for a door's round top.
Radius RadiusOf(const Yaml& value) {
    // A list such as [half, 24] gives Door to the upper corners and 24 to the lower ones; its
    // first item isn't read. Radius::For turns the marks Door and Round into pixels once the size
    // is known.
    if (value.IsList())
        return {Radius::Door, NumberOf(Item(value, 1))};
    return value.AsText() == "half" ? Radius::Round : NumberOf(value);
}

Shadows ShadowsOf(const Yaml& value) {
    std::vector<Shadow> shadows;
    for (const Yaml& one : value.Items())
        shadows.push_back({NumberOf(Item(one, 0)), NumberOf(Item(one, 1)), ColourOf(Item(one, 2))});
    return Shadows(std::move(shadows));
}

void AddLengths(ThemeTable<float>& lengths, const Yaml& section) {
    for (const auto& [name, value] : section.Members()) {
        if (!value.IsList())
            lengths.Add(name, NumberOf(value));
        // A list head: [90, 70] is kept as "head.0" = 90 and "head.1" = 70; "head" alone isn't
        // there.
        for (std::size_t i = 0; i < value.Items().size(); ++i)
            lengths.Add(name + "." + ToText(i), NumberOf(value.Items()[i]));
    }
}

} // namespace

// The curve gives both time and part done for a parameter; the parameter is found by halving.
float Bezier::At(float t) const {
    // One coordinate of a cubic curve from 0 to 1 with the inner points a and b. For a = 0, b = 1,
    // s = 0.5 it is 0.375 + 0.125 = 0.5.
    auto curve = [](float a, float b, float s) {
        return 3 * a * s * (1 - s) * (1 - s) + 3 * b * s * s * (1 - s) + s * s * s;
    };
    float low = 0, high = 1;
    // Sixteen halvings narrow the parameter to 1/65536. They need x to rise with it, which holds
    // while x1 and x2 are from 0 to 1; y1 and y2 may lie outside.
    for (int i = 0; i < 16; ++i) {
        float middle = (low + high) / 2;
        (curve(x1, x2, middle) < t ? low : high) = middle;
    }
    return t <= 0 ? 0 : t >= 1 ? 1 : curve(y1, y2, (low + high) / 2);
}

static Theme Load() {
    auto text = Content::Read("theme/theme.yaml");
    if (!text)
        throw Error(text.error());
    auto read = Yaml::Parse(*text, "theme/theme.yaml");
    if (!read)
        throw Error(read.error());
    const Yaml& yaml = *read;

    Theme theme;
    for (const auto& [name, value] : yaml["colours"].Members()) {
        theme.colours.Add(name, ColourOf(value));
        theme.fills.Add(name, ColourOf(value));
    }
    for (const auto& [name, value] : yaml["gradients"].Members()) {
        // The colours must be in by now: Add overwrites, so a gradient of the same name would take
        // the place of the plain fill.
        bool isColour = theme.colours.Find(name);
        theme.fills.Add(isColour ? name + " gradient" : name,
                        {ColourOf(Item(value, 0)), ColourOf(Item(value, 1))});
    }
    for (const auto& [name, value] : yaml["type"].Members())
        theme.type.Add(name, {NumberOf(value["size"]), NumberOf(value["line"]),
                              value["weight"].AsText() == "bold"});
    AddLengths(theme.lengths, yaml["spacing"]);
    AddLengths(theme.lengths, yaml["sizes"]);
    for (const auto& [name, value] : yaml["radii"].Members())
        theme.radii.Add(name, RadiusOf(value));
    for (const auto& [name, value] : yaml["shadows"].Members())
        theme.shadows.Add(name, ShadowsOf(value));
    // Milliseconds in the file: 250 becomes 0.25.
    for (const auto& [name, value] : yaml["motion"].Members())
        theme.times.Add(name, NumberOf(value) / 1000);
    for (const auto& [name, value] : yaml["easings"].Members())
        theme.easings.Add(name, {NumberOf(Item(value, 0)), NumberOf(Item(value, 1)),
                                 NumberOf(Item(value, 2)), NumberOf(Item(value, 3))});
    return theme;
}

static std::string FileId() {
    auto file = Content::Find("theme/theme.yaml");
    return file ? file->Id() : "";
}

// An update may bring another one, with colours that its templates name. Those before stay for whoever holds
// a part of them.
const Theme& Theme::Current() {
    // A deque, because push_back leaves its elements where they are; in a vector, references given
    // out earlier would dangle. If the first Load throws, the next call tries again.
    static std::deque<Theme> themes = {Load()};
    static std::string id = FileId();
    static int edition = Content::Edition();
    if (int now = Content::Edition(); now != edition) {
        edition = now;
        // The id is kept before loading, so that a file that fails is tried once and not at each
        // later edition.
        if (std::string file = FileId(); file != id) {
            id = file;
            Guarded("The theme stays as it is: ", [] { themes.push_back(Load()); });
        }
    }
    return themes.back();
}

Fill Theme::MoodOf(long long id) const {
    static constexpr std::string_view Moods[] = {"mood_peach", "mood_sky",   "mood_mint",
                                                 "mood_lemon", "mood_lilac", "mood_rose"};
    // In C++ -1 % 6 is -1, hence the added 6: -1 gives 5, mood_rose, and 8 gives 2, mood_mint.
    return fills[Moods[(id % 6 + 6) % 6]];
}

} // namespace engine
