#include "components/boards/drawing/DrawingSheet.h"

#include <gtest/gtest.h>

namespace {

constexpr Colour Red{1, 0, 0, 1}, Blue{0, 0, 1, 1};

// A letter for each pixel in a row: white, red, blue or a mixture.
std::string Row(const DrawingSheet& sheet, int y, int from, int to, int step) {
    std::string row;
    for (int x = from; x < to; x += step) {
        const std::uint8_t* p = sheet.Picture().At(x, y);
        row += p[0] > 250 && p[1] > 250 && p[2] > 250 ? '.'
               : p[0] > 250 && p[1] < 5 && p[2] < 5   ? 'r'
               : p[0] < 5 && p[1] < 5 && p[2] > 250   ? 'b'
                                                      : '?';
    }
    return row;
}

void Draw(DrawingSheet& sheet, const DrawingSheet::Pen& pen, std::initializer_list<Vector2> way) {
    sheet.Begin(pen, *way.begin());
    for (Vector2 place : way)
        sheet.Continue(place);
    sheet.End();
}

TEST(DrawingSheet, JoinsWhatAFastFingerTouched) {
    DrawingSheet sheet(300, 100);
    Draw(sheet, {Red, 8}, {{20, 50}, {150, 50}, {280, 50}});
    EXPECT_EQ(Row(sheet, 50, 5, 300, 10), ".rrrrrrrrrrrrrrrrrrrrrrrrrrrr.");
    EXPECT_EQ(Row(sheet, 60, 5, 300, 10), std::string(30, '.'));
}

TEST(DrawingSheet, TakesStrokesBackOneByOne) {
    DrawingSheet sheet(200, 200);
    std::vector<std::vector<std::uint8_t>> states = {sheet.Picture().Pixels()};
    auto keep = [&] { states.push_back(sheet.Picture().Pixels()); };
    Draw(sheet, {Red, 8}, {{20, 100}, {180, 100}});
    keep();
    Draw(sheet, {Blue, 8}, {{100, 20}, {100, 180}}); // across the first line
    keep();
    EXPECT_EQ(Row(sheet, 100, 70, 140, 10), "rrrbrrr");
    sheet.Wipe();
    keep();
    EXPECT_EQ(states[3], states[0]);
    EXPECT_TRUE(sheet.IsBlank());

    for (int i : {2, 1, 0}) {
        sheet.Undo();
        EXPECT_TRUE(sheet.Picture().Pixels() == states[i]) << i;
        EXPECT_EQ(sheet.IsBlank(), i == 0);
    }
    EXPECT_FALSE(sheet.CanUndo());
    sheet.Undo();
    for (int i : {1, 2}) {
        sheet.Redo();
        EXPECT_TRUE(sheet.Picture().Pixels() == states[i]) << i;
    }
    Draw(sheet, {Red, 3}, {{10, 10}});
    EXPECT_FALSE(sheet.CanRedo()); // after a new step there is nothing to do again
}

// The half-transparent pen leaves one tone, however often a stroke goes over the same place.
TEST(DrawingSheet, IsNoDarkerWhereAStrokeCrossesItself) {
    DrawingSheet sheet(200, 100);
    Draw(sheet, {Red.WithAlpha(0.5f), 6}, {{20, 50}, {180, 50}, {20, 50}, {180, 50}});
    EXPECT_NEAR(sheet.Picture().At(100, 50)[1], 128, 1);
}

TEST(DrawingSheet, KeepsToItsEdges) {
    DrawingSheet sheet(130, 70); // the sheet's size isn't a multiple of its tiles
    Draw(sheet, {Red, 4}, {{-40, 69}, {400, 69}});
    EXPECT_EQ(Row(sheet, 69, 0, 130, 10), std::string(13, 'r'));
    Draw(sheet, {Blue, 4}, {{1e9f, -1e9f}, {1e9f, 1e9f}}); // a stroke beside the sheet is no step
    sheet.Undo();
    EXPECT_TRUE(sheet.IsBlank());
}

// Only what changed goes to the screen in a frame.
TEST(DrawingSheet, TellsWhatChanged) {
    DrawingSheet sheet(1000, 500);
    sheet.TakeChanged();
    EXPECT_TRUE(sheet.TakeChanged().IsEmpty());
    Draw(sheet, {Red, 5}, {{300, 200}, {340, 210}});
    auto part = sheet.TakeChanged();
    EXPECT_TRUE(part.left <= 295 && part.right >= 345 && part.upper <= 195 && part.lower >= 215);
    EXPECT_LT((part.right - part.left) * (part.lower - part.upper), 60 * 30);
}

} // namespace
