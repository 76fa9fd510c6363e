// The avatar editor, opened by somebody who has signed in.
#include "avatar/ScreenShootManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CharacterElementListData.h"
#include "avatar/editor/ColorPick.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/editor/ElementListData.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/StageBackdrop.h"
#include "avatar/editor/SuiitDialogView.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/editor/UICharacterView.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"
#include "avatar/record/UserFaceData.h"
#include "avatar/record/WebRequestUtility.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "config/account/MainAccountData.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/TextureImage.h"
#include "engine/gfx/Window.h"
#include "engine/image/Image.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "hub/NewMainController.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "player/CameraController.h"
#include "social/centre/MyCenterView.h"
#include "social/centre/UIMyCenterCtr.h"
#include "tests/avatar/OnStage.h"
#include "tests/web/TestServer.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/widgets/BackKey.h"

using VantaClient::ClothType, VantaClient::ECustomStyple, VantaClient::FaceType;

namespace {

// Drives the avatar editor as its user would, by tapping nodes or by calling its controller and
// model, often while the test server is made to answer late or to refuse once. Opening the editor
// is part of the fixture, so each test begins with an avatar on stage and a filled list.
// Controller, model, undo steps and wardrobe are reached through shared instances, so a change
// made through one is read back through another: from the cells, the worn slots or what the server
// has kept. Most results come later than the call, and need an Await before they are read.
class CharacterEditorTest : public OnStage {
protected:
    CharacterEditorTest() {
        auto controllers = brask::uikit::Emvc::Inst()->ControllerMgr();
        controllers->RegistAndInit(EnumUIController::HomeController, "HomeController");
        controllers->RegistAndInit(EnumUIController::UICharacterController,
                                   "UICharacterController");
        // The false says that this isn't the user's first look; the test about a first look sends
        // true. The controllers are registered before, so that there is somebody to open the page.
        SendMessage(GameCustomEvent::OPEN_CHARACTER_VIEW, false);
        // The avatar and the list arrive separately, so both are awaited. Otherwise a test could
        // ask for a cell or a garment before there is one.
        Await([] { return Manager().testPlayer && Shows("Clover hoodie"); });
    }
    static Ref<UICharacterController> Editor() { return UICharacterController::GetInstance(); }
    static Ref<UICharacterModel> Model() { return UICharacterModel::Get(); }
    static int CountNew() { // as many as the dots at the kinds say
        int count = 0;
        // Only the kinds of the page that is open are summed up. A kind without elementdata counts
        // as 0.
        for (const auto& kind :
             Model()->All<UICharacterModel::Kind>(UICharacterModel::CurElementTypeList))
            count += kind->elementdata ? kind->elementdata->new_num : 0;
        return count;
    }

    // What the cells in the list say, without the one that takes off.
    static std::vector<std::string> Cells() {
        std::vector<std::string> names;
        // While a page is changed the list may be missing. The answer is then empty, so that Await
        // can go on asking through Shows.
        auto list = Node::FindInWorld("OldElementList");
        for (const auto& cell :
             list ? list->GetAllBelow<engine::Toggle>() : List<Ref<engine::Toggle>>())
            names.push_back(cell->ThisNode().Find("Name")->Get<engine::Label>()->Text());
        return names;
    }
    static bool Shows(const std::string& name) {
        auto cells = Cells();
        return std::ranges::find(cells, name) != cells.end();
    }
    static void ChooseKind(ECharacterTopFuntionType page, int kind) {
        Model()->SwitchCurElementType(page);
        // Only the kinds are awaited here, not the elements of the one that is chosen, so callers
        // still have to wait for a name they expect. If no kind has this number, nothing is
        // selected.
        Await([] { return Model()->GetData(UICharacterModel::CurElementTypeList).HasValue(); });
        for (const auto& one :
             Model()->All<UICharacterModel::Kind>(UICharacterModel::CurElementTypeList))
            if (one->typeid_ == kind)
                Editor()->SelectElemntType(one, true);
    }
    // Gives an empty Ref if no cell has this name. Unlike Cells, it needs the list to be there.
    static Ref<engine::Toggle> Cell(const std::string& name) {
        for (const auto& cell : Node::FindInWorld("OldElementList")->GetAllBelow<engine::Toggle>())
            if (cell->ThisNode().Find("Name")->Get<engine::Label>()->Text() == name)
                return cell;
        return {};
    }
    // Without the cell the price is an empty text, so this may be asked again and again while a
    // list is being filled.
    static std::string Price(const std::string& name) {
        auto cell = Cell(name);
        return cell ? cell->ThisNode().Find("Price/Amount")->Get<engine::Label>()->Text() : "";
    }
    // Tells what the avatar is meant to wear, which may be true before the garment has been
    // loaded. Whether something is still on its way is a question for IsAwaiting.
    static bool Wears(ClothType slot) {
        return Manager().testPlayer->Get<VantaClient::CombineSkinMesh>()->Wanted().contains(slot);
    }
    // Makes a suit on the server and returns it as a cell of the list would hold it. Each garment
    // becomes an entry with the number of its slot as id and its model as strValue, and the whole
    // look is sent as JSON text.
    static Shared<ElementListData> KeepSuit(const std::map<ClothType, std::string>& clothes) {
        using VantaClient::WebRequestUtility;
        VantaClient::SaveData look;
        for (const auto& [slot, model] : clothes) {
            look.clothSave.push_back(Create<VantaClient::SaveDataBase>());
            look.clothSave.back()->id = int(slot);
            look.clothSave.back()->strValue = model;
        }
        WebRequestUtility::Mould kept;
        kept.mould_wear = engine::ToJson(look).Write();
        kept.source = "2";
        auto suit = Create<ElementListData>();
        WebRequestUtility::UserMouldSave(kept, [&] {
            // The list is asked for in the answer to the save, as it might otherwise come without
            // the new suit. Its first entry is taken for the one just saved, so the server has to
            // put that one first.
            WebRequestUtility::UserMouldSuitCustom([&] {
                suit->moulddata = VantaClient::ElementModule::Instance()->CustomWearList[0];
            });
        });
        Await([&] { return bool(suit->moulddata); });
        return suit;
    }
    void Tap(const Ref<Node>& node) {
        Run(0.3);
        Await([&] { return bool(engine::Touch::Tap(node)); }); // something may still be loading
        Run(0.1);
    }
    // Goes by the clock instead of a number of steps, and waits through Await, so that answers and
    // camera moves go on meanwhile.
    static void Wait(double seconds) {
        Await([end = Clock::SinceStart() + seconds] { return Clock::SinceStart() > end; });
    }
    static bool CanUndo() { return CostomRoleStateManager::Instance()->CanUndo(); }
};

} // namespace

TEST_F(CharacterEditorTest, OnesOwnPageIsAsItWasAfterIt) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UIMyCenterCtr,
                                                               "UIMyCenterCtr");
    SendMessage(GameCustomEvent::OPEN_MYCENTER_VIEW);
    auto page = Node::FindBehaviour<MyCenterView>();
    page->ChangeLable(HomePageInfoLableType::Fans);
    SendMessage(GameCustomEvent::OPEN_CHARACTER_VIEW, false);
    Run(1);
    // BackKey gives the button that Back presses at the moment, which is the editor's. No look has
    // been changed, so the editor closes without a question, and the page below must still have
    // the tab that was chosen before.
    BackKey::Button()->Click();
    Run(0.1);
    EXPECT_FALSE(Editor()->ChickIsHave());
    EXPECT_TRUE(UIMyCenterCtr::GetInstance()->ChickIsHave());
    auto tabs = page->ThisNode().FindDeep("Labels");
    EXPECT_TRUE(tabs->Find("Fans")->Get<engine::Toggle>()->IsOn());
}

TEST_F(CharacterEditorTest, ALateListDoesntShowUnderAnotherKind) {
    // The delay holds for the first question alone, the one about dresses. The hats asked for
    // after it come at once, and the dresses arrive when the hats are already shown; the wait of
    // 0.6 s outlasts the 0.4 s of the delay.
    local.Make("user/mouldElementList", "delay=0.4&times=1");
    ChooseKind(ECharacterTopFuntionType::Cloth, int(ClothType::Lianyiqun));
    ChooseKind(ECharacterTopFuntionType::Cloth, int(ClothType::Toushi));
    Await([] { return Shows("Straw hat"); });
    Await([end = Clock::SinceStart() + 0.6] { return Clock::SinceStart() > end; });
    EXPECT_TRUE(Shows("Straw hat"));
    EXPECT_FALSE(Shows("Lake dress"));
}

TEST_F(CharacterEditorTest, WhatHangsOnTheBackIsSeenFromThere) {
    // The avatar's parent is what turns. A z near -1 means that it faces the camera, and one above
    // 0 that its back is seen.
    auto ahead = [] { return Manager().testPlayer->ThisNode().Parent()->Forward().z; };
    using enum ECharacterTopFuntionType;
    // Kinds seen from ahead and from behind take turns, also across pages, so each step but the
    // first needs a turn, and a direction left over from the kind before is noticed.
    const std::tuple<ECharacterTopFuntionType, int, bool> kinds[] = {
        {Cloth, int(ClothType::Toushi), true},
        {Cloth, int(ClothType::Pijian), false},
        {Face, int(FaceType::Hair), true},
        {Cloth, int(ClothType::Pijian), false},
        {Cloth, int(ClothType::Toushi), true}};
    for (const auto& [page, kind, isFromAhead] : kinds) {
        ChooseKind(page, kind);
        Run(0.5);
        EXPECT_EQ(ahead() < -0.9f, isFromAhead) << EnumName(page) << " " << kind;
    }

    Editor()->mView->ShowKind(Cloth, ECustomStyple::Cloth, int(ClothType::Pijian));
    Await([] { return Shows("Turtle shell"); });
    // Hiding all pages and showing them again builds the avatar anew, and a new avatar would face
    // the camera. The kind that is still chosen has to turn it round again.
    HiddenPages card;
    card.Hide({});
    card.Show();
    Wait(0.5); // the list is filled anew
    Await([] { return Manager().testPlayer && Shows("Turtle shell"); });
    Run(0.5);
    EXPECT_GT(ahead(), 0) << "once another page is gone";
    Editor()->SwitchTopFunction(SpecialModel);
    Await([] { return bool(Node::FindInWorld("Nothing")); });
    Run(0.5);
    EXPECT_LT(ahead(), -0.9f) << "on a page without anything";
}

// Clearing the page before brings the list's end into sight.
TEST_F(CharacterEditorTest, APageWithoutAnythingStaysEmpty) {
    // The late answer is a further page of clothes, asked for just before the switch. It comes
    // after 0.3 s, when the empty page is open, and may neither add cells there nor take away the
    // words that say so.
    local.Make("user/mouldElementList", "delay=0.3&times=1");
    Model()->AddElementList();
    Editor()->SwitchTopFunction(ECharacterTopFuntionType::SpecialModel);
    Wait(0.6);
    EXPECT_TRUE(Cells().empty());
    EXPECT_TRUE(Node::FindInWorld("Sheet")->Find("Nothing")->IsActive());
}

TEST_F(CharacterEditorTest, ARefusedPageIsAskedForAgain) {
    ChooseKind(ECharacterTopFuntionType::Cloth, int(ClothType::Shangyi));
    // A page has twelve elements, so a higher count further down can only come from the second
    // page.
    Await([] { return Cells().size() == 12; });
    local.Make("user/mouldElementList", "refuse=500&times=1");
    ExpectError("500");
    Model()->AddElementList();
    // The refusal is good for one question. If this call sent another, that one would be answered
    // with cells, and the count would no longer be 12 once the loading sign is gone.
    Model()->AddElementList(); // while the first question is open
    EXPECT_TRUE(Node::FindInWorld("Sheet")->Find("loading")->IsActive());
    Await([] { return !Node::FindInWorld("Sheet")->Find("loading")->IsActive(); });
    EXPECT_EQ(Cells().size(), 12u);
    // The refused page may not count as read. If it did, this call would ask for the page after
    // it, and the elements between would be missing.
    Model()->AddElementList();
    Await([] { return Cells().size() > 12; });
    const auto count = Cells().size();
    Model()->AddElementList(); // there are no more
    Run(0.1);
    EXPECT_EQ(Cells().size(), count);
}

// What the user has stands first, and pushes the rest onto the next page.
TEST_F(CharacterEditorTest, NothingShowsTwiceAfterAPresent) {
    ChooseKind(ECharacterTopFuntionType::Cloth, int(ClothType::Shangyi));
    Await([] { return Cells().size() == 12; });
    bool isTheirs = false;
    // The order puts a thirteenth garment in front of the twelve that are shown. On the server the
    // twelfth is now the thirteenth, so the second page begins with a garment the list already
    // has, which has to be left out.
    GoodsOrder::Send(GoodsOrder::Of("fe_top026_lime"),
                     Callback<Shared<GoodsBuy>>([&](const auto&) { isTheirs = true; }));
    Await([&] { return isTheirs; });
    Model()->AddElementList();
    Await([] { return Cells().size() > 12; });
    auto names = Cells();
    // Equal names have to be neighbours for adjacent_find to see them.
    std::ranges::sort(names);
    const auto twice = std::ranges::adjacent_find(names);
    // What is streamed is evaluated only when the check fails, and then there is a pair, so the
    // end of the list isn't dereferenced.
    EXPECT_TRUE(twice == names.end()) << *twice;
}

TEST_F(CharacterEditorTest, ARefusedListHasAButtonToAskAgain) {
    auto again = [] { return Node::FindInWorld("Sheet")->Find("Failed"); };
    // One button serves two questions: here the elements of a kind, and further down the kinds
    // themselves. A tap has to repeat the one that failed, and as each refusal holds once, the
    // second try gets an answer.
    local.Make("user/mouldElementList", "refuse=500&times=1");
    ExpectError("500");
    ChooseKind(ECharacterTopFuntionType::Cloth, int(ClothType::Lianyiqun));
    Await([&] { return again()->IsActive(); });
    ASSERT_TRUE(engine::Touch::Tap(again()));
    Await([] { return Shows("Lake dress"); });
    EXPECT_FALSE(again()->IsActive());

    local.Make("user/mouldElementTypes", "refuse=500&times=1");
    ExpectError("500");
    // The kinds have to be forgotten first. If they were still known, switching the page would ask
    // nothing, and there would be nothing to refuse.
    Model()->Open(true); // all it knows is for others
    Editor()->SwitchTopFunction(ECharacterTopFuntionType::Cloth);
    Await([&] { return again()->IsActive(); });
    ASSERT_TRUE(engine::Touch::Tap(again()));
    Await([] { return Shows("Cloud tee"); });
}

TEST_F(CharacterEditorTest, WhatChangesDuringASaveIsntSaved) {
    Editor()->AddState("");
    // The save is open for 0.3 s, and the second change falls into that time. When the answer
    // comes, it may only settle the look that was sent, so haveChange has to stay true until the
    // second save.
    local.Make("user/mouldSave", "delay=0.3&times=1");
    ASSERT_TRUE(engine::Touch::Tap("saveBtn"));
    Run(0.1);
    Editor()->AddState("");
    Await([end = Clock::SinceStart() + 0.6] { return Clock::SinceStart() > end; });
    EXPECT_TRUE(Editor()->haveChange) << "Back would leave without a question";
    ASSERT_TRUE(engine::Touch::Tap("saveBtn"));
    Await([] { return !Editor()->haveChange; });
}

// Whatever still has to be downloaded for it.
TEST_F(CharacterEditorTest, WhatWasTappedLastIsSaved) {
    using VantaClient::WebRequestUtility;
    // Asks the server for the look instead of reading the avatar, as the two differ exactly when a
    // save was sent too early.
    auto isKept = [](const std::string& hat) {
        std::optional<std::string> look;
        WebRequestUtility::UserMouldCurrentData(
            Callback<std::string>([&](const std::string& kept) { look = kept; }));
        Await([&] { return look.has_value(); });
        return look->contains(hat);
    };
    // A failed ASSERT leaves only this lambda, which therefore has to return nothing. The test
    // itself goes on and fails at the checks that follow.
    auto save = [] {
        auto tapped = engine::Touch::Tap("saveBtn");
        ASSERT_TRUE(tapped) << tapped.error();
        Await([] { return !Editor()->haveChange; });
    };
    ChooseKind(ECharacterTopFuntionType::Cloth, int(ClothType::Toushi));
    Await([] { return Shows("Straw hat"); });
    Run(0.1);
    for (const auto& [id, piece] : VantaClient::ElementModule::Instance()->ClothDic)
        piece->haved = 1; // owned, so that it isn't offered for sale first
    // Save is tapped right after this, without waiting for the hat to load. What is sent has to
    // hold the hat all the same.
    Cell("Straw hat")->SetOn(true);
    save();
    EXPECT_TRUE(isKept("hat003"));
    // The step for the hat may be added after the save has been answered. Such a late step belongs
    // to a look that is already kept, and may not set haveChange again.
    Await([] { return CanUndo(); });
    EXPECT_FALSE(Editor()->haveChange) << "they are asked though it is saved";

    CostomRoleStateManager::Instance()->Undo();
    save();
    EXPECT_FALSE(isKept("hat003"));

    auto suit = KeepSuit({{ClothType::Toushi, "hat001"}});
    local.Make("user/mouldData", "delay=0.4&times=1");
    Editor()->ChangeDingzhiCloth(suit);
    // Set by hand because the suit's clothes are still on their way and may not have counted as a
    // change yet. With haveChange false, the wait in save would be over at once, before anything
    // was kept.
    Editor()->haveChange = true;
    save();
    EXPECT_TRUE(isKept("hat001"));
}

TEST_F(CharacterEditorTest, ASuitIsKeptWithWhatWasTappedLast) {
    using VantaClient::WebRequestUtility;
    auto suit = KeepSuit({{ClothType::Toushi, "hat001"}});
    // The clothes of the suit take 0.4 s, and the dialog is confirmed before that. Keeping the
    // look has to wait for them, or the new suit would hold what the avatar wore earlier.
    local.Make("user/mouldData", "delay=0.4&times=1");
    Editor()->ChangeDingzhiCloth(suit);
    Editor()->StartUploadDingzhi();
    auto dialog = Node::FindBehaviour<SuiitDialogView>();
    dialog->ThisNode().GetBelow<engine::InputField>()->SetText("Rainy Sunday");
    dialog->ClickConfirmBtn();
    Await([] { return !Manager().IsDressing(); });
    std::string kept;
    // The dialog doesn't tell when it is done, so the list of suits is asked for every 0.1 s until
    // one has the name that was typed.
    Await([&] {
        WebRequestUtility::UserMouldSuitCustom([&] {
            for (const auto& one : VantaClient::ElementModule::Instance()->CustomWearList)
                if (one->mould_name == "Rainy Sunday")
                    kept = one->mould_id;
        });
        Run(0.1);
        return !kept.empty();
    });
    std::optional<std::string> look;
    WebRequestUtility::UserMouldData(kept, Callback<Shared<VantaClient::UserMouldCustomData>>(
                                               [&](const auto& data) { look = data->mould_wear; }));
    Await([&] { return look.has_value(); });
    EXPECT_TRUE(look->contains("hat001"));
}

TEST_F(CharacterEditorTest, WhatIsTappedWhileASuitIsOnItsWayStaysOn) {
    // The suit has a dress and a hat, and the tee tapped meanwhile can't be worn with the dress.
    // So when the suit arrives, its hat is put on, but its dress has to give way to the later tee.
    auto suit = KeepSuit({{ClothType::Lianyiqun, "fe_dr027"}, {ClothType::Toushi, "hat001"}});
    local.Make("user/mouldData", "delay=0.4&times=1");
    Editor()->ChangeDingzhiCloth(suit);
    Run(0.1);
    Cell("Cloud tee")->SetOn(true);
    Await([] { return Wears(ClothType::Toushi); });
    EXPECT_FALSE(Wears(ClothType::Lianyiqun)) << "an earlier tap takes off a later one's tee";
    EXPECT_TRUE(Wears(ClothType::Shangyi));

    local.Make("user/mouldData", "delay=0.4&times=1");
    Editor()->ChangeDingzhiCloth(suit);
    // The same race with a whole character: it was chosen after the suit, so the clothes of the
    // suit may not replace it when they come.
    Manager().ChangeBodyClothing(Manager().testPlayer, "zombie_girlA", ClothType::SpecialModel, "",
                                 {}, {}, false);
    Await([] { return !Manager().IsDressing(); });
    EXPECT_TRUE(Wears(ClothType::SpecialModel)) << "or a whole character";
}

TEST_F(CharacterEditorTest, NothingIsSavedWhileAnotherLookIsPutOn) {
    Editor()->AddState("");
    ASSERT_TRUE(engine::Touch::Tap("saveBtn"));
    Await([] { return !Editor()->haveChange; });
    Run(0.1);
    // Shows that the button can be reached once the save is over. Only so does the check further
    // down prove that it is the other look that keeps it out of reach.
    EXPECT_TRUE(engine::Touch::CanReach(At("saveBtn")));
    local.Make("user/mouldData", "delay=0.3&times=1");
    bool isWorn = false;
    VantaClient::WebRequestUtility::UserMouldUse(VantaClient::ElementModule::Instance()->CurMouldId,
                                                 Gender::Both, [&] { isWorn = true; });
    Run(0.1);
    EXPECT_FALSE(engine::Touch::CanReach(At("saveBtn"))) << "it would be saved over that one";
    Await([&] { return isWorn; });
}

TEST_F(CharacterEditorTest, EachSliderThatWasLetGoIsAStep) {
    ChooseKind(ECharacterTopFuntionType::Body, int(FaceType::Xiazhi));
    Await([] { return Shows("Big feet"); });
    Run(0.1);
    // The sliders are there only in this mode. The refresh after it must leave them open, as the
    // same refresh follows a purchase.
    Editor()->ChangeZidingyi(true);
    Editor()->mView->RefreshCurElementType(); // something was bought when it was saved
    Await([] { return engine::Touch::CanReach(At("saveBtn")).has_value(); });
    auto role = Manager().testPlayer;
    auto thighs = [&] { return role->bodyData->bodyList[9]->floatValue; };
    auto calves = [&] { return role->bodyData->bodyList[10]->floatValue; };
    std::vector<Ref<engine::Slider>> sliders;
    for (const auto& slider : At("sliderlist")->GetAllBelow<engine::Slider>())
        sliders.push_back(slider);
    ASSERT_EQ(sliders.size(), 3u);
    // A finger that goes down on the knob and up again leaves the value as it was, so there may be
    // no step and nothing to save. The touch 150 pixels beside it does move the knob, and has to
    // count.
    ASSERT_TRUE(engine::Touch::Tap(sliders[0]->ThisNode().FindDeep("Knob")));
    EXPECT_FALSE(Editor()->haveChange) << "a finger that only rested";
    EXPECT_FALSE(CanUndo());
    engine::Touch::Down(engine::Canvas::ToPixel(*sliders[0]->ThisNode().FindDeep("Knob"), {}) +
                        Vector2{150, 0});
    engine::Touch::Up();
    EXPECT_TRUE(CanUndo()) << "a tap is a step, too";
    // Takes the tap back, so that the steps from here on are just the drags: first the thighs,
    // then the calves.
    CostomRoleStateManager::Instance()->Undo();
    for (int i : {0, 1}) {
        auto dragged =
            engine::Touch::Drag(sliders[i]->ThisNode().FindDeep("Knob"), Vector2{150, 0});
        ASSERT_TRUE(dragged) << dragged.error();
    }
    EXPECT_GT(thighs(), 1);
    EXPECT_GT(calves(), 1);
    EXPECT_TRUE(Editor()->haveChange) << "Back would leave without a question";
    const float thick = thighs();

    const Vector2 knob = engine::Canvas::ToPixel(*sliders[2]->ThisNode().FindDeep("Knob"), {});
    // A second finger drags the third slider and stays down while another finger taps Undo. The
    // drag that isn't finished counts as the last step: its slider returns to the middle and the
    // calves keep their shape. Letting go afterwards may not add a step, as that would leave
    // nothing to redo.
    engine::Touch::Down(knob, 2);
    engine::Touch::Move(knob + Vector2{150, 0}, 2);
    Run(0.1);
    ASSERT_TRUE(engine::Touch::Tap("Undo"));
    engine::Touch::Up(2);
    Run(0.1);
    EXPECT_NEAR(sliders[2]->Value(), 0.5f, 0.01) << "what a thumb holds is the last step";
    EXPECT_GT(calves(), 1);
    EXPECT_TRUE(CostomRoleStateManager::Instance()->CanRedo());

    // The third slider is already back, so this step is the calves and the next one the thighs. A
    // value of 1 is the shape from before the drags, and 0.5 is the place of its knob.
    CostomRoleStateManager::Instance()->Undo();
    EXPECT_NEAR(calves(), 1, 0.001);
    EXPECT_NEAR(thighs(), thick, 0.001) << "all sliders go back at once";
    EXPECT_NEAR(sliders[1]->Value(), 0.5f, 0.01) << "the slider doesn't follow";
    CostomRoleStateManager::Instance()->Undo();
    EXPECT_NEAR(thighs(), 1, 0.001);
    EXPECT_FALSE(CanUndo());
}

TEST_F(CharacterEditorTest, NobodyIsAskedAboutWhatTheyTookBack) {
    auto states = CostomRoleStateManager::Instance();
    // Stands for any change of the look: it adds a step without altering a garment, which is
    // enough for haveChange.
    auto change = [] { Editor()->AddState(""); };
    change();
    states->Undo();
    EXPECT_FALSE(Editor()->haveChange);
    states->Redo();
    EXPECT_TRUE(Editor()->haveChange);
    change();
    ASSERT_TRUE(engine::Touch::Tap("saveBtn"));
    Await([] { return !Editor()->haveChange; });
    // haveChange compares the step that is shown with the one that was saved. The save was made at
    // step 2, so going back to step 1 is a change, although nothing new was done, and returning to
    // step 2 is none.
    states->Undo();
    EXPECT_TRUE(Editor()->haveChange) << "the later look is the saved one";
    states->Redo();
    EXPECT_FALSE(Editor()->haveChange);

    local.Make("user/mouldSave", "delay=0.3&times=1");
    change();
    ASSERT_TRUE(engine::Touch::Tap("saveBtn"));
    Run(0.1);
    // Step 3 is on its way to the server while the user goes back to step 2. The answer makes step
    // 3 the saved one, so there is still a difference after it.
    states->Undo();
    EXPECT_TRUE(Editor()->haveChange) << "what is being saved isn't what they see";
    Wait(0.6);
    EXPECT_TRUE(Editor()->haveChange);
}

// At their first look, users have no way back yet, only one on.
TEST_F(CharacterEditorTest, WhoIsCalledAwayFromTheirFirstLookCanKeepIt) {
    // The fixture has opened the editor as for somebody who already has a look, so it is left
    // first and then opened with true.
    Editor()->Leave({});
    SendMessage(GameCustomEvent::OPEN_CHARACTER_VIEW, true);
    Await([] { return Manager().testPlayer && !Cells().empty(); });
    Run(0.1);
    Editor()->AddState("");
    bool hasGone = false;
    // With a change that isn't saved, what was to be done next is held back behind the question.
    // It goes on after the tap on Save, once the look is kept.
    Editor()->Ask([&] { hasGone = true; });
    EXPECT_FALSE(hasGone);
    Run(0.3);
    ASSERT_TRUE(engine::Touch::Tap("UGUI/UILayerPop/LeaveQuestion/Box/Buttons/Save"));
    Await([&] { return hasGone; });
    EXPECT_FALSE(Editor()->haveChange);
}

// Their team may go into a game that is only a page over the hub.
TEST_F(CharacterEditorTest, WhoIsTakenAwayFindsTheTabBehindItAgain) {
    Editor()->Leave({});
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::NewMainController,
                                                               "NewMainController");
    SendMessage(GameCustomEvent::OPEN_NEW_MAIN);
    auto hub = NewMainController::GetInstance();
    // The hub hides itself for the editor. When the editor is left from outside, without its own
    // Back, the hub has to be shown again by the same way out.
    hub->OpenFaceEdit();
    EXPECT_FALSE(hub->IsShown());
    std::string told;
    engine::Device::OnCall("taEvent", [&](const std::vector<Json>& arguments) {
        told += arguments[0].AsText() + " ";
        return Json();
    });
    PalluSDK::PalluPlatformSDK::GetInstance()->mSDKIsInit = true;
    Editor()->Leave({});
    EXPECT_TRUE(hub->IsShown());
    // Each event that is told is followed by a space, so a longer name that merely begins like
    // this one wouldn't do.
    EXPECT_TRUE(told.contains("face_out_time ")) << told;
}

TEST_F(CharacterEditorTest, ThePaletteKeepsOnlyWhatIsConfirmed) {
    ChooseKind(ECharacterTopFuntionType::Face, int(FaceType::Hair));
    Await([] { return Shows("Bob"); });
    auto hair = [] { return Manager().testPlayer->bodyData->colorList[int(FaceType::Hair)]; };
    const Vector4 natural = hair();
    // InitColor answers whether the hair has a colour to start from. A colour list entry of four
    // zeros means that it has none.
    EXPECT_EQ(Editor()->InitColor(), natural != Vector4());
    // The false marks a colour as tried. Cancel returns to the last one that was kept and leaves
    // no step, while Confirm keeps it and adds one.
    Editor()->ChangeColor(1, 0, 0, false);
    Editor()->CancelColor();
    Await([&] { return hair() == natural; });
    EXPECT_FALSE(CanUndo());
    Editor()->ChangeColor(0, 0, 1, false);
    Editor()->ConfirmColor();
    EXPECT_TRUE(CanUndo());
    EXPECT_TRUE(Editor()->InitColor());
    Editor()->ChangeColor(1, 0, 0, false);
    // Red was tried after blue had been confirmed, so it is blue that comes back, and not the
    // natural colour from before.
    Editor()->CancelColor();
    EXPECT_EQ(hair(), Vector4(0, 0, 1, 1));
    Tap(At("customColorBtn"));
    Editor()->ChangeColor(1, 0, 0, false);
    // Leaving the page with the palette open has to count as Cancel, since its own button is out
    // of reach afterwards.
    Editor()->SwitchTopFunction(ECharacterTopFuntionType::Cloth); // as a tap on the shirt does
    EXPECT_EQ(hair(), Vector4(0, 0, 1, 1)) << "a colour stays that was only tried";

    ChooseKind(ECharacterTopFuntionType::Face, int(FaceType::Hair));
    Tap(At("customColorBtn"));
    Editor()->ChangeColor(1, 0, 0, false);
    // Hiding takes the avatar away and showing builds it again from the look that was remembered.
    // The red that was only tried may not have got into that look.
    Editor()->mView->Hide(); // the shop's page covers it
    Editor()->mView->Show();
    Await([] { return Manager().testPlayer && !Manager().IsDressing(); });
    EXPECT_EQ(hair(), Vector4(0, 0, 1, 1));
}

TEST_F(CharacterEditorTest, AnotherHaircutHasTheColourThatIsKept) {
    ChooseKind(ECharacterTopFuntionType::Face, int(FaceType::Hair));
    Await([] { return Cell("Bob") && Cell("Ponytail"); });
    auto worn = [] {
        // Until a haircut is loaded there may be no node for it, and then there is no renderer to
        // return.
        auto hair =
            Manager().testPlayer->Get<VantaClient::CombineSkinMesh>()->GetFace(FaceType::Hair);
        return hair ? hair->GetBelow<engine::Renderer>(Inactive::Include) : nullptr;
    };
    auto choose = [&](const char* name) {
        // The renderer is compared with the one before, as the old hair can stay on until the new
        // one is there. Waiting for just any hair would end too early.
        const auto before = worn();
        Cell(name)->SetOn(true);
        Await([&] { return worn() && worn() != before; });
    };
    choose("Bob");
    Editor()->ChangeColor(1, 0, 0, true); // as a tap on a dot does
    choose("Ponytail");
    // The new haircut has its own material, so the red has to be put on it again. Comparing the
    // hex texts leaves out tiny differences between floats.
    EXPECT_EQ(worn()->GetMaterial()->GetColour("_BaseColor").ToHex(), Colour(1, 0, 0).ToHex());
}

TEST_F(CharacterEditorTest, ColoursCanBeChosenAgainAfterOthers) {
    ChooseKind(ECharacterTopFuntionType::Face, int(FaceType::Hair));
    Await([] { return Shows("Bob"); });
    auto hair = [] { return Manager().testPlayer->bodyData->colorList[int(FaceType::Hair)]; };
    const auto dot = At("ColorPanel")->FindDeep("3");
    const Vector4 natural = hair();
    Tap(dot);
    const Vector4 copper = hair();
    EXPECT_NE(copper, natural);
    CostomRoleStateManager::Instance()->Undo();
    // The mark has to go with the colour. A toggle that stayed on wouldn't change at the next tap,
    // and the dot couldn't be chosen again.
    EXPECT_FALSE(dot->Get<engine::Toggle>()->IsOn()) << "it has another colour";
    Tap(dot);
    EXPECT_EQ(hair(), copper) << "after a step back";

    Tap(At("customColorBtn"));
    EXPECT_TRUE(BackKey::Button() == At("cancelBtn")->Get<engine::Button>())
        << "the phone's back key leaves the editor";
    const auto preset = At("TiaoSeBan")->FindDeep("systemColorList")->Child(8);
    Tap(preset);
    const Vector4 chosen = hair();
    EXPECT_NE(chosen, copper);
    // A mixed colour takes the place of the preset, although the preset was the last one tapped.
    // Tapping it again has to work, just as after a step back.
    Tap(At("TiaoSeBan")->FindDeep("Saturation"));
    EXPECT_NE(hair(), chosen);
    Tap(preset);
    EXPECT_EQ(hair(), chosen) << "after a mixed one";
    // The preset was only tried in the palette, so Cancel returns to the copper that the dot had
    // set. After that the palette opens anew and may not take the preset for one that is already
    // chosen.
    Tap(At("cancelBtn"));
    Await([&] { return hair() == copper; });
    Tap(At("customColorBtn"));
    Tap(preset);
    EXPECT_EQ(hair(), chosen) << "when the palette opens anew";
    Tap(At("cancelBtn"));
    ChooseKind(ECharacterTopFuntionType::Face, int(FaceType::EyeBrow));
    Tap(At("customColorBtn"));
    // The first six digits are the colour without its alpha. The brows need their own colour to
    // start from, not the last one picked for the hair.
    EXPECT_EQ(At("TiaoSeBan")->GetBelow<ColorPick>()->Picked().ToHex().substr(0, 6), "804040")
        << "that was tried on the hair";
}

TEST_F(CharacterEditorTest, WhatIsWornIsMarkedAndNotItsOtherColours) {
    Manager().ChangeBodyClothing(Manager().testPlayer, "fe_top006", ClothType::Shangyi, "", {}, {},
                                 false);
    // The marks depend on what is worn, so the garment has to have arrived before they are set.
    Await([] { return !Manager().testPlayer->Get<VantaClient::CombineSkinMesh>()->IsAwaiting(); });
    Editor()->mView->MarkWorn();
    std::vector<std::string> marked;
    for (const auto& cell : At("OldElementList")->GetAllBelow<engine::Toggle>())
        if (cell->IsOn())
            marked.push_back(cell->ThisNode().Find("Name")->Get<engine::Label>()->Text());
    // The whole list is compared, so a second mark on the same hoodie in another colour fails as
    // well as a missing one.
    EXPECT_EQ(marked, std::vector<std::string>{"Clover hoodie"});
}

TEST_F(CharacterEditorTest, AGarmentThatComesAfterAStepBackStaysOff) {
    auto wardrobe = Manager().testPlayer->Get<VantaClient::CombineSkinMesh>();
    Editor()->AddState("");
    // Announces a hat without tapping a cell, so that it is surely still awaited at the step back.
    // Undo returns to a look without a hat, and when the hat has loaded it must be dropped instead
    // of put on.
    wardrobe->Expect(ClothType::Toushi, "hat003", ""); // the hat is on its way
    CostomRoleStateManager::Instance()->Undo();
    Await([&] { return !wardrobe->IsAwaiting(); });
    EXPECT_FALSE(wardrobe->Wanted().contains(ClothType::Toushi));
}

// A page may cover the editor for a while, as the shop's does.
TEST_F(CharacterEditorTest, WhatWasntSavedOutlastsAnotherPage) {
    ChooseKind(ECharacterTopFuntionType::Cloth, int(ClothType::Toushi));
    Await([] { return Shows("Straw hat"); });
    auto hat = [] {
        auto role = Manager().testPlayer;
        // There is no avatar while another page covers the editor. The model is then an empty
        // text, which lets Await ask while the avatar is being built.
        auto worn = role ? role->Get<VantaClient::CombineSkinMesh>()->Wanted()
                         : Map<ClothType, VantaClient::CombineSkinMesh::Garment>();
        return worn.contains(ClothType::Toushi) ? worn[ClothType::Toushi].model : "";
    };
    for (const auto& cell : At("OldElementList")->GetAllBelow<engine::Toggle>())
        if (cell->ThisNode().Find("Name")->Get<engine::Label>()->Text() == "Straw hat")
            cell->SetOn(true);
    // The hat is wanted as soon as it is tapped, but its step may come later. Hiding the page
    // between the two would leave nothing to undo.
    Await([&] { return hat() == "hat003" && CanUndo(); });
    Editor()->mView->Hide();
    EXPECT_FALSE(Manager().testPlayer);
    // The new avatar has to be dressed from the look that wasn't saved, and not from the one the
    // server has. The steps must work on it too: the hat is taken off once more, and Undo brings
    // it back.
    Editor()->mView->Show();
    Await([&] { return hat() == "hat003"; });
    EXPECT_TRUE(Editor()->haveChange);
    Editor()->RemoveCloth(int(ClothType::Toushi));
    Editor()->AddState("");
    CostomRoleStateManager::Instance()->Undo();
    Await([&] { return hat() == "hat003"; });
}

TEST_F(CharacterEditorTest, TheSameListIsThereOnceAnotherPageIsGone) {
    const auto view = Editor()->mView;
    view->ShowKind(ECharacterTopFuntionType::Cloth, VantaClient::ECustomStyple::Cloth,
                   int(ClothType::Toushi));
    Await([] { return Shows("Straw hat"); });
    HiddenPages card;
    // Stands for a page that covers everything for a moment. The kind chosen before has to be
    // filled again afterwards, instead of the one the editor opens with.
    card.Hide({});
    EXPECT_FALSE(view->ChickIsShow());
    card.Show();
    Wait(0.5); // the list is filled anew
    Await([] { return Shows("Straw hat"); });
}

TEST_F(CharacterEditorTest, WhatIsWornStaysMarked) {
    ChooseKind(ECharacterTopFuntionType::Cloth, int(ClothType::Toushi));
    Await([] { return Shows("Straw hat"); });
    Run(0.1);
    ASSERT_TRUE(engine::Touch::Tap(&Cell("Straw hat")->ThisNode()));
    Await([] { return Wears(ClothType::Toushi) && CostomRoleStateManager::Instance()->CanUndo(); });
    Run(0.1);
    EXPECT_TRUE(Cell("Straw hat")->IsOn());
    ASSERT_TRUE(engine::Touch::Tap(&Cell("Straw hat")->ThisNode()));
    Run(0.2);
    // What a second tap does is left open: it may take the hat off or leave it on. The mark and
    // the avatar only have to agree about it.
    EXPECT_EQ(Cell("Straw hat")->IsOn(), Wears(ClothType::Toushi))
        << "the mark says another thing than the avatar";
}

TEST_F(CharacterEditorTest, ABackdropThatIsKnownLateIsMarked) {
    ChooseKind(ECharacterTopFuntionType::Scene, UICharacterModel::Studios);
    Await([] { return Shows("Party"); });
    // The name of the backdrop is set after the cells are there, as when the user's data comes
    // late. The list was filled without a mark, so SetUserModelInfo has to lead to one.
    Manager().own.Bg3DName = "backdrop_party";
    Manager().SetUserModelInfo();
    Run(0.1);
    EXPECT_TRUE(Cell("Party")->IsOn());
}

TEST_F(CharacterEditorTest, ATapOnTheFaceEndsTheColourOfTheHair) {
    // Goes to the first tab and then to the face by its label, so that the hair is chosen through
    // the tabs, as a finger would do it, and the tap on the avatar finds the editor in its usual
    // state.
    Editor()->mView->RefreshElementTypeToggle(0);
    Run(0.3);
    for (const auto& tab :
         Node::FindInWorld("TopFunctionListContent")->GetAllBelow<engine::Toggle>())
        if (tab->ThisNode().Find("Label")->Get<engine::Label>()->Text() == "Face")
            tab->SetOn(true);
    Run(0.3);
    Editor()->mView->RefreshElementTypeToggle(2); // the tab for hair
    Await([] { return Shows("Bob"); });
    auto hair = [] { return Manager().testPlayer->bodyData->colorList[int(FaceType::Hair)]; };
    auto eyes = [] { return Manager().testPlayer->bodyData->colorList[int(FaceType::Eye)]; };
    const Vector4 before = hair(), eyesBefore = eyes();
    Tap(At("customColorBtn"));
    Editor()->ChangeColor(1, 0, 0, false);
    Wait(0.6); // the camera looks at the hair
    auto role = Manager().testPlayer;
    Ref<Node> eye = role->ThisNode().FindDeep("EyeLeft");
    ASSERT_TRUE(eye);
    auto camera = CameraController::GetInstance()->GetCamera();
    // The point is given in the eye's own coordinates and turned into a pixel by the camera. This
    // has to follow the wait for the camera, since the pixel would be wrong if it still moved.
    const Vector3 pixel = camera->WorldToScreen(eye->PointToWorld({0.125f, 0.055f, 0.29f}));
    engine::Touch::Down({pixel.x, pixel.y});
    Run(0.05);
    engine::Touch::Up();
    Run(0.3);
    EXPECT_EQ(Model()->CurType()->typeid_, int(FaceType::Eye)) << "the tap hit something else";
    EXPECT_EQ(hair(), before) << "a colour stays that was only tried";
    EXPECT_FALSE(Node::FindInWorld("TiaoSeBan")) << "the palette stays open";
    // Reached only if the check before it has failed. It then tells whether the palette that
    // stayed open works on the eyes now.
    if (auto palette = Node::FindInWorld("TiaoSeBan"); palette && palette->IsActive()) {
        Editor()->ChangeColor(0, 1, 0, false);
        EXPECT_EQ(eyes(), eyesBefore) << "the palette of the hair dyes the eyes";
    }
}

TEST_F(CharacterEditorTest, AStudioOutlastsAnotherPage) {
    // An empty backdrop is saved first, so that the studio chosen next differs from what the
    // server has. If the page took its backdrop from there when it is shown again, the studio
    // would be gone.
    Manager().ChangeBg("");
    Manager().SaveUserModelInfo();
    Wait(0.5);
    Manager().Change3DBg("studio");
    Editor()->haveChange = true;
    Editor()->mView->Hide();
    Editor()->mView->Show();
    Await([] { return bool(Manager().testPlayer); });
    Wait(0.5);
    EXPECT_EQ(Manager().own.Bg3DName, "studio");
}

TEST_F(CharacterEditorTest, TheHubShowsTheBackdropFromSideToSide) {
    // Three to four is wide for its height, so the sides of a backdrop come into sight sooner than
    // on a narrow phone.
    engine::Window::SetSize(1536, 2048);
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::NewMainController,
                                                               "NewMainController");
    auto lookFromHub = [](const char* name) {
        Editor()->Leave({});
        SendMessage(GameCustomEvent::OPEN_NEW_MAIN);
        auto backdrop = Node::FindInWorld("Stage")->Find(name);
        Await([&] { return backdrop->IsActive(); });
        auto camera = CameraController::GetInstance()->GetCamera();
        for (float height : {0.f, 2.f}) {
            const Vector3 side = backdrop->Find("sheet")->PointToWorld({-5, height, 0});
            // The point at x -5 stands for the left edge of the sheet, and is tried at the ground
            // and two units up. A pixel of 0 or less means that the edge is at or beyond the
            // border of the screen, for the flat backdrop as for the one in 3D.
            EXPECT_LE(camera->WorldToScreen(side).x, 0) << name;
        }
    };
    Manager().ChangeBg("backdrops/love.jpg");
    lookFromHub("bj");
    SendMessage(GameCustomEvent::OPEN_CHARACTER_VIEW, false);
    Await([] { return bool(Manager().testPlayer); });
    Manager().Change3DBg("backdrop_party");
    lookFromHub("Bj3D");
}

TEST_F(CharacterEditorTest, AllOfSomebodyIsSeenAboveTheSheetOfALowScreen) {
    engine::Window::SetSize(1080, 1800);
    Manager().ChangeCustomCamera(ECustomStyple::Cloth, FaceType::Body);
    auto photo = engine::MakeTexture(engine::Image(9, 20)); // as wide and high as a usual phone
    auto backdrop = Manager().renderScene->Find("bj");
    backdrop->Get<StageBackdrop>()->ShowPhoto(photo);
    auto camera = CameraController::GetInstance()->GetCamera();
    const Node& page = *Node::FindInWorld("Sheet");
    // The upper edge of the sheet in pixels, counted from below. What the user is to see of the
    // avatar has to lie between this and the 1800 of the screen.
    const float low = engine::Canvas::ToPixel(page, page.Rectangle().Area().High()).y;
    auto isWhole = [&] {
        const Vector3 feet = Manager().testPlayer->ThisNode().Position();
        const Vector3 top = Manager().testPlayer->GetBonePos("Bip001 HeadNub")->Position();
        return camera->WorldToScreen(feet).y > low && camera->WorldToScreen(top).y < 1800;
    };
    Wait(0.6);
    EXPECT_TRUE(isWhole());
    // A shift of nothing and a zoom by 1 still go through the camera's limits. Those may not push
    // it away from the view that shows somebody whole.
    Manager().camera.MoveCamera({}); // two fingers that rest leave it where it is
    Manager().camera.ZoomCamera(1);
    EXPECT_TRUE(isWhole());
    const Node& sheet = *backdrop->Find("sheet");
    EXPECT_LE(camera->WorldToScreen(sheet.PointToWorld({-5, 0, 0})).x, 0) << "it ends beside them";
    auto wide = engine::MakeTexture(engine::Image(16, 9));
    backdrop->Get<StageBackdrop>()->ShowPhoto(wide);
    // A photo that is wider than high has to be fitted in another way. Its middle must stay above
    // the sheet, as otherwise just its upper half would be seen.
    EXPECT_GT(camera->WorldToScreen(sheet.PointToWorld({0, 0.5f, 0})).y, low) << "it is all sky";
    Destroy(photo);
    Destroy(wide);
}

TEST_F(CharacterEditorTest, WhatIsShapedIsSeenAboveTheSheet) {
    using engine::HumanBone;
    auto camera = CameraController::GetInstance()->GetCamera();
    const Node& page = *Node::FindInWorld("Sheet");
    const float low = engine::Canvas::ToPixel(page, page.Rectangle().Area().High()).y;
    // Each part that can be shaped is stood for by a bone in it. The view of that part has to hold
    // the bone between the edge of the sheet and the top of the screen.
    const std::vector<std::pair<FaceType, HumanBone>> parts = {
        {FaceType::Breast, HumanBone::Chest},
        {FaceType::Top, HumanBone::LeftHand},
        {FaceType::Yaotun, HumanBone::Hips},
        {FaceType::Xiazhi, HumanBone::LeftFoot}};
    for (const auto& [part, bone] : parts) {
        Manager().ChangeCustomCamera(ECustomStyple::Body, part);
        Wait(0.6);
        auto there = Manager().testPlayer->Get<engine::Animator>()->Bone(bone);
        ASSERT_TRUE(there) << EnumName(part);
        const float height = camera->WorldToScreen(there->Position()).y;
        EXPECT_GT(height, low) << EnumName(part);
        EXPECT_LT(height, engine::Device::ScreenSize().y) << EnumName(part);
    }
}

// Two thumbs, as on two sliders, or one that scrolls while the other taps.
TEST_F(CharacterEditorTest, FingersOnTheSheetLeaveTheCameraAlone) {
    Wait(0.6);
    auto camera = CameraController::GetInstance()->GetCamera();
    const float size = camera->size;
    // Makes sure that the fingers start on the sheet. Beside it they would be meant for the
    // camera, and the test would prove nothing.
    ASSERT_TRUE(engine::Pointers::At({300, 500})->IsUnder(*Node::FindInWorld("Sheet")));
    engine::Touch::Down({300, 500}, 1);
    engine::Touch::Down({500, 500}, 2);
    for (int i = 1; i <= 20; ++i) {
        engine::Touch::Move({300, 500.f - float(i)}, 1);
        // The first finger goes up by 20 pixels while the second goes from x 500 to 900. Their
        // distance grows from 200 to about 600, which would be a strong zoom if the camera took
        // the two for a pinch.
        engine::Touch::Move({500.f + 20 * float(i), 500}, 2);
        Run(0.02);
    }
    engine::Touch::Up(1);
    engine::Touch::Up(2);
    Run(0.3);
    EXPECT_NEAR(camera->size, size, 0.01f);
}

TEST_F(CharacterEditorTest, APoseLastsAlsoAfterALookAtTheFace) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                               "AniController");
    auto role = Manager().testPlayer;
    // A shorter interval lets the head's look-at come round within the waits of half a second, so
    // a pose that it ended would be noticed.
    role->Get<RoleHeadLookAt>()->interval = 0.3f;
    auto isPosing = [&] { return role->Get<engine::Animator>()->Now().state == "reserved"; };
    auto pose = Create<ElementListData>();
    pose->prefab_name = "hurray";
    Manager().ChangeAni(pose);
    Await(isPosing);
    Wait(0.5);
    EXPECT_TRUE(isPosing());
    // For the face the avatar has to hold still, so the pose stops there. It isn't forgotten,
    // though: the view of the clothes has to start it again without another choice.
    Manager().ChangeCustomCamera(ECustomStyple::NieLian, FaceType::Nose);
    Wait(0.3);
    EXPECT_FALSE(isPosing()) << "the face moves about";
    Manager().ChangeCustomCamera(ECustomStyple::Cloth, FaceType::Body);
    Await(isPosing);
    Wait(0.5);
    EXPECT_TRUE(isPosing());
}

TEST_F(CharacterEditorTest, ASuitIsKeptAlsoIfTheEditorClosesMeanwhile) {
    // The upload takes 0.5 s and the editor closes after 0.3 s, in the middle of it. The avatar is
    // gone by then, so the rest of the saving may not need it, and the callback still has to be
    // called.
    local.Make("upload/uploadMould", "delay=0.5&times=1");
    bool isKept = false;
    ScreenShootManager::GetInstance()->SaveCustomSuit("Rainy Sunday", [&] { isKept = true; });
    Wait(0.3);
    SendMessage(GameCustomEvent::CLOSE_CHARACTER_VIEW);
    Run(0.1);
    EXPECT_FALSE(Manager().testPlayer);
    Await([&] { return isKept; });
}

TEST_F(CharacterEditorTest, ARefusedSuitsNameIsThereTheNextTime) {
    AllowErrors("code:7");
    Editor()->StartUploadDingzhi();
    auto dialog = Node::FindBehaviour<SuiitDialogView>();
    auto input = dialog->ThisNode().GetBelow<engine::InputField>();
    // Opens the dialog again right after confirming, at a time when the refusal can't have come
    // yet. The field has to be empty then, as the name isn't refused so far.
    auto nameNext = [&](const std::string& typed) {
        input->SetText(typed);
        dialog->ClickConfirmBtn();
        Editor()->StartUploadDingzhi();
    };
    // Keeping a suit takes two questions, the picture and then the look. A refusal of either has
    // to give the name back.
    for (const char* path : {"upload/uploadMould", "user/mouldSave"}) {
        SCOPED_TRACE(path);
        local.Make(path, "refuse=7&times=1");
        nameNext("Rainy Sunday");
        EXPECT_EQ(input->Text(), "") << "it is on its way";
        Await([&] {
            // The field is filled when the dialog opens, so it is opened anew each time to see
            // whether the name has returned.
            Editor()->StartUploadDingzhi();
            return input->Text() == "Rainy Sunday";
        });
    }
}

TEST_F(CharacterEditorTest, WhatTheShopHasSoldHasNoPriceAnyMore) {
    Shared<ElementListData> offer;
    for (const auto& kind :
         Model()->All<UICharacterModel::Kind>(UICharacterModel::CurElementTypeList)) {
        bool isThere = false;
        // Looks for the first element that is for sale and not yet owned. The callback writes to
        // variables of this loop, so its answer is awaited before the next kind is asked for.
        auto take = [&](const UICharacterModel::Elements& clothes) {
            isThere = true;
            for (const auto& one : clothes)
                if (!offer && !one->haved && !one->goods_id.empty())
                    offer = one;
        };
        Model()->GetElement(kind, 1, Callback<UICharacterModel::Elements>(take), {});
        Await([&] { return isThere; });
    }
    ASSERT_TRUE(offer);
    int changes = 0;
    Watcher::On(UICharacterModel::OffersChanged, [&] { ++changes; });
    // Sends the news of a purchase without buying anything, so that all that follows comes from
    // the model's listener and not from an answer of the server.
    Watcher::Dispatch(GoodsOrder::Bought, {std::string(offer->goods_id)});
    EXPECT_EQ(changes, 1) << "the model is initialised twice, and may not listen twice";
    EXPECT_TRUE(offer->haved);
    EXPECT_FALSE(Cell(offer->element_name)->ThisNode().Find("Price")->IsActive());
    // The element may not be among the clothes that the client knows. If it is, that entry has to
    // be marked as owned too, since saving goes by it.
    const auto* piece =
        VantaClient::ElementModule::Instance()->ClothDic.Get(offer->elementdata->element_id);
    EXPECT_TRUE(!piece || (*piece)->haved == 1) << "saving the look would buy it again";
}

static void PayForVip(const Callback<Json>& paid) {
    SharedCall::Ask("payment/paymentOrder", {{"charge_id", "vip_30"}, {"charge_num", "1"}},
                    Callback<Json>([=](const Json& reply) {
                        // The second question needs the number from the answer to the first. The
                        // lambda holds a copy of the callback, because this function has returned
                        // by the time that answer comes.
                        SharedCall::Ask("payment/paymentPaid",
                                        {{"cpOrderId", reply["order_data"]["cpOrderId"].AsText()}},
                                        paid, {});
                    }),
                    {});
}

TEST_F(CharacterEditorTest, PricesFollowVip) {
    ChooseKind(ECharacterTopFuntionType::Cloth, int(ClothType::Lianyiqun));
    Await([] { return Price("Lake dress") == "620"; });
    // The news goes out only once the payment is confirmed, so prices asked for because of it are
    // already the lower ones: 496 is 620 less a fifth.
    PayForVip(Callback<Json>([](const Json&) { Watcher::Dispatch(ShopModel::PricesChanged); }));
    Await([] { return Price("Lake dress") == "496"; });
}

// The client isn't told of it.
TEST_F(CharacterEditorTest, VipTimeThatAFriendGaveShowsOnceALookIsSaved) {
    ChooseKind(ECharacterTopFuntionType::Cloth, int(ClothType::Lianyiqun));
    Await([] { return Price("Lake dress") == "620"; });
    ASSERT_TRUE(engine::Touch::Tap(&Cell("Lake dress")->ThisNode()));
    Await([] { return Wears(ClothType::Lianyiqun); });
    bool isPaid = false;
    PayForVip(Callback<Json>([&](const Json&) { isPaid = true; }));
    // The payment has to be over before the save, since it is the answer to the save that lets the
    // client notice VIP. No news is sent here.
    Await([&] { return isPaid; });
    ASSERT_TRUE(engine::Touch::Tap("saveBtn"));
    Await([] { return Price("Lake dress") == "496"; });
}

TEST_F(CharacterEditorTest, TheDotsCountWhatWasBoughtSince) {
    const int before = CountNew();
    bool isBought = false;
    GoodsOrder::Send(GoodsOrder::Of("fe_dr023"),
                     Callback<Shared<GoodsBuy>>([&](const auto&) { isBought = true; }));
    Await([&] { return isBought; });
    // The numbers come with the kinds, so the page is chosen again to have them asked for. One
    // purchase adds exactly one to the count from before.
    Model()->SwitchCurElementType(ECharacterTopFuntionType::Cloth);
    Await([&] { return CountNew() == before + 1; });
}

TEST_F(CharacterEditorTest, AHaircutFromTheShopIsAmongTheOthers) {
    auto chooseHair = [] {
        ChooseKind(ECharacterTopFuntionType::Face, int(FaceType::Hair));
        Await([] { return Shows("Buns"); });
    };
    chooseHair();
    EXPECT_FALSE(Shows("Top knot"));
    bool isBought = false;
    GoodsOrder::Send(GoodsOrder::Of("fe_toufa30"),
                     Callback<Shared<GoodsBuy>>([&](const auto&) { isBought = true; }));
    Await([&] { return isBought; });
    // The list of haircuts was read before the purchase. Closing and opening the page has to drop
    // what was remembered, or the new one would still be missing.
    Editor()->mView->Hide();
    Editor()->mView->Show();
    Await([] { return Manager().testPlayer && Shows("Clover hoodie"); });
    chooseHair();
    EXPECT_TRUE(Shows("Top knot"));
}

// A friend may have given it, or the user bought it on another phone: this one isn't told.
TEST_F(CharacterEditorTest, WhatWasGivenIsTheirsOnceTheEditorOpensAgain) {
    auto isOwned = [] {
        auto cell = Cell("Cloud tee");
        return cell && cell->ThisNode().Find("Owned")->IsActive();
    };
    std::string id;
    // The order needs the number of the goods, which the cell doesn't show, so it is taken from
    // the model's list.
    for (const auto& element : Model()
                                   ->GetData(UICharacterModel::CurElementList)
                                   .As<Shared<CharacterElementListData>>()
                                   ->listData)
        if (element->element_name == "Cloud tee")
            id = element->goods_id;
    bool isBought = false;
    // Asks the server directly instead of going through GoodsOrder::Send, so that the client gets
    // no news of the purchase. That is why the tee isn't marked as owned until the page has been
    // opened again.
    SharedCall::Ask(PROTOCOLS::shopGoodsBuy,
                    {{"goods_list", Json::Array({engine::ToJson(GoodsOrder::Of(id)[0])}).Write()}},
                    Callback<Json>([&](const Json&) { isBought = true; }), {});
    Await([&] { return isBought; });
    EXPECT_FALSE(isOwned());
    const int before = CountNew();
    Editor()->mView->Hide();
    Editor()->mView->Show();
    Await(isOwned);
    EXPECT_EQ(CountNew(), before + 1);
}

TEST_F(CharacterEditorTest, WhatCantBeHadChangesNothing) {
    AllowErrors("lost_hair");
    auto look = [] { return Manager().testPlayer->bodyData; };
    const std::string hair = look()->hair;
    const Vector4 colour = look()->colorList[int(FaceType::Hair)];
    auto element = Create<ElementListData>();
    element->type = ECustomStyple::NieLian;
    element->typeid_ = int(FaceType::Hair);
    element->facedata = Create<VantaClient::UserFaceData>();
    element->facedata->face_prefab = "1:lost_hair";
    element->facedata->face_color = "1:255,0,0,255";
    Editor()->SelectElement(element, {});
    // The look has the new hair at once, before it is loaded. When loading fails, the old hair has
    // to return together with its old colour, and without a step, as nothing has changed for the
    // user.
    EXPECT_EQ(look()->hair, "lost_hair");
    Await([&] { return look()->hair == hair; });
    EXPECT_EQ(look()->colorList[int(FaceType::Hair)], colour) << "the old hair has the new colour";
    EXPECT_FALSE(CanUndo());

    Editor()->SelectElement(element, {});
    const Vector4 green{0, 1, 0, 1};
    // The brows are dyed while the hair is still on its way. Going back may therefore only touch
    // the hair and its colour; putting back the whole look from before would lose the green.
    Manager().testPlayer->ChangeColor(int(FaceType::EyeBrow), green);
    Await([&] { return look()->hair == hair; });
    EXPECT_EQ(look()->colorList[int(FaceType::EyeBrow)], green) << "chosen meanwhile";
}

TEST_F(CharacterEditorTest, TheWordsTakeOffToo) {
    ChooseKind(ECharacterTopFuntionType::Cloth, int(ClothType::Toushi));
    Await([] { return Shows("Straw hat"); });
    Cell("Straw hat")->SetOn(true);
    ASSERT_TRUE(Wears(ClothType::Toushi));
    // The tap goes to the words and not to the button around them. They may not keep it to
    // themselves.
    Tap(Node::FindInWorld("DeleteBtn(Clone)")->Find("Text"));
    EXPECT_FALSE(Wears(ClothType::Toushi));
}

TEST_F(CharacterEditorTest, EachStepBackIsSeen) {
    // Answers each question after 0.3 s with a 404. The pictures are asked for from here, so both
    // garments are held up, and without a picture they still have to be put on.
    TestServer slow([](const TestServer::Question&) {
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
    });
    AllowErrors("404");
    MainAccountData::Instance()->cdn_url = slow.Address("");
    auto putOn = [](ClothType slot, const std::string& model) { // its picture takes a while
        auto element = Create<ElementListData>();
        element->type = ECustomStyple::Cloth;
        element->typeid_ = int(slot);
        element->elementdata = Create<VantaClient::UserClothElementData>();
        element->elementdata->model_prefab = model;
        element->elementdata->model_mapping = "late_" + model + ".png";
        Editor()->SelectElement(element, {});
    };
    putOn(ClothType::Toushi, "hat003");
    putOn(ClothType::Yanjing, "glasses001");
    Await([] { return !Manager().testPlayer->Get<VantaClient::CombineSkinMesh>()->IsAwaiting(); });
    EXPECT_TRUE(CanUndo());
    CostomRoleStateManager::Instance()->Undo();
    // The second garment is chosen while the first is still awaited. If both steps were recorded
    // after both had arrived, they would hold the same look, and Undo would change nothing that
    // can be seen. So at least one of the two has to be off after it.
    EXPECT_FALSE(Wears(ClothType::Toushi) && Wears(ClothType::Yanjing));
}
