// The avatar editor's grid of things to choose.
#include "avatar/editor/CharacterElementList.h"
#include "avatar/editor/ElementListData.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/UICharacterModel.h"
#include "engine/base/MainThread.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "platform/PalluPlatformSDK.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

// Fills the grid with numbered things and reads its cells back as one line of text, which the
// tests compare with what they expect after paging, choosing and scrolling. The controller is
// registered before the page is built, and the model behind it holds the current kind and page
// number, which is where a request for more things shows.
class ElementGridTest : public UiRoots {
protected:
    ElementGridTest() {
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::UICharacterController, "UICharacterController");
        page = engine::BuildTemplate("UI/CustomRole/ElementGrid", At("UGUI/UILayerSys"));
        grid = page->Get<CharacterElementList>();
    }

    // Numbers run on from "from", so a second page can continue the first. Odd things get "7" as
    // element_zs and even ones "0".
    static CharacterElementList::Elements Things(int count, int from = 0) {
        CharacterElementList::Elements things;
        for (int i = from; i < from + count; ++i) {
            auto thing = Create<ElementListData>();
            thing->element_name = "thing " + ToText(i);
            thing->goods_id = thing->element_jb = ToText(i + 100);
            thing->element_zs = i % 2 ? "7" : "0";
            things.push_back(thing);
        }
        return things;
    }

    // What the cells in sight say; a star marks the chosen one.
    std::string Seen() {
        std::string all;
        for (const auto& row : page->GetBelow<engine::ListView>()->Rows())
            for (Node* cell : row->ThisNode().Children())
                if (cell->IsActive()) {
                    all += cell->Find("Name")->Get<engine::Label>()->Text();
                    // The expected texts have a price beside the chosen thing only: "thing 1, "
                    // but "thing 197 for 7*, ".
                    if (cell->Find("Price")->IsActive())
                        all += " for " + cell->Find("Price/Amount")->Get<engine::Label>()->Text();
                    all += cell->Get<engine::Toggle>()->IsOn() ? "*, " : ", ";
                }
        return all;
    }
    Ref<Node> Cell(int row, int column) {
        return page->GetBelow<engine::ListView>()->Row(row)->ThisNode().Child(column);
    }
    // Whether a drag to the end and beyond makes it ask for the next page: of photos, which are there at once.
    bool Asks() {
        auto photos = Create<ElementTypeListData>();
        photos->type = VantaClient::ECustomStyple::Scene;
        photos->typeid_ = UICharacterModel::Photos;
        auto model = UICharacterModel::Get();
        model->UpdateData(UICharacterModel::CurElementType, photos);
        // Set back to 0, so that a 1 afterwards can only come from this drag.
        model->UpdateData(UICharacterModel::CurElementPage, 0);
        page->GetBelow<engine::ListView>()->Scroll()->SetVerticalPosition(0);
        Run(0.1);
        EXPECT_TRUE(engine::Touch::Drag(page->FindDeep("List"), Vector2{0, 900}));
        return model->GetData(UICharacterModel::CurElementPage).As<int>() == 1;
    }

    Ref<Node> page;
    Ref<CharacterElementList> grid;
};

TEST_F(ElementGridTest, PagesFillTheLastRowFirst) {
    grid->Init(Things(6));
    Run(0.1);
    EXPECT_EQ(Seen(), "thing 0, thing 1, thing 2, thing 3, thing 4, thing 5, ");
    // Rows have four cells, so six things leave two free in the second row. The seventh goes
    // there, at row 1, column 2, and not into a new row.
    grid->RefreshList(Things(1, 6), 2);
    Run(0.1);
    EXPECT_EQ(Seen(), "thing 0, thing 1, thing 2, thing 3, thing 4, thing 5, thing 6, ");
    // Init replaces what was there, where RefreshList added to it.
    grid->Init(Things(1));
    Run(0.1);
    EXPECT_EQ(Seen(), "thing 0, ");
}

TEST_F(ElementGridTest, OneIsChosenAlsoWhenItsCellWentOutOfSight) {
    std::string told;
    engine::Device::OnCall("taEvent", [&](const std::vector<Json>& arguments) {
        if (arguments[0].AsText() == "face_opera")
            told += arguments[1].AsText() + "\n";
        return Json();
    });
    // The reports reach the device's "taEvent" by way of this SDK, so it is started before the
    // first tap.
    PalluSDK::PalluPlatformSDK::GetInstance()->SDKInit({}, {}, true);
    engine::MainThread::Drain();

    auto things = Things(200);
    things[0] = engine::FromJson<ElementListData>(*Json::Parse(
        R"({"type": 3, "elementdata": {"element_id": "40", "element_name": "Hat", "goods_id": "7"}})"));
    // Index 196 is the first cell of row 49, as 49 times 4 is 196; thing 197 sits beside it.
    things[196] = engine::FromJson<ElementListData>(
        *Json::Parse(R"({"type": 1, "facedata": {"face_id": "3", "face_name": "Nose"}})"));
    grid->Init(things);
    Run(0.1);
    Tap(Cell(0, 0));
    auto list = page->GetBelow<engine::ListView>();
    // Cells are used again for other rows, so the mark has to follow the thing and not the cell.
    list->MoveTo(49);
    Run(0.1);
    EXPECT_FALSE(Seen().contains("*")) << "the cell shows the mark of another thing";
    Tap(Cell(49, 0));
    Tap(Cell(49, 1));
    EXPECT_TRUE(Seen().contains("thing 197 for 7*, ")) << Seen();
    list->MoveTo(0);
    Run(0.1);
    EXPECT_FALSE(Seen().contains("*")) << "two are chosen";
    list->MoveTo(49);
    Run(0.1);
    EXPECT_TRUE(Seen().contains("thing 197 for 7*, ")) << Seen();
    // One line for each tap, in order. Thing 197 has neither clothes nor face data, so its type is
    // "None" and nothing else is told.
    EXPECT_EQ(told, R"({"elementId":"40","name":"Hat","goodId":"7","type":"Cloth"}
{"faceId":"3","name":"Nose","type":"NieLian"}
{"type":"None"}
)");
}

TEST_F(ElementGridTest, APullAsksForTheNextPageUpToTheTenth) {
    grid->Init(Things(60));
    Run(0.1);
    ASSERT_TRUE(engine::Touch::Drag(page->FindDeep("List"), Vector2{0, 300}));
    // Page 10 is the last, so a pull after it leaves the page number at 0.
    grid->RefreshList(Things(1), 10);
    EXPECT_FALSE(Asks());
    // Init begins again at the first page, and pulling works once more.
    grid->Init(Things(1));
    EXPECT_TRUE(Asks());
}
