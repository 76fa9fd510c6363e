// Rows for settings, as panels ask for them.
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "tests/TemplateText.h"
#include "tests/World.h"
#include "ui/attributes/DECAttrCreater.h"
#include "ui/widgets/ColourPicker.h"

namespace {

// A panel made of a row creator, the node its rows go under and a colour picker. The panel must be
// declared before the creator, because members are initialised in that order and the second is
// looked up in the first.
class AttributesTest : public World {
protected:
    Ref<Node> panel = BuildText(R"(
DECAttrCreater: {attrRoot: Rows}
/Rows: {column: }
/colorPicker: {use: Editor/Picker}
)");
    Ref<DECAttrCreater> rows = panel->Get<DECAttrCreater>();
};

} // namespace

TEST_F(AttributesTest, OnlyChangesAreTold) {
    std::vector<std::string> heard;
    // Being generic, one listener serves switches, choices and numbers alike, and puts them down
    // as text in the order they arrive.
    auto hear = [&heard](const auto& value) { heard.push_back(ToText(value)); };
    auto fog = rows->CreateToggleAttr("fog", true, hear);
    auto mode = rows->CreateEnumAttr("mode", {"even", "from here"}, 1, hear);
    auto strength = rows->CreateRangeFloatAttr("strength", 0, 2, 0.5f, hear);
    auto start = rows->CreateFloatAttr("start", 2.5f, hear);
    // Making a row with its starting value must not count as a change. The four changes below each
    // differ from that start, so each is heard once.
    EXPECT_TRUE(heard.empty());
    fog->ThisNode().GetBelow<engine::Toggle>()->SetOn(false);
    mode->SetValue(0);
    strength->SetValue(1.5f);
    start->SetValue(4);
    EXPECT_EQ(heard, (std::vector<std::string>{"False", "0", "1.5", "4"}));
}

TEST_F(AttributesTest, ATypedNumberStaysBetweenTheEndsOfItsSlider) {
    float heard = -1;
    // The start is a little more than what the field shows: 1.00004 reads as "1". Ending with that
    // same text must not round the value, and -1, outside the range, shows that nobody was told.
    auto row = rows->CreateRangeFloatAttr("strength", 0.5f, 2, 1.00004f,
                                          [&](float number) { heard = number; });
    auto field = row->ThisNode().GetBelow<engine::InputField>();
    auto type = [&](const char* text) {
        // The text is set without telling anyone and then ended by hand, which is what the row
        // hears when writing is over.
        field->SetTextSilently(text);
        field->ended(text);
        return field->Text();
    };
    EXPECT_EQ(type("1"), "1");
    EXPECT_EQ(heard, -1) << "a look at it changes nothing";
    EXPECT_EQ(type("7"), "2");
    EXPECT_EQ(heard, 2);
    // What is no number brings back the 2 from before, while the empty text below gives the lower
    // end, 0.5, instead of the 1.25 before it.
    EXPECT_EQ(type("-"), "2");
    EXPECT_EQ(type("1.25"), "1.25");
    EXPECT_EQ(type(""), "0.5");
    EXPECT_EQ(heard, 0.5f);
}

TEST_F(AttributesTest, WhatIsNoNumberBringsBackTheOneBefore) {
    float heard = 0;
    auto row = rows->CreateFloatAttr("start", 2.5f, [&](float number) { heard = number; });
    auto field = row->ThisNode().GetBelow<engine::InputField>();
    // The "4" is taken and becomes the value to go back to. A lone minus is no number, and sixty
    // nines are far more than a float can hold, about 3.4e38, so both must leave the 4 in the
    // field and with the listener.
    for (const std::string& text : {std::string("4"), std::string("-"), std::string(60, '9')}) {
        field->SetTextSilently(text);
        field->changed(text);
        field->ended(text);
        EXPECT_EQ(field->Text(), "4") << text;
        EXPECT_EQ(heard, 4) << text;
    }
}

TEST_F(AttributesTest, ThePickerIsForTheLastRowThatAsked) {
    Colour sky = Colour::White, ground = Colour::White;
    auto first = rows->CreateColorAttr("sky", sky, [&](Colour colour) { sky = colour; });
    auto second = rows->CreateColorAttr("ground", ground, [&](Colour colour) { ground = colour; });
    // Both rows ask for the one picker in turn, so it belongs to the ground's row afterwards and
    // red must not reach the sky.
    for (const auto& row : {first, second})
        row->ThisNode().GetBelow<engine::Button>()->Click();
    EXPECT_TRUE(rows->colorPicker->ThisNode().IsSwitchedOn());
    rows->colorPicker->changed(Colour{1, 0, 0, 1});
    EXPECT_EQ(ground, Colour(1, 0, 0, 1));
    EXPECT_EQ(sky, Colour::White);
    rows->ClearAllAttr(); // as when the panel shows other rows
    Run(0.04);
    // The picker outlives the rows. Green chosen after they were cleared must not reach the
    // callback of a row that is gone, so the ground stays red.
    rows->colorPicker->changed(Colour{0, 1, 0, 1});
    EXPECT_EQ(ground, Colour(1, 0, 0, 1));
}
