/*
 * Brings the client from wherever it stands to the hub, signed in under a given name, and from
 * there into rooms and back. Signing in first closes what is open, then dresses the account
 * through a Guest of its own, and then sends the login message. The ways into a room build on each
 * other: SetOut asks and returns, GoTo also waits to be in, and EnterRoom waits for the room's
 * page, too.
 */
#include "tour/TourSignIn.h"

#include "account/LoginInData.h"
#include "account/SignInWatch.h"
#include "avatar/formshell/ProcedureCustomRole.h"
#include "avatar/formshell/UIExtension.h"
#include "config/account/MainAccountData.h"
#include "editor/modelbuilder/RTCHeadToolUI.h"
#include "editor/page/DecorationForm.h"
#include "engine/draw/Camera.h"
#include "home/page/SceneHomeForm.h"
#include "hub/HomeController.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "social/homepage/FriendsHomePageController.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "ugc/SceneDetailsController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

#include <set>

using VantaClient::UIExtension, VantaClient::UIFormId;

// Pages that the part before has left open.
static bool IsHubBare() {
    static const std::set<std::string> hub{"HomeView", "NewMainView", "MainView", "Home3DView",
                                           "OnlineRewardView"};
    for (const char* layer : {"UGUI/UGUIRoot", "UGUI/UILayerPop"})
        for (const Node* page : Node::FindInWorld(layer)->Children())
            if (page->IsActive() && page->ChildCount() > 0 && !hub.contains(page->Name())) {
                Log::Info(page->Name() + " is still open");
                return false;
            }
    return true;
}

// Goes from the front to the back: dialogs, forms, the scene editor, the builder, the own home,
// the room. Where a step leads back to the hub, its arrival is awaited before the next look, since
// the later checks go by what is in the world then.
static void GoHome(Tour& tour) {
    // Each dialog has to be gone at once, or the loop would find the same one again.
    while (auto question = Node::FindBehaviour<HintBillboard>())
        DestroyNow(&question->ThisNode());
    // Asked before CloseAllForms, which would take away the very form that this looks for.
    if (UIExtension::HasUIForm(UIFormId::GameMainMenuForm))
        VantaClient::ProcedureCustomRole::Leave();
    UIExtension::CloseAllForms();
    if (auto editor = Node::FindBehaviour<DecorationForm>()) { // of a scene
        editor->ClickStartCloseForm({});
        tour.Until([] { return !Node::FindBehaviour<DecorationForm>(); }, "the editor stays", 30);
        tour.Arrive("UIHome11", 30);
    }
    if (auto builder = Node::FindBehaviour<RTCHeadToolUI>()) {
        builder->ExitRTC();
        tour.Until([] { return !Node::FindBehaviour<RTCHeadToolUI>(); }, "the builder stays", 30);
        tour.Arrive("UIHome11", 30);
    }
    if (auto home = SceneHomeForm::Instance()) {
        home->StartCloseView();
        tour.Arrive("UIHome11", 30);
    }
    if (RoomSync::GetInstance()->IsInRoom()) {
        HomeController::GetInstance()->BackHome();
        tour.Arrive("UIHome11", 30);
    }
    tour.Wait(0.1); // what was closed just now goes with its frame
    // Without the hub, as before a login, there is nothing to tidy. Otherwise the pages are popped
    // and the message asks for the hub's page again.
    if (Node::FindInWorld("UIHome11") && !IsHubBare()) {
        brask::uikit::Emvc::Inst()->ViewMgr()->PopAllView(true);
        tour.Wait(0.2);
        SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::newmain);
        tour.Arrive("UIHome11", 30);
    }
}

static void GiveLook(Guest& self, const std::string& name) {
    if (name == "Milo") // beside Juno one has to tell them apart
        return self.DressLike("101");
    // The clothes go as JSON text within a single field, not as nested fields.
    self.Ask("user/mouldSave", {{"mould_gender", "2"},
                                {"mould_wear", R"({"clothSave": [{"id": 2, "strValue": "fe_top006"},
                                                {"id": 3, "strValue": "fe_btm008"},
                                                {"id": 5, "strValue": "fe_sh004"}],
                                  "hairSave": "fe_toufa10"})"}});
}

void SignInAs(Tour& tour, const std::string& name) {
    GoHome(tour);
    auto account = MainAccountData::Instance();
    // Who is signed in under this name and sees the hub needn't do it again, unless the tour is
    // astray. GoHome has tidied the hub by then in either case.
    if (!tour.IsAstray() && account && account->userBase->nickname == name &&
        Node::FindInWorld("UIHome11"))
        return;
    // A page that hides the hub was left open.
    if (!Node::FindInWorld("UIHome11") && tour.IsAstray())
        brask::uikit::Emvc::Inst()->ViewMgr()->PopAllView(true);
    // On a busy machine a picture takes longer than the server's patience with who is silent.
    MakeTrouble("rooms", "delay=50");
    // The look is saved before the client itself signs in, so that the account has one by then.
    // The token below is made from the same name, "guest Juno" for Juno.
    auto self = Create<Guest>(*PROTOCOLS::URL, name);
    GiveLook(*self, name);
    Destroy(self);
    auto data = Create<LoginInData>();
    data->loginType = LoginInData::Device;
    data->token = "guest " + name;
    SendMessage(GameCustomEvent::StartLogin, data);
    // The message must come before this wait, which would otherwise find no login under way and
    // end at once.
    tour.Until([] { return !SignInWatch::GetInstance()->IsUnderWay(); }, "the login doesn't end",
               30);
    auto isThere = [] { // who came by a link may be at somebody's page
        return Node::FindInWorld("UIHome11") || FriendsHomePageController::GetInstance()->Page();
    };
    tour.Until(isThere, "the hub doesn't arrive", 30);
    tour.Wait(0.5);
}

// Returns before the reply has come, so callers have to wait for the room themselves. A failure
// goes to Ignore, and it shows when their wait runs out.
void SetOut(const std::string& roomId) {
    SharedCall::Ask("room/roomData/", {{"room_id", roomId}},
                    [](const Json& reply) {
                        HomeController::GetInstance()->JumpToRefreshScene(
                            engine::FromJson<RoomData>(reply["room_data"]));
                    },
                    {&SharedCall::Ignore});
}

// Asks for the same data as SetOut, but opens the room's page instead of the room.
void OpenRoomPage(Tour& tour, const std::string& roomId) {
    SharedCall::Ask("room/roomData/", {{"room_id", roomId}},
                    [](const Json& reply) {
                        SceneDetailsController::GetInstance()->JumpToRefreshScene(
                            engine::FromJson<RoomData>(reply["room_data"]), 1);
                    },
                    {&SharedCall::Ignore});
    tour.Arrive("UISceneDetail0");
    tour.Wait(1);
}

// Begin outside a room: IsInRoom doesn't tell which one it is, so from another room the wait would
// end at once.
void GoTo(Tour& tour, const std::string& roomId) {
    SetOut(roomId);
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 30);
}

// "NextBtn" is tapped on three pages in turn, so the next page has to arrive in between, or the
// tap could hit the button of the one before.
void TakeName(Tour& tour) {
    tour.Tap("NextBtn");
    tour.Arrive("SetName");
    tour.Wait(0.5);
    tour.Tap("RandomName");
    tour.Tap("NextBtn");
    tour.Arrive("Tags");
    tour.Tap("2");
    tour.Tap("3");
    tour.Wait(0.5);
    tour.Tap("NextBtn");
}

void EnterRoom(Tour& tour, const std::string& roomId) {
    GoTo(tour, roomId);
    tour.Arrive("UIRefreshScene");
}

void LeaveRoom(Tour& tour) {
    tour.Tap("backBtn");
    // A game asks with another dialog than a usual room. Which of them came is known after the
    // wait, so this is asked again to choose the button.
    auto isInGame = [] { return bool(Node::FindInWorld("LeaveGame")); };
    tour.Until([&] { return isInGame() || Node::FindInWorld("UIBack"); }, "nobody asks");
    tour.Tap(isInGame() ? "UGUI/UILayerPop/LeaveGame/Box/Buttons/Leave" : "btn_Exit");
    tour.Arrive("UIHome11");
}

void SetServerClock() {
    auto account = MainAccountData::Instance();
    // Both are set at the same moment, as a pair: the machine's time in seconds since 1970, and
    // where the client's own clock stands then.
    account->servertime = int(std::time(nullptr));
    account->curtime = Clock::SinceStart();
}

std::string GiveParty(Tour& tour) {
    // The reply writes into this local by reference, so the function has to stay until the id is
    // there.
    std::string room;
    SharedCall::Ask(
        "room/roomPartyCreate", {{"party_name", "Juno's Open Mic"}, {"scene_id", "cloudtop-cafe"}},
        Callback<Json>([&](const Json& reply) { room = reply["room_info"]["room_id"].AsText(); }),
        &SharedCall::Ignore);
    tour.Until([&] { return !room.empty(); }, "nobody can give a party");
    return room;
}
