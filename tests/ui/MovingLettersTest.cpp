// Names whose letters move: cheap, and never left behind for the next one.
#include "engine/ui/MovingLetters.h"

#include "engine/gfx/Graphics.h"
#include "engine/scene/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Mask.h"
#include "engine/ui/MovingPicture.h"
#include "engine/ui/Picture.h"
#include "tests/ui/Screen.h"

using namespace engine;

namespace {

constexpr double Frame = 0.02, Round = 4; // in seconds; after a round all letters have moved once

class MovingLettersTest : public Screen {
protected:
    // Each test starts with four letters that have been moving for one frame.
    MovingLettersTest() {
        name = Make<Label>("name", top, {0, 0, 400, 50});
        name->SetText("Juno");
        MovingLetters::Begin(name, look);
        Run(Frame);
    }
    // In how many frames of a round the picture had to be drawn anew.
    static int Drawn() {
        int drawn = 0;
        // Throws away what changed before the count, such as the new text, so that only frames of
        // this round are counted.
        Graphics::TakeChanged();
        for (double seconds = 0; seconds < Round; seconds += Frame) {
            RunFrame(Frame);
            drawn += Graphics::TakeChanged();
        }
        return drawn;
    }
    // The colour has no red, so any red in a letter comes from the shine. The hop is a part of the
    // font size.
    const MovingLetters::Look look{.colour = {0, 0, 1, 1}, .shine = Colour::White, .hop = 0.2f};
    Ref<Label> name;
};

} // namespace

TEST_F(MovingLettersTest, OneAfterTheOtherThenAllRest) {
    std::vector<double> highest(4, 0), when(4, 0);
    int resting = 0;
    for (double seconds = 0; seconds < Round; seconds += Frame) {
        RunFrame(Frame);
        // Now() gives the letters as they are at this moment and Layout() where they rest, so the
        // difference in y is the height of the hop.
        auto quads = name->Get<MovingLetters>()->Now(name->Layout());
        ASSERT_EQ(quads.size(), 4u);
        bool moves = false;
        for (std::size_t i = 0; i < 4; ++i) {
            double up = quads[i].area.y - name->Layout().Quads()[i].area.y;
            moves |= up > 0;
            if (up > highest[i])
                highest[i] = up, when[i] = seconds;
            EXPECT_TRUE(up == 0 || quads[i].colour.r > 0) << "shines at the top";
        }
        resting += !moves;
    }
    // Equal times count as sorted too, so the second condition rules out that all letters jump
    // together.
    EXPECT_TRUE(std::ranges::is_sorted(when) && when[0] < when[3]);
    EXPECT_NEAR(highest[2], look.hop * name->Style().size, 0.5);
    // For more than 2 of the 4 seconds no letter moves at all, which is what makes the effect
    // cheap.
    EXPECT_GT(resting * Frame, Round / 2);
}

TEST_F(MovingLettersTest, TheRestOfTheTimeNothingIsDrawn) {
    auto frames = int(Round / Frame);
    int drawn = Drawn();
    // A round has 4 / 0.02 = 200 frames, so between 40 and 100 of them may be drawn.
    EXPECT_GT(drawn, frames / 5);
    EXPECT_LT(drawn, frames / 2);

    auto group = top->Add<CanvasGroup>();
    group->SetAlpha(0);
    // The change of alpha is itself drawn, so a round passes before the count. A count covers a
    // whole round, so it doesn't matter where in the round it starts.
    Run(Round);
    EXPECT_EQ(Drawn(), 0) << "faded out";
    group->SetAlpha(1);
    Run(Round);
    EXPECT_EQ(Drawn(), drawn);

    auto list = Create<Node>("list", top);
    Place(*list, {0, 1000, 400, 400});
    list->Add<Mask>();
    name->ThisNode().SetParent(list, Keep::LocalPlace);
    // From -200 to -150 the name lies wholly outside the list's mask, which begins at 0.
    Place(name->ThisNode(), {0, -200, 400, 50});
    Run(Round);
    EXPECT_EQ(Drawn(), 0) << "scrolled away";
    name->ThisNode().SetActive(false);
    // No round passes before this count, so the one drawing that removes the name is allowed.
    EXPECT_LE(Drawn(), 1) << "switched off";
}

TEST_F(MovingLettersTest, APictureSwellsWithThemUnlessItIsOff) {
    // The letters have to stop, or their drawings would be counted as the picture's.
    MovingLetters::End(name);
    auto picture = Make<Picture>("frame", top, {0, 100, 100, 100});
    picture->SetFill(Colour::White);
    picture->ThisNode().Add<MovingPicture>();
    float largest = 0;
    for (double seconds = 0; seconds < Round; seconds += Frame) {
        RunFrame(Frame);
        largest = std::max(largest, picture->ThisNode().LocalScale().x);
    }
    EXPECT_NEAR(largest, 1.08f, 0.005f);
    int drawn = Drawn();
    EXPECT_GT(drawn, 0);
    EXPECT_LT(drawn, int(Round / Frame) / 2);
    // Only the Picture is switched off. Its node and the MovingPicture stay active, but may not
    // cause any drawing.
    picture->SetEnabled(false);
    Run(Round);
    EXPECT_EQ(Drawn(), 0);
}

TEST_F(MovingLettersTest, EndsWithItsTimeAndWithItsText) {
    struct {
        const char* why;
        std::function<void()> happens;
    } ends[] = {{"another name in the same row", [this] { name->SetText("Milo"); }},
                {"the time is over", [] { Run(10); }},
                {"it is ended", [this] { MovingLetters::End(name); }}};
    for (const auto& end : ends) {
        // The text comes before Begin(), because a change of text ends the movement.
        name->SetText("Juno");
        // 9 s are given: after 5 the letters still move, and the 10 that one of the cases adds
        // lead past the end.
        MovingLetters::Begin(name, look, 9);
        Run(5);
        EXPECT_TRUE(MovingLetters::Moves(*name));
        end.happens();
        EXPECT_FALSE(MovingLetters::Moves(*name)) << end.why;
        // The letters are drawn once more at rest; this frame keeps that out of the count.
        Run(Frame);
        EXPECT_EQ(Drawn(), 0) << end.why;
    }
    // The movement belongs to one Begin() and not to a text, so the old name doesn't bring it
    // back.
    name->SetText("Juno"); // the text that it had before
    EXPECT_FALSE(MovingLetters::Moves(*name));
}
