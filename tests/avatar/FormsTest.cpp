// The forms for avatars, opened by somebody who has signed in.
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/formshell/UIColorData.h"
#include "avatar/formshell/UIExtension.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Toggle.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "tests/avatar/OnStage.h"
#include "ui/mvc/EnumUIController.h"

using namespace VantaClient;

namespace {

// Opens forms on a stage with a local server, taps what a user would tap, and checks the outcome
// in the manager, the ElementModule or the steps that can be undone. Looks and suits are first
// saved on that server through WebRequestUtility. Many tests then let it refuse or delay one
// request, to see that a late or failed answer doesn't change what was chosen.
class FormsTest : public OnStage {
protected:
    FormsTest() {
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::UICharacterController, "UICharacterController");
    }
    // The first form has to wait for its avatar. With a second form an avatar may be there
    // already, and then the half second is what gives it time to settle.
    void Open(UIFormId id) {
        ASSERT_TRUE(UIExtension::OpenUIForm(id));
        Await([] { return bool(Manager().testPlayer); });
        Run(0.5);
    }
    void Tap(const Ref<Node>& node) {
        // An ASSERT leaves only this method, and the test goes on after it.
        ASSERT_TRUE(node);
        // While something loads, a mask lies over the forms and would take the tap.
        Await([] { return !Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"); });
        auto tapped = engine::Touch::Tap(node);
        ASSERT_TRUE(tapped) << tapped.error();
        Run(0.1);
    }
    // Null when the form isn't open or has no such node, so it can be asked again and again in an
    // Await.
    static Ref<Node> Find(const char* form, const char* name) {
        auto node = Node::FindInWorld(form);
        return node ? node->FindDeep(name) : nullptr;
    }
    // A cell or tab, by what it says.
    static Ref<Node> Cell(const char* list, const std::string& text) {
        // Goes from the label with this text up to the toggle that holds it. A list that isn't
        // open gives null, like a text that isn't in it.
        auto node = Node::FindInWorld(list);
        for (const auto& label :
             node ? node->GetAllBelow<engine::Label>() : List<Ref<engine::Label>>())
            if (label->Text() == text)
                return &label->ThisNode().GetAbove<engine::Toggle>()->ThisNode();
        return {};
    }
    void OpenSuits() { // the list has "First date"
        Open(UIFormId::NewCustomRoleForm);
        Tap(Find("topTypeToggleGroup", "cloth"));
        // The tabs and then the suits appear some time after the tap, so each is awaited before it
        // is used.
        Await([] { return bool(Cell("elementTypeList", "My outfits")); });
        Cell("elementTypeList", "My outfits")->Get<engine::Toggle>()->SetOn(true);
        Await([] { return bool(Cell("Suits", "First date")); });
        Run(0.5);
    }
    static void KeepSuit(const std::string& name, const std::string& clothes) {
        WebRequestUtility::Mould suit;
        suit.mould_name = name;
        suit.mould_wear = clothes;
        // Suits are saved with this source; the tests that save a whole look leave it out.
        suit.source = "2";
        bool isKept = false;
        WebRequestUtility::UserMouldSave(suit, [&] { isKept = true; });
        Await([&] { return isKept; });
    }
    // Fills CustomWearList, which the tests read right after it.
    static void ListSuits() {
        bool isListed = false;
        WebRequestUtility::UserMouldSuitCustom([&] { isListed = true; });
        Await([&] { return isListed; });
    }
    static std::size_t Looks() { return ElementModule::Instance()->CustomMouldImageList.size(); }
};

} // namespace

TEST_F(FormsTest, ASecondTapOnASuitAsksBeforeItIsDeleted) {
    for (const char* name : {"Rainy Sunday", "First date"})
        KeepSuit(name, "{}");
    OpenSuits();
    Tap(Cell("Suits", "First date"));
    // A tap on a suit that isn't chosen chooses it. Only the next tap on the same one asks.
    Tap(Cell("Suits", "Rainy Sunday"));
    EXPECT_FALSE(UIExtension::HasUIForm(UIFormId::DialogForm)) << "another suit was chosen";
    Tap(Cell("Suits", "Rainy Sunday"));
    Run(0.5);
    // "Confirm" is the answer that keeps the suit, and "Cancel" the one that deletes it.
    Tap(Find("DialogForm", "Confirm"));
    Run(0.5);
    EXPECT_TRUE(Cell("Suits", "Rainy Sunday"));
    // The suit is still chosen after the question, so a single tap is enough to ask again.
    Tap(Cell("Suits", "Rainy Sunday"));
    Run(0.5);
    Tap(Find("DialogForm", "Cancel"));
    Await([] { return !Cell("Suits", "Rainy Sunday"); });
    Await([] { return bool(Cell("Suits", "First date")); });
}

TEST_F(FormsTest, TheSuitThatWasChosenLastIsWorn) {
    Open(UIFormId::NewCustomRoleForm);
    for (const char* hat : {"hat001", "hat003"})
        KeepSuit(hat, Format(R"({"clothSave":[{"id":{0},"strValue":"{1}"}]})",
                             int(ClothType::Toushi), hat));
    ListSuits();
    bool isWorn = false;
    const auto& suits = ElementModule::Instance()->CustomWearList;
    ASSERT_EQ(suits.size(), 2u);
    // Only the first answer is late by half a second, so the second suit's data arrives before the
    // first one's.
    local.Make("user/mouldData", "delay=0.5&times=1");
    Manager().SelectCustomSuit(suits[0]->mould_id, {});
    Run(0.1);
    Manager().SelectCustomSuit(suits[1]->mould_id, [&] { isWorn = true; });
    Await([&] { return isWorn; });
    // Longer than the delay: the first suit's answer has come by now, and must not have replaced
    // the second.
    Await([end = Clock::SinceStart() + 0.8] { return Clock::SinceStart() > end; });
    EXPECT_EQ(Manager().testPlayer->Get<CombineSkinMesh>()->Wanted()[ClothType::Toushi].model,
              std::string(suits[1]->mould_name));
}

TEST_F(FormsTest, TheLookThatWasChosenLastIsShown) {
    Open(UIFormId::NewCustomRoleForm);
    std::vector<std::string> looks;
    for (const char* hat : {"hat001", "hat003"}) {
        WebRequestUtility::Mould look;
        look.mould_gender = Gender::Woman;
        look.mould_wear =
            Format(R"({"clothSave":[{"id":{0},"strValue":"{1}"}]})", int(ClothType::Toushi), hat);
        bool isKept = false;
        WebRequestUtility::UserMouldSave(look, [&] { isKept = true; });
        Await([&] { return isKept; });
        // Saving a look makes it the current one, so its id is found here.
        looks.push_back(ElementModule::Instance()->CurMouldId);
    }
    local.Make("user/mouldData", "delay=0.5&times=1&every=2");
    int worn = 0;
    for (const std::string& look : looks) {
        Manager().SelectUserImage(look, Gender::Woman, [&] { ++worn; });
        // The count before is copied and worn is read afresh, so the wait ends with one more
        // callback, and the next look is chosen after this one has been reported.
        Await([&, before = worn] { return worn > before; });
    }
    // Gives answers held back by half a second time to arrive before the check.
    Await([end = Clock::SinceStart() + 0.8] { return Clock::SinceStart() > end; });
    EXPECT_EQ(Manager().testPlayer->Get<CombineSkinMesh>()->Wanted()[ClothType::Toushi].model,
              "hat003");
}

// The look has shoes, which the model hides.
TEST_F(FormsTest, ASuitMayHaveAWholeModel) {
    Open(UIFormId::NewCustomRoleForm);
    KeepSuit("Zombie", R"({"clothSave": [{"id": 28, "strValue": "zombie_girlA"},
                                         {"id": 50, "strValue": "fe_sh004"}]})");
    ListSuits();
    bool isWorn = false;
    Manager().SelectCustomSuit(ElementModule::Instance()->CustomWearList[0]->mould_id,
                               [&] { isWorn = true; });
    // The callback has to come although the shoes are never shown.
    Await([&] { return isWorn; });
    Run(0.5);
    EXPECT_TRUE(
        Manager().testPlayer->Get<CombineSkinMesh>()->HasClothType(ClothType::SpecialModel));
}

TEST_F(FormsTest, AResetLeadsToWhereThisFormBegan) {
    auto editor = UICharacterController::GetInstance();
    auto steps = CostomRoleStateManager::Instance();
    Open(UIFormId::NewCustomRoleForm);
    // Adds a step that could be undone, so there is something for the next form to leave behind.
    editor->AddState("");
    EXPECT_TRUE(steps->CanUndo());
    Open(UIFormId::CustomRoleForm);
    EXPECT_FALSE(steps->CanUndo()) << "to what another form showed";
    editor->AddState("");
    Tap(Find("CustomRoleForm", "Save"));
    Await([&] { return !editor->haveChange; });
    // The form began before the step that was saved, so going back to its beginning differs from
    // the saved look and counts as a change.
    Tap(Find("CustomRoleForm", "Reset"));
    EXPECT_TRUE(editor->haveChange) << "that isn't what was saved";
}

TEST_F(FormsTest, AnotherLookBeginsWithoutTheStepsOfTheLast) {
    auto editor = UICharacterController::GetInstance();
    Open(UIFormId::NewCustomRoleForm);
    editor->AddState("");
    UIExtension::OpenImageCard();
    Await([] { return UIExtension::HasUIForm(UIFormId::ImageCardForm); });
    Run(0.5);
    Tap(Find("ImageCardForm", "New"));
    Run(0.5);
    ASSERT_TRUE(UIExtension::HasUIForm(UIFormId::DialogForm)) << "it isn't saved";
    // "Cancel" goes on without saving, and leads to the choice of a ready look.
    Tap(Find("DialogForm", "Cancel"));
    Await([] { return UIExtension::HasUIForm(UIFormId::SelectSystemCardForm); });
    Run(0.5);
    Tap(Find("Cards", "Content")->Children()[0]);
    // With the new look in place nothing is left to save, and then there must be nothing to undo
    // either.
    Await([&] { return !editor->haveChange; });
    EXPECT_FALSE(CostomRoleStateManager::Instance()->CanUndo()) << "it would be saved as this one";
}

TEST_F(FormsTest, AJumpIntoARoomEndsThem) {
    Open(UIFormId::NewCustomRoleForm);
    // The forms aren't closed by hand; the message alone has to take away both the form and its
    // avatar.
    Watcher::Dispatch(MessageTypes::NewSend_SceneJump);
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("NewCustomRoleForm"));
    EXPECT_FALSE(Manager().testPlayer);
}

// A tap on a chosen suit asks whether to delete it.
TEST_F(FormsTest, ASuitThatDidntComeIsntChosen) {
    WebRequestUtility::Mould suit;
    suit.mould_name = "First date";
    suit.mould_wear = "{}";
    suit.source = "2";
    bool isKept = false;
    WebRequestUtility::UserMouldSave(suit, [&] { isKept = true; });
    Await([&] { return isKept; });
    OpenSuits();
    // Set after the list is open, so that the refusal meets the suit's data.
    local.Make("user/mouldData", "refuse=500&times=1");
    ExpectError("500");
    Tap(Cell("Suits", "First date"));
    Await([] { return bool(Node::FindInWorld("UniversalHnit")); }); // the user is told
    // The mark has to go again, or the next tap would ask to delete a suit that was never put on.
    // The cell is looked up afresh each time, as the list may have been filled anew.
    Await([] {
        auto cell = Cell("Suits", "First date");
        return cell && !cell->Get<engine::Toggle>()->IsOn();
    });
}

TEST_F(FormsTest, AReadyLookIsTakenOnceAlsoAfterARefusal) {
    UIExtension::OpenSelectSystemCard(true);
    Await([] { return UIExtension::HasUIForm(UIFormId::SelectSystemCardForm); });
    Run(0.5);
    // A copy, to compare with after the id may have changed.
    const std::string before = ElementModule::Instance()->CurMouldId;
    auto look = [] { return Find("Cards", "Content")->Children()[0]; };
    local.Make("user/mouldSave", "refuse=500&times=1");
    ExpectError("500");
    Tap(look());
    Await([] { return bool(Node::FindInWorld("UniversalHnit")); }); // the user is told
    // After a refusal the choice stays open and the current look is the old one, so the user can
    // try again.
    ASSERT_TRUE(UIExtension::HasUIForm(UIFormId::SelectSystemCardForm));
    EXPECT_EQ(ElementModule::Instance()->CurMouldId, before);
    // Two taps in a row without the fixture's waiting. The second may find nothing to tap, so its
    // result is ignored.
    for (int i = 0; i < 2; ++i)
        (void)engine::Touch::Tap(look());
    Await([] { return UIExtension::HasUIForm(UIFormId::ImageCardForm); });
    EXPECT_NE(ElementModule::Instance()->CurMouldId, before);
    EXPECT_EQ(Looks(), 1u) << "each tap has made one";
}

TEST_F(FormsTest, ALookThatCantBeWornSaysSo) {
    std::string said;
    Watcher::On(WebManager::Says, [&](float, const std::string& text) { said = text; });
    // The data is asked for first and the use after it, so the second round gets past the first
    // request and fails at the next.
    for (const char* path : {"user/mouldData", "user/mouldUse"}) {
        local.Make(path, "refuse=404&times=1"); // for instance another phone has deleted it
        ExpectError("404");
        // Emptied, so that each refusal needs a message of its own.
        said = "";
        Manager().SelectUserImage(ElementModule::Instance()->CurMouldId, Gender::Woman, {});
        Await([&] { return !said.empty(); });
    }
}

TEST_F(FormsTest, ALookIsDeletedAfterAQuestion) {
    for (int i = 0; i < 2; ++i) {
        WebRequestUtility::Mould look;
        look.mould_wear = "{}";
        bool isKept = false;
        WebRequestUtility::UserMouldSave(look, [&] { isKept = true; });
        Await([&] { return isKept; });
    }
    UIExtension::OpenImageCard();
    Await([] { return UIExtension::HasUIForm(UIFormId::ImageCardForm) && Looks() == 2; });
    Run(0.5);
    auto askToDelete = [this] {
        Node* other = nullptr; // the card of the look that isn't worn
        // The card of the look that is worn has its button hidden, so with two looks one button is
        // left.
        for (Node* card : Find("Cards", "Content")->Children())
            if (auto button = card->Find("Delete"); button->IsActive())
                other = &*button;
        ASSERT_TRUE(other);
        Tap(other);
        Run(0.5);
    };
    askToDelete();
    Tap(Find("DialogForm", "Confirm"));
    Run(0.5);
    EXPECT_EQ(Looks(), 2u) << "it was to stay";
    askToDelete();
    // Without "times" the refusal isn't limited to one request.
    local.Make("user/mouldUser", "refuse=7"); // the card goes all the same
    Tap(Find("DialogForm", "Cancel"));
    Await([] { return Looks() == 1; });
}

TEST_F(FormsTest, WhileThePanelsSlideNothingAnswersTaps) {
    Open(UIFormId::CustomRole);
    Tap(Find("toolView", "Face"));
    // Comes a tenth of a second after the tap on "Face", while the panels still move, and must be
    // ignored. The ten kinds counted below are those of the face.
    Tap(Find("toolView", "Body"));
    Run(1.5);
    EXPECT_EQ(Find("kindView", "Content")->Children().size(), 10u) << "those aren't a face's";
    Tap(Find("CustomRole", "Back"));
    // The same on the way back: the second tap falls into the slide, so the form stays open. After
    // the pause one tap is enough to leave it.
    Tap(Find("CustomRole", "Back"));
    Run(1.5);
    EXPECT_TRUE(Find("CustomRole", "toolView")->IsActive());
    EXPECT_FALSE(UIExtension::HasUIForm(UIFormId::GameMenuForm));
    Tap(Find("CustomRole", "Back"));
    EXPECT_TRUE(UIExtension::HasUIForm(UIFormId::GameMenuForm));
}

TEST_F(FormsTest, TheLastThreeColoursOfEachPartAreKept) {
    for (float red : {0.1f, 0.2f, 0.3f, 0.4f})
        UIColorData::Save(ECustomStyple::NieLian, 1, {red, 0, 0, 1});
    std::vector<float> reds;
    for (const Colour& colour : UIColorData::Saved(ECustomStyple::NieLian, 1))
        reds.push_back(colour.r);
    // The newest comes first, and the fourth colour has pushed out the oldest, 0.1.
    EXPECT_EQ(reds, (std::vector{0.4f, 0.3f, 0.2f}));
    // Colours are kept by kind and part together, so part 1 of the body has none.
    EXPECT_TRUE(UIColorData::Saved(ECustomStyple::Body, 1).empty());
}
