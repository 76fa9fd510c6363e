/*
 * Checks how text with tags becomes characters to show, where spanOf gives for each character the
 * index of its span, which holds the style. Tags that are not understood stay as letters. Texts by
 * peers pass through PeersText first, so that their tags show as letters, apart from sprites and
 * sizes around nothing but sprites. The source of sprites is shared by the whole program, so the
 * test that sets one must take it away again at its end.
 */
#include "engine/text/RichText.h"

#include "engine/base/Text.h"
#include "engine/text/PeersText.h"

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
    // A refused tag does not stop the reading: in the last case the lone < stays and the <b> after
    // it still works. In the case before, <noparse> has no end, so it stays as letters and the
    // tags behind it are read.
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
    // The 20 is meant for a style of size 40, so drawn at 80 it becomes 40, and 50% of that is 20.
    // The </b> ends only the bold, so d is still 20, and the next </size> brings back 40.
    RichText text("<size=20>a<b>b<size=50%>c</b>d</size>e</size>f", RichText::Tags::Read);
    std::string found;
    for (std::size_t i = 0; i < text.characters.size(); ++i) {
        const TextSpan& span = text.spans[text.spanOf[i]];
        found += char(text.characters[i]) + std::to_string(int(span.SizeIn(40, 80))) +
                 (span.bold ? "b " : " ");
    }
    EXPECT_EQ(found, "a40 b40b c20b d20 e40 f80 "); // in a text drawn at twice its style's size
}

TEST(RichTextTest, ShowsTagsOfOthersAsLetters) {
    // Finds a sprite for any name, so a sprite tag that stays as letters below was refused for how
    // it is written and not because its sprite is unknown.
    struct AnySprite : TextSprites {
        std::optional<TextSprite> Find(std::string_view) const override { return TextSprite(); }
    };
    TextSprites::Use(std::make_shared<AnySprite>());
    struct Case {
        const char* text;
        const char* shown; // * stands for an emoji
    };
    for (auto [text, shown] : std::initializer_list<Case>{
             {"hi <3 a<b>c", "hi <3 a<b>c"},
             {"<size=500>big</size>", "<size=500>big</size>"},
             {"<sprite=9>\u200b<size=2.4em><sprite=30></size>!", "*\u200b*!"},
             {"<size=2.4em>loud</size>", "<size=2.4em>loud</size>"},
             {"<size=2.4em><sprite=3>loud</size>", "<size=2.4em>*loud</size>"},
             {"<sprite=../secret><sprite=><sprite=3", "<sprite=../secret><sprite=><sprite=3"},
             {"</color></noparse><b>", "</color></noparse><b>"},
             {"<noparse><size=500>", "<noparse><size=500>"},
             {"<", "<"},
             {"Mia\u202E\u2067 אבג", "Mia אבג"},
         }) {
        // Peers' texts stand between tags of ours, which must go on as if nothing had been written.
        RichText rich("<color=red>" + PeersText(text) + "size=500></color>.", RichText::Tags::Read);
        // The letters "size=500>" follow the peer's text directly, so a peer who ends with < would
        // open a size tag if that < still counted.
        std::string found = Shown(rich);
        for (std::size_t at; (at = found.find("\uFFFC")) != found.npos;)
            found.replace(at, 3, "*");
        EXPECT_EQ(found, std::string(shown) + "size=500>.") << text;
        // The last but one character is the > just before our </color>, and the last is the full
        // stop after it. The first must still be red, the second plain again.
        const TextSpan &inside = rich.spans[rich.spanOf[rich.spanOf.size() - 2]],
                       &after = rich.spans[rich.spanOf.back()];
        EXPECT_EQ(inside.colour, Colour::FromBytes(255, 0, 0));
        EXPECT_FALSE(inside.bold || inside.size > 0 || inside.scale != 1) << text;
        EXPECT_EQ(after, TextSpan()) << text;
    }
    // In a field its writer sees all that will be sent.
    RichText typed("<b><size=2em><sprite=9></b>", RichText::Tags::Show);
    EXPECT_EQ(Shown(typed), "<b><size=2em>\uFFFC</b>");
    EXPECT_EQ(typed.sprites.size(), 1u);
    TextSprites::Use(nullptr);
}
