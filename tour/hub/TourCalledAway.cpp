// The tour through everything that one can be called away from: a friend asks Juno to come while she is busy there. First
// she stays, and all is as it was; then she goes, and nothing of the place comes along.
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/input/Touch.h"
#include "engine/ui/CanvasGroup.h"
#include "hub/HomeController.h"
#include "net/http/PROTOCOLS.h"
#include "player/PlayerController.h"
#include "room/RoomSync.h"
#include "room/Whereabouts.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/avatar/Cells.h"
#include "tour/building/EditSofa.h"
#include "tour/building/HomeVisit.h"
#include "tour/building/ModelBuilder.h"
#include "tour/hub/BuyScene.h"
#include "tour/hub/ClothWalk.h"
#include "tour/letters/Banners.h"
#include "tour/profiles/Friends.h"
#include "tour/shows/Maker.h"
#include "ui/mvc/LandScapeChange.h"
#include "util/GameTool.h"

// -- The places, with something to lose where that can be -----------------------------------------------------------

static void BuildScene(Tour& tour) {
    BuyScene(tour, "rooftop");
    PlaceThing(tour, "sofa");
}

static void FurnishHome(Tour& tour) {
    OpenHome(tour);
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
    tour.Wait(1);
    Tap(tour, &HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(2)->ThisNode(),
        "a sofa");
}

static void BuildModel(Tour& tour) {
    GameTool::SetInt("Carousel", 1); // the guide was there
    ModelBuilder::Open(tour);
    ModelBuilder::Tap(tour, "Panels/modelView/Shapes/Viewport/Content/Cube");
}

static void MakeShow(Tour& tour) {
    Maker::Open(tour);
    Maker::AddMove(tour, "其他");
}

static void PostShow(Tour& tour) { // which is saved by then
    MakeShow(tour);
    Maker::Tap(tour, "Panels/Top/SaveBtn");
    // This form comes only once the show is saved, hence the long wait. What can still be lost
    // then is the text, so the table lists this place under Words.
    tour.Arrive("PostVideoForm", 200);
    tour.Wait(1);
    Node::FindInWorld("PostVideoForm")
        ->GetBelow<engine::InputField>()
        ->SetText("Nobody saw me practise");
}

static void PaintShirt(Tour& tour) {
    ClothWalk::Open(tour, "fe_top023");
    tour.Drag("UGUI/UGUIRoot/UICreateToEditClothView/Create_EditCloth/FingerInput", {240, 160});
}

static void Dress(Tour& tour) {
    tour.Tap("huichengBtn");
    tour.Tap("nielianBtn");
    tour.Arrive("UICharacter");
    tour.Wait(3);
    ChooseCell(tour, "ElementTypeList", "Tops");
    ChooseCell(tour, "OldElementList", "Strawberry jumper");
    tour.Wait(1);
}

static void GoThroughPage(Tour& tour, const char* id) {
    OpenRoomPage(tour, id);
    tour.Tap("joinBtn");
}

static void WatchShows(Tour& tour) {
    GoThroughPage(tour, "show-hall");
    tour.Arrive("UIPTKEnter", 60);
    tour.Wait(3);
}

// The studio is reached from the hall, so this goes through WatchShows first.
static void Perform(Tour& tour) {
    WatchShows(tour);
    Maker::Tap(tour, Node::FindInWorld("UIPTKEnter")->Find("bg/PTK"), "the way into the studio");
    tour.Vanish("LoadView", 60);
    tour.Wait(2);
}

static void HopToSong(Tour& tour) {
    GoThroughPage(tour, "song-way");
    tour.Arrive("UIRunBallStrartView", 40);
    tour.Wait(3);
    tour.Tap("Start");
    tour.Wait(4);
}

static void RunParkour(Tour& tour) {
    GoTo(tour, "parkour");
    tour.Arrive("SelectLevel", 60);
    tour.Wait(1.5);
    tour.Tap("Close");
    tour.Wait(0.5);
}

// loses names what leaving would cost, and by that which question Answer looks for: none for
// Nothing, LeaveQuestion for Work, LeaveGame for Game and the hint board for Words.
struct Place {
    const char* name;
    void (*open)(Tour& tour);
    enum { Nothing, Work, Game, Words } loses;
};
// They run in this order within one session. Each open function starts from where LeaveRoom ended
// the round before, so it mustn't count on anything its predecessor built.
static constexpr Place Places[] = {
    {"scene", &BuildScene, Place::Work},   {"home", &FurnishHome, Place::Work},
    {"model", &BuildModel, Place::Work},   {"show", &MakeShow, Place::Work},
    {"post", &PostShow, Place::Words},     {"shirt", &PaintShirt, Place::Work},
    {"look", &Dress, Place::Work},         {"hall", &WatchShows, Place::Nothing},
    {"studio", &Perform, Place::Nothing},  {"song", &HopToSong, Place::Game},
    {"parkour", &RunParkour, Place::Game}, {"plaza", &EnterPlaza, Place::Nothing},
};

// -- The call ---------------------------------------------------------------------------------------------------------

static std::string OpenPages() {
    // Puts what is on the screen into one string that can be compared: the names of the visible
    // pages, layer by layer, then the orientation. Pages A and B held upright give "A B upright".
    // A page left over, one missing, another order or a turned screen each make a different
    // string.
    std::string open;
    for (const char* name : {"UGUI/UGUIRoot", "UGUI/UILayerPop"}) {
        auto layer = Node::FindInWorld(name); // the model builder switches one off
        // A layer that isn't found counts as one without pages.
        for (const Node* page : layer ? layer->Children() : std::vector<Node*>()) {
            auto group = page->Get<engine::CanvasGroup>(); // that of an answered question is clear
            const bool isSeen = page->IsActive() && (!group || group->Alpha() > 0);
            // These two come and go by themselves, so counting them would make the same place look
            // different from one moment to the next.
            const bool comesAndGoes =
                page->Name() == "ScreenIcon" || page->Name() == "OnlineRewardView";
            // A page without children shows nothing and isn't counted.
            if (isSeen && page->ChildCount() > 0 && !comesAndGoes)
                open += page->Name() + " ";
        }
    }
    return open + (*LandScapeChange::isLandscape ? "wide" : "upright");
}

// Lets Mia invite Juno to the playground and taps the button that accepts. Whether a question
// about leaving follows depends on the place, which is why callers go on with Answer, or with a
// save of their own.
static void Follow(Tour& tour, const Ref<Guest>& mia) {
    mia->Ask(PROTOCOLS::roomFriendInvite,
             {{"uid", OwnId()}, {"room_id", "playground"}, {"room_id_origin", "playground"}});
    // In a room it is a banner.
    auto button = [] {
        auto question = Node::FindInWorld("UGUI/UILayerPop/ReLink");
        if (question)
            return question->Find("GB/Sure");
        const bool hasBanner = bool(Node::FindInWorld("UIMyMessNewsFeed"));
        return hasBanner ? Banner()->Find("Card/Action") : nullptr;
    };
    // The button is looked up again in each round, since the call arrives some time after the
    // request. Until then it is null, and the first half of the condition keeps CanReach from
    // being asked about it.
    tour.Until([=] { return button() && engine::Touch::CanReach(button()).has_value(); },
               "nobody calls");
    tour.Picture("called");
    Tap(tour, button(), "the way there");
}

// Answers the question that follows the accepted call. Where nothing can be lost none is asked,
// and she is on her way already.
static void Answer(Tour& tour, const Place& place, bool stays) {
    if (place.loses == Place::Nothing)
        return;
    tour.Picture("question");
    // The hint board has no Stay and Leave: its Cancel keeps her there, and its Sure lets her go.
    if (place.loses == Place::Words)
        return tour.Tap(std::string("UGUI/UILayerPop/hintbillboard/GB/") +
                        (stays ? "Cancel" : "Sure"));
    auto question = Node::FindInWorld(place.loses == Place::Game ? "LeaveGame" : "LeaveQuestion");
    Tap(tour, question->FindDeep(stays ? "Stay" : "Leave"), "an answer");
}

static void ArriveThere(Tour& tour) {
    // Being in the room isn't enough, since its page may still be missing or the loading view may
    // cover it; a tap or a comparison of pages would then come too early.
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "she isn't there", 60);
    tour.Arrive("UIRefreshScene", 30);
    tour.Vanish("LoadView", 30);
    tour.Wait(1);
}

void TourCalledAway(Tour& tour) {
    SignInAsJuno(tour);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    // The first call reaches her in the hub, with no place to leave. The pages she has in the room
    // after it are the measure for each later arrival.
    Follow(tour, mia);
    ArriveThere(tour);
    const std::string usual = OpenPages();
    LeaveRoom(tour);
    for (const Place& place : Places) {
        place.open(tour);
        // Kept as the identity of the place: after staying, the very same one must be current, not
        // just one that looks alike.
        const auto here = Whereabouts::Current();
        tour.Expect(bool(here), std::string(place.name) + " is no place");
        const std::string before = OpenPages();
        // She stays first, because going ends the place; one that loses nothing asks no question,
        // so there is no staying to try.
        if (place.loses != Place::Nothing) {
            Follow(tour, mia);
            Answer(tour, place, true);
            tour.Picture(std::string(place.name) + "-stays");
            if (Whereabouts::Current() != here || OpenPages() != before)
                tour.Miss(Format("of {0} there is left: {1}", place.name, OpenPages()));
        }
        Follow(tour, mia);
        Answer(tour, place, false);
        ArriveThere(tour);
        tour.Picture(std::string(place.name) + "-left");
        // Once she has gone, the current place must be the HomeController again, and the pages the
        // same as after the call from the hub.
        if (OpenPages() != usual || Whereabouts::Current() != HomeController::GetInstance())
            tour.Miss(Format("{0} comes along: {1}", place.name, OpenPages()));
        LeaveRoom(tour);
        tour.Wait(1);
    }
}

// -- In the middle of a save ------------------------------------------------------------------------------------------

static std::string HairOf(const std::string& wear) {
    // A text that can't be read gives "none", which then fails the comparison with a real hair
    // instead of stopping the tour here.
    auto look = VantaClient::CustomRoleCreater::Read(wear);
    return look ? std::string(look->hairSave) : "none";
}

// Other hair than she has; gives its name.
static std::string ChangeHair(Tour& tour) {
    tour.Tap("huichengBtn");
    tour.Tap("nielianBtn");
    tour.Arrive("UICharacter");
    // The figure is needed at the end, where its body data tells which hair was put on.
    tour.Until([] { return bool(CustomManager::Instance()->testPlayer); }, "nobody stands there");
    tour.Wait(1);
    ChooseCell(tour, "TopFunctionListContent", "Face");
    tour.Wait(1);
    ChooseCell(tour, "ElementTypeList", "Hair");
    tour.Wait(1);
    // Taps the first cell that isn't switched on. If each of them were on, nothing would be tapped
    // and the name of the present hair returned.
    for (const auto& cell : Node::FindInWorld("OldElementList")->GetAllBelow<engine::Toggle>())
        if (!cell->IsOn()) {
            Tap(tour, &cell->ThisNode(), "other hair");
            break;
        }
    tour.Wait(1);
    return CustomManager::Instance()->testPlayer->bodyData->hair;
}

// Checks the hair in three places: on her body in the room, in the account's own record, and in
// what the server tells Mia. Only the first is waited for, so the other two must be right by the
// time the body has changed.
static void ExpectHair(Tour& tour, const Ref<Guest>& mia, const std::string& hair) {
    auto body = OwnPlayer()->ThisNode().GetBelow<VantaClient::CustomRoleController>();
    // Without a body the condition stays false, and the wait ends with its message.
    tour.Until([=] { return body && std::string(body->bodyData->hair) == hair; },
               "she stands there as before");
    tour.Expect(HairOf(MainAccountData::Instance()->userMould->mould_wear) == hair,
                "others see her as before");
    const Json kept = mia->Ask("user/mouldData",
                               {{"mould_id", VantaClient::ElementModule::Instance()->CurMouldId}});
    tour.Expect(HairOf(kept["mould_data"]["mould_wear"].AsText()) == hair, "it isn't kept");
}

// A save that is refused keeps her there with all she has done; one that is slow comes after her.
void TourCalledWhileSaving(Tour& tour) {
    SignInAsJuno(tour);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    // Mia stands in the room herself, so that she can hear there when the look of somebody
    // changes.
    mia->Enter("playground");
    const std::string first = ChangeHair(tour);
    // Looks the question up at each call, because each invitation brings a new one.
    auto save = [&] {
        Tap(tour, Node::FindInWorld("LeaveQuestion")->FindDeep("Save"), "the save");
    };
    // The refused save must leave her in the editor with the hair still chosen, for the second
    // invitation saves that same hair without choosing it again.
    MakeTrouble("user/mouldSave", "refuse=500&times=1");
    Follow(tour, mia);
    save();
    tour.Wait(1.5);
    tour.Picture("refused");
    tour.Expect(bool(Node::FindInWorld("UICharacter")), "she has gone without her hair");
    // This time the save's answer is lost once; she must arrive nevertheless, with the hair kept.
    MakeTrouble("user/mouldSave", "lose=1&times=1");
    Follow(tour, mia);
    save();
    ArriveThere(tour);
    tour.Picture("saved");
    ExpectHair(tour, mia, first);
    LeaveRoom(tour);

    const std::string second = ChangeHair(tour);
    // Twenty seconds are meant to outlast the way to the room, so that she stands there while the
    // save is still open.
    MakeTrouble("user/mouldSave", "delay=20&times=1");
    tour.Tap("saveBtn");
    // Gives the request time to set out before the place is left.
    tour.Wait(0.3);
    Watcher::Dispatch(MessageTypes::NewSend_SceneJump); // as a lesson does, which asks nobody
    SetOut("playground");
    ArriveThere(tour);
    auto busy = Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask");
    // A mask that isn't there is as good as one switched off; only an active one means that the
    // room is blocked by the old save.
    tour.Expect(!busy || !busy->IsActive(), "the room waits for an answer to the place before");
    tour.Picture("before-the-answer");
    // Mia may have heard of the first save, and that would end the wait below at once. So this is
    // cleared after the arrival, while the answer is still held back.
    mia->heard.clear();
    // The wait of 40 seconds has to be longer than the delay of 20 set above.
    tour.Until([&] { return mia->heard.contains("UserMould"); }, "nobody is told", 40);
    ExpectHair(tour, mia, second);
    tour.Picture("after-it");
}
