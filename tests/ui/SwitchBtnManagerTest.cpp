/*
 * Checks a row of tabs of which at most one is chosen, and how a single tab looks when chosen and
 * when not. The row takes its tabs from the template or makes them from a prefab, one for each
 * record, and tells a callback which was chosen. The tests keep what the callbacks say in one
 * string, so the order and the number of calls are checked along with the choice itself. What the
 * row shows and what it tells can differ, and both are checked.
 */
#include "engine/ui/Picture.h"
#include "proto/records/ItemData.h"
#include "tests/TemplateText.h"
#include "tests/ui/UiRoots.h"
#include "ui/older/SwitchBtnManager.h"

namespace {

class SwitchBtnManagerTest : public UiRoots {
protected:
    // Runs a frame before handing out the row, so that the row and its tabs have had time to
    // start.
    Ref<SwitchBtnManager> Build(const char* text) {
        auto row = BuildText(text, At("UGUI/UGUIRoot"))->GetBelow<SwitchBtnManager>();
        Run(0.02);
        return row;
    }
    // Only B has `clickoff`, the one difference that decides how a second tap on a tab looks.
    Ref<SwitchBtnManager> BuildThree() {
        return Build(R"(
/Row:
  at: top
  row: snug
  SwitchBtnManager:
  /A: {text: A, size: 200, SwitchButton: {text: .}}
  /B: {text: B, size: 200, SwitchButton: {text: ., clickoff: true}}
  /C: {text: C, size: 200, SwitchButton: {text: .}}
)");
    }
    // The tab in the template is the pattern for others and stays in the row as its first child.
    Ref<SwitchBtnManager> BuildEmpty() {
        return Build(R"(
/Row:
  at: top
  row: snug
  SwitchBtnManager: {itemprefab: Tab}
  /Tab: {text: , size: 200, SwitchButton: {text: .}}
)");
    }
    switchitemact NoteIndex() {
        return [this](int index) { heard += ToText(index) + " "; };
    }
    // Joins the texts of all tabs that look chosen, so "" means none and more than one name would
    // show a choice left over.
    static std::string Shown(const Ref<SwitchBtnManager>& row) {
        std::string names;
        for (const auto& tab : row->getshowbtns())
            names += tab->text->Text();
        return names;
    }
    std::string heard;
};

} // namespace

TEST_F(SwitchBtnManagerTest, ATapSelectsAndASecondOneDeselects) {
    auto row = BuildThree();
    row->InitChildButtons(NoteIndex(), 0);
    auto tap = [&](const char* name) { Tap(row->ThisNode().Find(name)); };
    EXPECT_EQ(Shown(row), "A");
    tap("B");
    EXPECT_EQ(Shown(row), "B");
    tap("B");
    EXPECT_EQ(Shown(row), "") << "B looks deselected too";
    tap("C");
    // The second tap on C tells -1 and empties `curbtn`, as it does for B, but C goes on looking
    // chosen and `curbtnindex` stays 2.
    tap("C");
    EXPECT_EQ(Shown(row), "C") << "C doesn't";
    EXPECT_FALSE(row->curbtn);
    EXPECT_EQ(row->curbtnindex, 2);
    row->canclick = false;
    tap("A");
    // The 0 comes from the first choice, and the tap on A adds nothing, since `canclick` was off.
    EXPECT_EQ(heard, "0 1 -1 2 -1 ");
    row->canclick = true;
    // C is the tab that still looks chosen. Choosing another must work though the old one is gone.
    DestroyNow(row->ThisNode().Find("C"));
    tap("B");
    EXPECT_EQ(Shown(row), "B");
}

TEST_F(SwitchBtnManagerTest, AnIndexThatIsNoneSelectsNothing) {
    auto row = BuildThree();
    row->InitChildButtons(NoteIndex(), -1);
    // Three tabs have the indices 0 to 2, so 3 is one too many. Nothing is chosen and the callback
    // stays silent, though telling was asked for.
    row->SetButtons([](int) { ADD_FAILURE(); }, 3, true);
    EXPECT_FALSE(row->curbtn);
    row->SetButtons(NoteIndex(), 1, false); // chosen without telling anybody
    EXPECT_EQ(heard, "");
    EXPECT_EQ(Shown(row), "B");
    row->RefreshButtons();
    row->OffAllButton();
    row->ChangeNext();
    // Switching all off tells no -1, and the step after it doesn't go on from 1 to 2.
    EXPECT_EQ(heard, "1 1 ");
}

TEST_F(SwitchBtnManagerTest, BuildsATabForEachRecord) {
    auto row = BuildEmpty();
    // The record in the middle is empty. It still gets a tab, which reads "All".
    auto rows = Json::Array({Json::Object({{"element_third_type_name", "Sofas"}}), Json(),
                             Json::Object({{"element_third_type_name", "Lamps"}})});
    switchjsact note = [this](const Json& json) {
        heard += json["element_third_type_name"].AsText("none") + " ";
    };
    row->InitSubTypeButtons(rows, note, 0, false);
    Run(0.02);
    EXPECT_EQ(row->btncount(), 3);
    // Child 0 is the template, so the tabs are the children 1 to 3 and this is Lamps. Sofas was
    // told before, when index 0 was chosen at the start.
    Tap(row->ThisNode().Child(3));
    EXPECT_EQ(heard, "Sofas Lamps ");
    EXPECT_EQ(row->ThisNode().Child(2)->Get<SwitchButton>()->text->Text(), "All");

    // The callback for the JSON records outlives its tabs. Left in place, it could be called for
    // the new ones too.
    row->mjsact = nullptr; // new tabs don't forget it
    auto item = Create<ItemData>();
    item->name = "Chairs";
    row->InitButtons({item}, [this](const Shared<ItemData>& data) { heard += data->name; });
    EXPECT_EQ(heard, "Sofas Lamps Chairs");
    // The children are counted only after a frame, when the three old tabs are gone.
    Run(0.02);
    EXPECT_EQ(row->ThisNode().ChildCount(), 2) << "the template and the tab";
}

TEST_F(SwitchBtnManagerTest, TabsShowTheirStateInEveryStyle) {
    // `selected` is the look after the first click and `rest` the look after the second, with the
    // parts in the order in which `look` adds them.
    struct {
        switchbtntype style;
        const char *selected, *rest;
    } cases[] = {
        {switchbtntype::TM, "bg icon text", "bg icon text faded"},
        {switchbtntype::OL, "icon text", "bg icon text"},
        {switchbtntype::OVI, "bg icon text bold", "icon text"},
        {switchbtntype::ICON, "bg icon text", "bg text"},
        {switchbtntype::Ol2, "bg icon", "bg text"},
        {switchbtntype::DE, "icon text", "bg text"},
        {switchbtntype::BgAndTextColor, "bg icon text red", "icon text"},
        {switchbtntype::OV, "bg icon text bold red", "icon text"},
    };
    for (const auto& c : cases) {
        auto page = BuildText("/Tab:\n"
                              "  SwitchButton: {bg: Back, mrawicon: Icon, text: Text, mtype: " +
                                  EnumName(c.style) +
                                  ", textOnColor: danger, textOffColor: ink}\n"
                                  "  /Back: {fill: card}\n"
                                  "  /Icon: {fill: card}\n"
                                  "  /Text: {text: Tab}\n",
                              At("UGUI/UGUIRoot"));
        auto tab = page->GetBelow<SwitchButton>();
        // Taken before the first click, while the text has the colour of the template. "red" then
        // means more red than this.
        Colour ink = tab->text->Colour();
        auto look = [&] {
            std::string parts;
            auto add = [&](bool is, const char* part) {
                if (is)
                    parts += (parts.empty() ? "" : " ") + std::string(part);
            };
            add(tab->bg->IsRunning(), "bg");
            add(tab->mrawicon->IsRunning(), "icon");
            add(tab->text->IsRunning(), "text");
            add(tab->text->Style().bold, "bold");
            add(tab->text->Colour().r > ink.r, "red");
            add(tab->text->Colour().a < 1, "faded");
            return parts;
        };
        // There is no row around this tab, so the click has to change its look without one.
        tab->OnClick();
        EXPECT_EQ(look(), c.selected) << EnumName(c.style);
        tab->OnClick();
        EXPECT_EQ(look(), c.rest) << EnumName(c.style);
    }
}
