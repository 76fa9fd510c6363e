// Laying out the 200 labels of a full screen: chat lines, names, prices, in two languages.
#include "engine/base/Numbers.h"
#include "engine/text/FontSet.h"
#include "engine/text/ShapedText.h"
#include "engine/text/TextLayout.h"

#include <benchmark/benchmark.h>
#include <harfbuzz/hb.h>

using namespace engine;

namespace {

std::vector<std::string> MakeTexts() {
    constexpr const char* Patterns[] = {
        "Mia_{0}",
        "{0} coins",
        "<color=#ff5a00>Leo{0}:</color> who wants to dance with us tonight in the big hall?",
        "今天还剩{0}次机会，快来参加房间里的活动吧！",
        "Room {0} 欢迎大家",
    };
    std::vector<std::string> texts;
    // Every pattern comes up 40 times, each time with another number, so no two texts are equal: 7
    // gives pattern 2 with "Leo7". Equal ones would let a text profit from its double even in
    // NewTexts.
    for (int i = 0; i < 200; ++i)
        texts.push_back(Format(Patterns[i % 5], i));
    return texts;
}

const std::vector<std::string> Texts = MakeTexts();

std::size_t LayOut(TextLayout& layout, const std::string& text) {
    layout.SetText(text);
    // The box is 700 wide and 112 high, room for two lines of 56. The long chat line may need more
    // than it gets, which is what the dots are for.
    layout.SetStyle({.size = 40, .lineHeight = 56, .overflow = TextStyle::Overflow::Dots});
    layout.SetBox({0, 0, 700, 112});
    // Asks for the quads, so that the finished result is needed and not just the settings stored.
    return layout.Quads().size();
}

// What HarfBuzz alone takes for the same texts, without lines, tags, fallback or quads.
void BareShaping(benchmark::State& state) {
    hb_font_t* font = FontSet::Current().First(false).Shaper();
    hb_buffer_t* buffer = hb_buffer_create();
    for (auto _ : state) {
        for (const std::string& text : Texts) {
            // Empties the buffer but keeps it for the next text. Script, direction and language
            // are cleared too, so they are guessed again, and that has to wait until the text has
            // been added.
            hb_buffer_reset(buffer);
            hb_buffer_add_utf8(buffer, text.data(), int(text.size()), 0, int(text.size()));
            hb_buffer_guess_segment_properties(buffer);
            hb_shape(font, buffer, nullptr, 0);
        }
    }
    hb_buffer_destroy(buffer);
}
BENCHMARK(BareShaping)->Unit(benchmark::kMicrosecond);

void NewTexts(benchmark::State& state) {
    for (auto _ : state) {
        // Makes every text unknown again in each round. The forgetting itself is inside the
        // measured time.
        ShapedText::Forget();
        for (const std::string& text : Texts) {
            TextLayout layout;
            benchmark::DoNotOptimize(LayOut(layout, text));
        }
    }
}
BENCHMARK(NewTexts)->Unit(benchmark::kMicrosecond);

// NewTexts without the Forget: each layout is still new, but what ShapedText has kept from an
// earlier round can be used again.
void KnownTexts(benchmark::State& state) {
    for (auto _ : state) {
        for (const std::string& text : Texts) {
            TextLayout layout;
            benchmark::DoNotOptimize(LayOut(layout, text));
        }
    }
}
BENCHMARK(KnownTexts)->Unit(benchmark::kMicrosecond);

void UnchangedTexts(benchmark::State& state) {
    // The layouts outlive the rounds, so from the second round on each is given the text, style
    // and box that it already has.
    std::vector<TextLayout> layouts(Texts.size());
    for (auto _ : state)
        for (std::size_t i = 0; i < Texts.size(); ++i)
            benchmark::DoNotOptimize(LayOut(layouts[i], Texts[i]));
}
BENCHMARK(UnchangedTexts)->Unit(benchmark::kMicrosecond);

// Once for each character that a session meets.
void GlyphPictures(benchmark::State& state, char32_t character) {
    const Font& font = FontSet::Current().For({&character, 1}, false);
    // Glyph 0 is the sign for a missing character, and it stays 0 if the font has none for this
    // one. Finding the font and the glyph is done once, outside the timing.
    hb_codepoint_t glyph = 0;
    hb_font_get_nominal_glyph(font.Shaper(), character, &glyph);
    for (auto _ : state)
        benchmark::DoNotOptimize(font.Draw(glyph, false));
}
BENCHMARK_CAPTURE(GlyphPictures, Latin, U'g')->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(GlyphPictures, Chinese, U'赢')->Unit(benchmark::kMicrosecond);

} // namespace
