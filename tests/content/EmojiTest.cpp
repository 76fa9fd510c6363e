#include "engine/text/RichText.h"
#include "engine/ui/TextPictures.h"
#include "tests/World.h"

// The private chat counts its emoji from 1 to 30, comments count theirs from 0 to 29.
class EmojiTest : public World {};

TEST_F(EmojiTest, EachHasItsPicture) {
    engine::TextPictures::OfferToTexts();
    for (int number = 0; number <= 30; ++number) {
        std::string tag = "<sprite=" + std::to_string(number) + ">";
        engine::RichText text(tag, engine::RichText::Tags::Read);
        ASSERT_EQ(text.sprites.size(), 1u) << tag;
        EXPECT_GE(engine::TextPictures::Get(text.sprites[0].picture)->Size().y, 120) << tag;
    }
}
