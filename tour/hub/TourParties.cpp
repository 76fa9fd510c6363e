// The tour through parties: by number, full ones and those for few, one's own, which Mia finds, and a stranger behind a
// door.
#include "chat/voice/ChatVoiceSystem.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/InputField.h"
#include "hub/HomeController.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/SharedCall.h"
#include "player/others/AiController.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

// Taps through the party pages as one user while a second guest, Mia, acts on the same server.
// TourParties signs in once and hands Mia to Halls, SentAway, Own and Strangers in turn; each ends
// with the user outside any room, because the next opens its page by an event from the hub. What
// Mia does first often decides the outcome: a place she holds is full, a place she leaves is free.
// Films needs no guest, so she is destroyed before it.
static void EnterByNumber(Tour& tour, const std::string& number) {
    tour.Arrive("PartyView");
    tour.Wait(0.5);
    // The field is emptied first, since the page may still hold the last number: after "12",
    // typing "70005" would otherwise give "1270005".
    auto field = Node::FindInWorld("Number")->Get<engine::InputField>();
    field->SetText("");
    tour.Tap("Number");
    tour.Type(number);
    // Typing only fills the field; the number is sent off by calling the field's submitted handler
    // with its text.
    field->submitted(field->Text());
}

// The name of the room the user is in, or empty text. Room data can be there while IsInRoom is
// still false, as on the way, so comparing the result with a name holds only after arrival.
static std::string Room() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    return RoomSync::GetInstance()->IsInRoom() && room ? std::string(room->room_name) : "";
}

static void Halls(Tour& tour, const Ref<Guest>& mia) {
    mia->Enter("70004"); // it has room for one
    SendMessage(GameCustomEvent::OPEN_PARTY_NEW_VIEW);
    tour.Arrive("PartyView");
    tour.Arrive("obj_houseItem(Clone)");
    tour.Picture("hall");
    tour.Tap("Any");
    tour.Picture("any-party");
    tour.Tap("Any");
    tour.Tap("Films");
    tour.Picture("no-films");
    EnterByNumber(tour, "12");
    tour.Picture("no-such-room");
    // Unlike 12, this number brings up a billboard, which has to be cancelled before another
    // number can be tried.
    EnterByNumber(tour, "70005");
    tour.Arrive("hintbillboard");
    tour.Picture("for-few");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Cancel");
    tour.Wait(0.3);
    EnterByNumber(tour, "70004");
    // Room data marks being under way. It must first appear and then go again, which together show
    // an entry that was turned down; waiting only for its absence would succeed at once, before
    // the attempt had begun.
    auto isOnItsWay = [] { return bool(RoomSync::GetInstance()->GetRoomData()); };
    tour.Until(isOnItsWay, "nobody goes there");
    tour.Until([=] { return !isOnItsWay(); }, "nobody comes back", 30);
    tour.Arrive("UIHome11");
    tour.Picture("full");
    tour.Vanish("UILoad2");
    mia->Leave(); // there is room now
    SendMessage(GameCustomEvent::OPEN_PARTY_NEW_VIEW);
    EnterByNumber(tour, "70004");
    // The name is compared and not the number: room 70004 is called "Broom cupboard".
    tour.Until([] { return Room() == "Broom cupboard"; }, "the free place isn't free", 30);
    tour.Arrive("UIRefreshScene");
    LeaveRoom(tour);
}

// Whoever was sent away hears of it before anything is loaded.
static void SentAway(Tour& tour, const Ref<Guest>& mia) {
    // The server gives out the party's id, so it is read from the reply. The user is barred while
    // still outside, before the number is tried.
    Json made = mia->Ask("room/roomPartyCreate",
                         {{"party_name", "Stars only"}, {"scene_id", "moon-garden"}});
    std::string id = made["room_info"]["room_id"].AsText();
    mia->Ask("room/roomBlackerSet", {{"room_id", id}, {"uid", OwnId()}});
    SendMessage(GameCustomEvent::OPEN_PARTY_NEW_VIEW);
    EnterByNumber(tour, id);
    tour.Arrive("UGUI/UILayerGuide/Custom");
    tour.Arrive("UIHome11");
    tour.Vanish("UILoad2");
    tour.Picture("sent-away");
    tour.Tap("UGUI/UILayerGuide/Custom/Box/Sure");
    tour.Wait(0.5);
}

static void Own(Tour& tour, const Ref<Guest>& mia) {
    SendMessage(GameCustomEvent::OPEN_PARTY_NEW_VIEW);
    tour.Arrive("PartyView");
    tour.Tap("Throw");
    tour.Arrive("CreatePartyView");
    tour.Arrive("obj_sceneItem(Clone)");
    tour.Tap("obj_sceneItem(Clone)");
    tour.Tap("UGUI/UILayerPop/UICreatePartyView/CreatePartyView/New/Box/Content/Name");
    tour.Type("Pancakes at dawn");
    tour.Picture("ones-own");
    tour.Tap("UGUI/UILayerPop/UICreatePartyView/CreatePartyView/New/Box/Content/Go");
    tour.Until([] { return Room() == "Pancakes at dawn"; }, "the party doesn't open", 30);
    tour.Arrive("UIRefreshScene");
    // Mia searches with her own account, which shows that others can see the party too. At most 20
    // rooms come back, and the party must be among them.
    Json found = mia->Ask("room/roomList", {{"room_type", "9"}, {"pageSize", "20"}});
    std::string id;
    // With two parties of that name the later one in the list is taken; with none the id stays
    // empty and the check below fails.
    for (const Json& room : found["data"]["room_list"].Items())
        if (room["room_name"].AsText() == "Pancakes at dawn")
            id = room["room_id"].AsText();
    tour.Expect(!id.empty(), "Mia doesn't find the party");
    mia->DressLike("103");
    mia->Enter(id);
    // She has come when the user's own client has an avatar for her id. Walking and pictures make
    // sense only from then on.
    tour.Until([&] { return AiController::GetInstance()->GetAi(mia->id) != nullptr; },
               "Mia doesn't come");
    // She stops beside the user: if Place() gives (0, 0, 5), she walks to (-0.9, 0, 5.2).
    mia->Walk(Place() + Vector3{-0.9f, 0, 0.2f});
    tour.Wait(2);
    tour.Picture("mia-came");
    mia->Leave(); // who is there isn't invited
    auto away = Create<Guest>(*PROTOCOLS::URL, "Pepper");
    for (const std::string& id : {away->id, mia->id}) { // the last one stands first
        // Each round has its own flag, written by reference from the callback. Waiting for it
        // keeps the flag alive until the answer is in, and keeps Pepper's follow ahead of Mia's.
        bool isFollowed = false;
        SharedCall::Ask(PROTOCOLS::friendFollow, {{"user_id_f", id}},
                        Callback<Json>([&](const Json&) { isFollowed = true; }),
                        &SharedCall::Ignore);
        tour.Until([&] { return isFollowed; }, "they can't be followed");
    }
    Destroy(away);
    SendMessage(GameCustomEvent::OPEN_INVITEFRIEND_VIEW);
    tour.Arrive("InviteFriendForm");
    tour.Wait(1.5);
    // Mia, followed last, is at the top. Once her button reads as invited, the second tap on
    // "Invite" goes to Pepper.
    tour.Tap("Invite");
    tour.Arrive("Invited");
    tour.Picture("invite-friends");
    tour.Tap("Invite"); // Pepper is away
    tour.Picture("no-links-yet");
    tour.Tap("FanBtn");
    tour.Picture("invite-fans");
    tour.Tap("closeBtn");
    LeaveRoom(tour);
}

static void Strangers(Tour& tour, const Ref<Guest>& mia) {
    auto account = MainAccountData::Instance();
    // The exchange sets the limit to 1 and keeps the old value, so the first search soon ends with
    // nobody. The old value is put back before the second search, which needs time for Mia.
    int tries = std::exchange(account->party_rand_max_times, 1);
    SendMessage(GameCustomEvent::OPEN_SOULMATCH_VIEW);
    tour.Arrive("SoulMatch");
    tour.Wait(2.5);
    tour.Picture("at-the-door");
    tour.Vanish("SoulMatch");
    tour.Picture("nobody-home");

    account->party_rand_max_times = tries;
    tour.Wait(2);
    SendMessage(GameCustomEvent::OPEN_SOULMATCH_VIEW);
    tour.Arrive("SoulMatch");
    tour.Wait(1);
    std::string hers;
    // Mia asks for a random partner just as the user does. If she is first, the id comes back
    // empty and she asks again once the door has opened; if she is second, she has the room at
    // once.
    auto look = [&] { hers = mia->Ask("room/roomPartyRandOne")["room_info"]["room_id"].AsText(); };
    look(); // she may be the first or the second
    tour.Arrive("Opened");
    tour.Picture("somebody-opens");
    if (hers.empty())
        look();
    mia->Enter(hers);
    tour.Until([] { return !Room().empty(); }, "the door leads nowhere", 30);
    // Being in some room isn't enough: the user's room and the one Mia was given must be the same.
    tour.Expect(std::string(RoomSync::GetInstance()->curroomid) == hers, "they are in two rooms");
    tour.Arrive("UIRefreshScene");
    tour.Until([&] { return AiController::GetInstance()->GetAi(mia->id) != nullptr; },
               "Mia isn't there");
    mia->Walk(Place() + Vector3{-0.9f, 0, 0.2f});
    tour.Wait(2);
    tour.Picture("the-two");
    mia->Leave();
    tour.Tap("backBtn");
    tour.Arrive("UIBack");
    tour.Tap("btn_Exit");
    tour.Arrive("SoulSettleMent");
    tour.Wait(2);
    tour.Picture("afterwards");
    tour.Tap("GoodButton");
    tour.Picture("it-was-nice");
    tour.Tap("Again");
    tour.Arrive("SoulMatch");
    tour.Wait(1.5);
    tour.Picture("the-next-one");
    // "Again" has started another search, which is stopped so that the tour goes on from the hub.
    tour.Tap("Stop");
    tour.Arrive("UIHome11");
    tour.Picture("home-again");
}

// Films on both sides of a square: one hears who watches the same.
static void Films(Tour& tour) {
    auto hears = [] { return ChatVoiceSystem::access->channelName; };
    EnterRoom(tour, "old-films");
    const std::string all = "old-films";
    StandAt({0, 0, 9}, 0); // one may come in among those who watch
    tour.Until([&] { return hears() == all; }, "the room is silent");
    // This spot lies within reach of the left film and (0, 0, 9) lies outside it. Going back there
    // checks that walking away restores the channel of the whole room.
    StandAt({4.5f, 0, 4}, 0);
    tour.Until([&] { return hears() == "films-left"; }, "the films on the left are silent");
    tour.Picture("left-film");
    StandAt({0, 0, 9}, 0);
    tour.Until([&] { return hears() == all; }, "one still hears a film");
    LeaveRoom(tour);
}

void TourParties(Tour& tour) {
    SignInAsJuno(tour);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    Halls(tour, mia);
    SentAway(tour, mia);
    Own(tour, mia);
    Strangers(tour, mia);
    Destroy(mia);
    Films(tour);
}
