// The older avatar editor, opened by somebody who has signed in.
#include "avatar/editor/ElementListData.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/editor/UICharacterView.h"
#include "engine/controls/Toggle.h"
#include "tests/avatar/OnStage.h"
#include "ui/mvc/EnumUIController.h"

using VantaClient::ECustomStyple;

namespace {

class OlderEditorTest : public OnStage {
protected:
    // The controllers have to be registered before the message that opens the editor is sent. The
    // constructor then waits for both the avatar and a current kind, so the tests can use either
    // at once.
    OlderEditorTest() {
        auto controllers = brask::uikit::Emvc::Inst()->ControllerMgr();
        for (auto [id, name] :
             {std::pair{EnumUIController::HomeController, "HomeController"},
              std::pair{EnumUIController::UICharacterController, "UICharacterController"},
              std::pair{EnumUIController::NewCustomRoleController, "NewCustomRoleController"}})
            controllers->RegistAndInit(id, name);
        SendMessage(GameCustomEvent::OPEN_CUSTOMROLE_VIEW);
        Await([] { return Manager().testPlayer && Kind(); });
    }
    static Shared<ElementTypeListData> Kind() { return UICharacterModel::Get()->CurType(); }

    // A kind that falls into smaller ones, as the server tells of it.
    static Shared<ElementTypeListData> Make(const char* number) {
        // The kind and its two smaller kinds, "11" and "12", each start with one new garment, so
        // the tests can see which of the counts goes down.
        auto kind = Create<ElementTypeListData>();
        kind->type = ECustomStyple::Cloth;
        kind->typeid_ = engine::ToInt(number);
        kind->elementdata = Create<VantaClient::UserElementSubTypeData>();
        kind->elementdata->element_type_id = "4";
        kind->elementdata->element_sub_type_id = number;
        kind->elementdata->new_num = 1;
        for (const char* id : {"11", "12"}) {
            auto third = Create<VantaClient::UserElementThirdTypeData>();
            third->element_third_type_id = third->element_third_type_name = id;
            third->new_num = 1;
            kind->elementdata->childrens.push_back(third);
        }
        return kind;
    }
    // Null when the row is missing and also when it is hidden, so a test can ask for both with one
    // check.
    static Ref<Node> Chips() {
        auto row = Node::FindInWorld("ThirdKinds");
        return row && row->IsActive() ? row->Find("Viewport/Content") : nullptr;
    }
};

} // namespace

TEST_F(OlderEditorTest, ASmallerKindIsAskedForAndHasItsOwnPlaceOnlyAmongAccessories) {
    // Number 6 ends up in slot 12, which is the id of the smaller kind chosen below. Number 2
    // keeps slot 2 although the same smaller kind is chosen.
    for (auto [number, slot] : {std::pair{"6", 12}, std::pair{"2", 2}}) {
        UICharacterController::GetInstance()->SelectElemntType(Make(number), true);
        Await([] { return bool(Chips()); });
        // In the second round the row is still there from the first, so waiting for Chips alone
        // would pass at once and old chips could be counted with the new.
        Run(0.1); // the chips of before have gone
        ASSERT_EQ(Chips()->Children().size(), 2u);
        // The second chip stands for the smaller kind "12".
        Chips()->Children()[1]->Get<engine::Toggle>()->SetOn(true);
        EXPECT_EQ(Kind()->type_third_id, "12");
        EXPECT_EQ(Kind()->typeid_, slot);
        EXPECT_TRUE(Chips()) << "another one can still be chosen";
    }
    // The same kind without smaller ones: the row that was showing a moment ago has to go.
    auto plain = Make("2");
    plain->elementdata->childrens.clear();
    UICharacterController::GetInstance()->SelectElemntType(plain, true);
    EXPECT_FALSE(Chips());
}

TEST_F(OlderEditorTest, WhatWasLookedAtIsntNewAnyMore) {
    auto kind = Make("2");
    // Makes this the current kind; the garment itself names just its smaller kind.
    UICharacterModel::Get()->UpdateData(UICharacterModel::CurElementType, kind);
    auto element = Create<ElementListData>();
    element->elementdata = Create<VantaClient::UserClothElementData>();
    element->elementdata->element_id = "fe_top025";
    // Ties the garment to childrens[1], so childrens[0] has to keep its count.
    element->elementdata->element_third_type_id = "12";
    element->elementdata->isnew = 1;
    // The second tap is on a garment that has been looked at already. The counts go from 1 to 0
    // and have to stay there, not fall to -1.
    for (int tap = 0; tap < 2; ++tap)
        UICharacterController::GetInstance()->NewElementClick(element);
    EXPECT_EQ(kind->elementdata->new_num, 0);
    EXPECT_EQ(kind->elementdata->childrens[0]->new_num, 1);
    EXPECT_EQ(kind->elementdata->childrens[1]->new_num, 0);
}

// What is new has a point: the kinds, the smaller ones, and the garments.
TEST_F(OlderEditorTest, WhatIsNewHasAPoint) {
    auto kind = Make("2");
    // Just the list is handed over, and no kind is selected here. The chips that are awaited next
    // therefore show that the editor chose one by itself.
    UICharacterModel::Get()->UpdateData(UICharacterModel::CurElementTypeList,
                                        UICharacterModel::Kinds{kind});
    Await([] { return bool(Chips()); });
    Run(0.2);
    auto types = Node::FindInWorld("ElementTypeList")->GetAllBelow<engine::Toggle>();
    ASSERT_EQ(types.size(), 1u);
    EXPECT_TRUE(types[0]->ThisNode().Find("New")->IsActive()) << "the kind has none";
    EXPECT_TRUE(Chips()->Children()[1]->Find("New")->IsActive()) << "the smaller kind has none";

    auto garment = Create<ElementListData>();
    garment->type = ECustomStyple::Cloth;
    garment->elementdata = Create<VantaClient::UserClothElementData>();
    // The point depends on this mark of the garment, while the points checked above are for kinds
    // with a new_num of 1.
    garment->elementdata->isnew = 1;
    UICharacterController::GetInstance()->mView->OpenElementList({garment}, 1);
    Run(0.2);
    auto cells = Node::FindInWorld("OldElementList")->GetAllBelow<engine::Toggle>();
    ASSERT_FALSE(cells.empty());
    // The point is fetched once and looked at before and after the tap, so both checks are about
    // the same cell.
    auto point = cells[0]->ThisNode().Find("Cell/New");
    EXPECT_TRUE(point->IsActive()) << "the garment has none";
    // Switching the toggle on is what trying on means here, and the point has to go at once,
    // without a Run between.
    cells[0]->SetOn(true);
    EXPECT_FALSE(point->IsActive()) << "it stays on what was tried on";
}
