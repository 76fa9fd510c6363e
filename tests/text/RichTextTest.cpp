#include "engine/text/RichText.h"

#include "engine/base/Text.h"

#include <gtest/gtest.h>

using namespace engine;

static std::string Shown(const RichText& text) {
    std::string shown;
    for (char32_t character : text.characters)
        AppendCharacter(shown, character);
    return shown;
}

TEST(RichTextTest, ShowsOnlyWhatIsNoTag) {
    struct Case {
        const char* text;
        const char* shown;
    };
    for (auto [text, shown] : std::initializer_list<Case>{
             {"<b>a</b> <I>b</I>", "a b"},
             {"<color=\"#31d5d3\">a</color><color=red>b", "ab"},
             {"<color=#e9e9e9><size=32>crossed</color></size>", "crossed"},
             {"<size=2.4em>a</size><size=80%>b</size>", "ab"},
             {"a < b <c> 3<4 <b", "a < b <c> 3<4 <b"},
             {"<b=1>a</b>", "<b=1>a</b>"},
             {"<color=#12>a</color>", "<color=#12>a</color>"},
             {"<color>a</color>", "<color>a</color>"},
             {"<size=-3>a<size=>b", "<size=-3>a<size=>b"},
             {"<size=99999>a<size=nan>b<size=inf>c", "<size=99999>a<size=nan>b<size=inf>c"},
             {"<size=9em><size=9em>a", "<size=9em>a"}, // larger and larger
             {"<sprite=9>", "<sprite=9>"},             // nobody has one
             {"<noparse><b>a</b></noparse><b>b</b>", "<b>a</b>b"},
             {"<noparse><b>a</b>", "<noparse>a"},
             {"<b><<b>a", "<a"},
         }) {
        EXPECT_EQ(Shown(RichText(text, RichText::Tags::Read)), shown) << text;
        EXPECT_EQ(Shown(RichText(text, RichText::Tags::Show)), text);
    }
}

TEST(RichTextTest, EndsEachTagByItself) {
    RichText text("<size=20>a<b>b<size=50%>c</b>d</size>e</size>f", RichText::Tags::Read);
    std::string found;
    for (std::size_t i = 0; i < text.characters.size(); ++i) {
        const TextSpan& span = text.spans[text.spanOf[i]];
        found += char(text.characters[i]) + std::to_string(int(span.SizeIn(40, 80))) +
                 (span.bold ? "b " : " ");
    }
    EXPECT_EQ(found, "a40 b40b c20b d20 e40 f80 "); // in a text drawn at twice its style's size
}
