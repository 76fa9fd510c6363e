// The tour through the older avatar editor: its sheet goes up and down, a garment is put on and paid for, and new users are led
// through it step by step.
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/formshell/UIExtension.h"
#include "avatar/record/ElementModule.h"
#include "engine/ui/Rectangle.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/avatar/Cells.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

using VantaClient::ElementModule;

// Below the page.
static std::string In(const std::string& path) {
    // In("Sheet"), for example, gives UGUI/UGUIRoot/CustomRoleView/UICustomRole/Sheet, so the
    // paths below stay short.
    return "UGUI/UGUIRoot/CustomRoleView/UICustomRole/" + path;
}
// Looks the sheet up anew on each call, so two calls around a drag can be compared; the page has
// to be open by then.
static float Height() { return Node::FindInWorld(In("Sheet"))->Rectangle().Height(); }

static void Open(Tour& tour, GameCustomEvent message) {
    SendMessage(message);
    // Sending the message doesn't show that the avatar is there, so the tour waits for testPlayer
    // before it touches the page.
    tour.Until([] { return bool(CustomManager::Instance()->testPlayer); }, "nobody stands there");
    tour.Wait(1.5);
}

// One more look, and into it.
static void KeepLooks(Tour& tour) {
    // Reads the current id at each call, so one lambda serves for the id from before, the check
    // after the choice and the wait for the return.
    auto worn = [] { return std::string(ElementModule::Instance()->CurMouldId); };
    const std::string before = worn();
    VantaClient::UIExtension::OpenImageCard();
    tour.Arrive("ImageCardForm");
    tour.Picture("looks");
    tour.Tap("UGUI/UILayerPop/ImageCardForm/Box/Content/New");
    tour.Arrive("SelectSystemCardForm");
    tour.Wait(1);
    auto offered = Node::FindInWorld("SelectSystemCardForm")->FindDeep("Viewport")->Find("Content");
    // The first offered look gets a name of its own, so that the next tap can find it.
    offered->Children().front()->SetName("a-look");
    tour.Tap("a-look");
    tour.Arrive("ImageCardForm");
    tour.Picture("two-looks");
    auto cards = Node::FindInWorld("ImageCardForm")->FindDeep("Viewport")->Find("Content");
    tour.Expect(worn() != before, "the new look isn't worn");
    const auto& looks = ElementModule::Instance()->CustomMouldImageList;
    // Card i is taken to show look i of the list, so the place of the old id picks the card. If it
    // is at index 1, the second card is renamed, and the path below leads to its Use button.
    for (std::size_t i = 0; i < looks.size(); ++i)
        if (std::string(looks[i]->mould_id) == before)
            cards->Children()[i]->SetName("worn-before");
    tour.Tap("UGUI/UILayerPop/ImageCardForm/Box/Content/Cards/Viewport/Content/worn-before/Use");
    tour.Until([&] { return worn() == before; }, "the look from before can't be put on");
    tour.Picture("first-look");
    tour.Tap("UGUI/UILayerPop/ImageCardForm/Behind");
    tour.Vanish("ImageCardForm");
}

void TourOlderEditor(Tour& tour) {
    SignInAsJuno(tour);
    Open(tour, GameCustomEvent::OPEN_CUSTOMROLE_VIEW);
    tour.Picture("clothes");
    // The height before any drag is the measure for the three checks below: lower after -500,
    // equal once a kind is chosen, greater after +400.
    const float usual = Height();
    tour.Drag(In("Sheet/Handle"), {0, -500});
    tour.Wait(0.7);
    tour.Expect(Height() < usual, "the sheet doesn't go down");
    tour.Picture("low");
    ChooseCell(tour, "ElementTypeList", "Dresses");
    tour.Expect(Height() == usual, "a kind doesn't bring the sheet back");
    ChooseCell(tour, "OldElementList", "Melon dress");
    tour.Drag(In("Sheet/Handle"), {0, 400});
    tour.Wait(0.7);
    tour.Expect(Height() > usual, "the sheet doesn't go up");
    tour.Picture("high");
    tour.Tap("saveBtn");
    tour.Picture("not-paid");
    tour.Tap("UGUI/UILayerPop/CommonBuyView/UICommonBuy/Box/Buttons/No");
    tour.Wait(0.5);
    SendMessage(GameCustomEvent::CLOSE_CHARACTER_VIEW);
    tour.Wait(0.5);

    Open(tour, GameCustomEvent::OPEN_CUSTOMROLE_VIEW_FROM_ROLECREATE);
    tour.Picture("step-face");
    // Three taps on the same button lead through: the two in this loop bring the body and the
    // clothes, the one after it closes the page.
    for (const char* step : {"step-body", "step-clothes"}) {
        tour.Tap(In("Foot/Confirm"));
        tour.Picture(step);
    }
    tour.Tap(In("Foot/Confirm"));
    tour.Vanish("UICustomRole");
    tour.Picture("hub");
    KeepLooks(tour);
}
