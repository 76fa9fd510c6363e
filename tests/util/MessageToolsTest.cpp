/*
 * Checks the helpers that put pictures and texts into widgets. Pictures decide the shape of the
 * widget that shows them, a default picture stands in where there is no address, and long texts
 * get line breaks by their measured width. The last test scales a texture and reads a pixel back.
 */
#include "engine/gfx/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "tests/OwnData.h"
#include "tests/ui/Screen.h"
#include "util/MyMessageTool.h"
#include "util/UtilTool.h"

using engine::Label;
using engine::Texture;
using engine::TexturePicture;

namespace {

class MessageToolsTest : protected OwnData, public Screen {};

} // namespace

TEST_F(MessageToolsTest, WidgetsTakeTheShapeOfTheirPicture) {
    // The longer side keeps the 200 of the widget and the other follows the picture: 400 x 100
    // gives 200 * 100 / 400 = 50. At ten to one the widget keeps its size, though the picture is
    // still set.
    struct {
        int width, height;
        Vector2 size;
    } cases[] = {{400, 100, {200, 50}},
                 {100, 400, {50, 200}},
                 {300, 300, {200, 200}},
                 {1000, 100, {200, 200}}}; // too flat
    for (const auto& c : cases) {
        auto texture = Create<Texture>(engine::TextureInfo{.width = c.width, .height = c.height});
        // Each case gets a new widget, because the call changes the size that the next case would
        // start from.
        auto photo = Make<TexturePicture>("photo", top, {0, 0, 200, 200});
        MyMessageTool::ImageAdaptation(photo, texture);
        EXPECT_EQ(photo->Texture(), texture);
        EXPECT_EQ(photo->ThisNode().Rectangle().Size(), c.size) << c.width << " x " << c.height;
    }
}

TEST_F(MessageToolsTest, WithoutAnAddressADefaultPictureShows) {
    auto photo = Make<TexturePicture>("photo", top, {0, 0, 200, 200});
    // A text of blanks counts as no address. The picture is there when the call returns, and the
    // callback is not used at all.
    MyMessageTool::AlbunTextureDown1(photo, " ", [](bool) { ADD_FAILURE(); });
    EXPECT_TRUE(photo->Texture());
    std::string answers;
    // Gathers the answers in one text, which checks their number and order together. Both come
    // before LoadDefendIcon returns, since no frame runs in between.
    auto answer = [&](bool shown) { answers += ToText(shown) + " "; };
    MyMessageTool::LoadDefendIcon(photo, "DefendHeadIcon0", answer);
    MyMessageTool::LoadDefendIcon(photo, "nobody", answer);
    EXPECT_EQ(answers, "True False ");
}

TEST_F(MessageToolsTest, LongTextsAreCutIntoLines) {
    auto label = Make<Label>("text", top, {0, 0, 1000, 100});
    label->SetText("aaaaaaaaaa");
    // Measured with the label itself, so the cases hold for whatever font it has. Ten equal
    // letters take a tenth each: 0.51 of the width holds five, with a little to spare for
    // rounding, and 0.41 holds four.
    float width = label->PreferredWidth();
    struct {
        float width;
        const char *text, *result;
    } cases[] = {
        {width, "aaaaaaaaaa", "aaaaaaaaaa"},
        {width * 0.51f, "aaaaaaaaaa", "aaaaa\naaaaa"},
        {width * 0.41f, "aaaaaaaaaa", "aaaa\naaaa\naa"},
        {0, "a😀", "a\n😀"},
    };
    // Even a width of 0 puts one character on each line, so the cutting always ends. The emoji has
    // four bytes in UTF-8 and must stay in one piece.
    for (const auto& c : cases) {
        MyMessageTool::TextLayoutElement(label, c.width, c.text);
        EXPECT_EQ(label->Text(), c.result);
    }
}

TEST_F(MessageToolsTest, PicturesAreScaledSmoothly) {
    // Four bytes for each pixel: one row of black, then one row of 200. Scaled to a single row,
    // the sample falls midway between them and gives 100, where picking the nearest pixel would
    // give 0 or 200.
    std::uint8_t pixels[] = {0, 0, 0, 255, 0, 0, 0, 255, 200, 200, 200, 255, 200, 200, 200, 255};
    auto source = Create<Texture>(engine::TextureInfo{.width = 2, .height = 2}, pixels);
    auto scaled = UtilTool::ScaleTexture(source, 4, 1);
    EXPECT_EQ(scaled->Size(), (Vector2{4, 1}));
    EXPECT_NEAR(scaled->Read()[0], 100, 2);
}
