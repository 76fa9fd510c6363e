// The tour through a room's chat: two people talk, one of them reads further up, and the panel turns with
// the screen.
#include "chat/heads/VoiceUISet.h"
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/panel/PersonCard.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "hub/HomeController.h"
#include "net/http/PROTOCOLS.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "social/cards/ImageCard2Controller.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

// Plays a room's chat from both sides: guests on connections of their own speak, while the tour
// taps and types for the user and takes pictures. The guest enters first and asks for the room's
// data, with which the user's client is then sent to the same room. From there on Mia is the other
// half of each step: what she shares must show up in the panel, and what the user writes must turn
// up in her heard text. Changes to the account, the block list and the screen's direction are
// undone before the next part begins.
static Ref<Guest> Enter(Tour& tour) {
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    const char* id = "cloudtop-cafe";
    mia->Enter(id);
    tour.Until([&] { return mia->isIn; }, "Mia doesn't come");
    Json room = mia->Ask("room/roomData/", {{"room_id", id}})["room_data"];
    HomeController::GetInstance()->JumpToRefreshScene(engine::FromJson<RoomData>(room));
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 30);
    tour.Arrive("UIRefreshScene");
    return mia;
}

void TourChat(Tour& tour) {
    SignInAsJuno(tour);
    tour.Wait(1);
    auto mia = Enter(tour);
    mia->position = Place();
    // From the user's own place she goes 0.9 to the side, so that the two don't cover each other
    // in the pictures.
    mia->Walk(mia->position + Vector3{-0.9f, 0, 0.2f});
    tour.Wait(2);
    tour.Expect(VoiceUISet::Has(mia->id), "nobody knows her name");
    tour.Picture("names");

    Protos::UserDataBase vip;
    vip.Userid = mia->id;
    vip.UserName = "Mia";
    vip.VipLevel = 3;
    vip.VipEtime = -1;
    mia->SetState("UserInfoUpdata", vip);
    Protos::UserChat inColour;
    inColour.Userid = inColour.Usermouldid = mia->id;
    inColour.UserName = "Mia";
    inColour.Content = "I have a colour of my own";
    inColour.DanmuColor = {0.56f, 0.89f, 0.81f};
    // A reference into the live account, not a copy: writing to it changes what the client itself
    // reads.
    int& vipEnds = MainAccountData::Instance()->userBase->vip_etime;
    // Puts in 1 and keeps the old value, which must go back once the pictures are taken.
    // SetSelfInfo follows both changes, so that the panel takes them up.
    int ends = std::exchange(vipEnds, 1);
    auto people = CommonChatSystemController::GetInstance()->commonChatSystemView->people;
    people->SetSelfInfo(CommonChatPushList::Guest);
    tour.Wait(9); // the announcement lies over her
    tour.Picture("vip-names");
    mia->Share("ChatContent", inColour);
    tour.Picture("vips");
    vipEnds = ends;
    people->SetSelfInfo(CommonChatPushList::Guest);

    mia->Say("Hello! I kept the seat at the window for you");
    tour.Picture("mia-speaks");
    tour.Tap("btn_showkuang");
    tour.Wait(0.4);
    tour.Type("Coming!");
    tour.Tap("btn_send");
    // She hears the line with "says" before it, so this looks for what reached her and not for the
    // bare text that was typed.
    tour.Until([&] { return mia->heard.contains("says Coming!"); }, "Mia doesn't hear it");
    tour.Picture("answered");
    PersonCard::Open(mia->id);
    tour.Picture("card-from-chat");
    tour.Tap("btn_shield");
    tour.Until([&] { return MainAccountData::blockUser->Contains(engine::Text(mia->id)); },
               "Mia can't be blocked");
    tour.Picture("blocked");
    // The same button takes the block back. The tour waits until the id is gone from the list, for
    // Mia has much more to say below.
    tour.Tap("btn_shield");
    tour.Until([&] { return !MainAccountData::blockUser->Contains(engine::Text(mia->id)); },
               "Mia stays blocked");
    ImageCard2Controller::Instance()->CloseView();

    std::string much;
    // Each fifth round adds a line break instead of words: 240 times 13 letters and 60 breaks make
    // 3180 characters. They serve both as part of a name and as a message.
    for (int i = 1; i <= 300; ++i)
        much += i % 5 ? "endless talk " : "\n";
    auto endless = Create<Guest>(*PROTOCOLS::URL, "The one and only, the great " + much);
    endless->Enter("cloudtop-cafe");
    tour.Until([&] { return endless->isIn; }, "nobody else comes");
    endless->position = mia->position;
    endless->Walk(mia->position + Vector3{2, 0, 0});
    tour.Wait(2);
    tour.Picture("endless-name");
    endless->Say(much);
    tour.Picture("endless-talk");
    endless->Leave();

    // Each seventh line, 42 of the 300, carries markup: a huge size, a sprite and more text than
    // one line holds. The others are plain and short.
    for (int i = 1; i <= 300; ++i)
        mia->Say(i % 7 ? Format("Line {0}", i)
                       : Format("<size=500>Line {0}</size> <sprite=4> and more than fits into a "
                                "single line of the panel",
                                i));
    tour.Picture("three-hundred");
    // Moves the list away from its end, so that Mia's next line comes while the user reads
    // elsewhere. Then "message" has to appear, and a tap on it leads to the newest line.
    tour.Drag("scv_content", {0, -300});
    mia->Say("You don't see this yet");
    tour.Arrive("message");
    tour.Picture("reads");
    tour.Tap("message");
    tour.Picture("newest");
    tour.Tap("btn_emoji");
    tour.Tap("<sprite=3>");
    tour.Tap("<sprite=9>");
    tour.Picture("emoji");
    tour.Tap("btn_send");
    tour.Tap("btn_emoji");
    tour.Tap("btn_world");
    tour.Tap("SendInformation");
    tour.Type("Hello | world");
    tour.Tap("btn_send");
    tour.Picture("world");
    tour.Tap("btn_friend");
    // Mia's request names the user and goes out before the user's own tap on btn_concern; after
    // both, the tour looks for her among the friends.
    mia->Ask("circle/friendFollowMulti", {{"uids", OwnId()}});
    PersonCard::Open(mia->id);
    tour.Wait(0.5); // its buttons rest until it knows her
    tour.Tap("btn_concern");
    auto column = Node::FindInWorld("node_friendsList");
    // Searched anew at each try, since her entry may be added to the column only after a while.
    tour.Until([&] { return bool(column->FindDeep(mia->id)); }, "Mia isn't among the friends");
    tour.Picture("new-friend");
    ImageCard2Controller::Instance()->CloseView();
    tour.Tap(column->FindDeep(mia->id));
    tour.Tap("SendInformation");
    tour.Type("Only for you");
    tour.Tap("btn_send");
    tour.Until([&] { return mia->heard.contains("Only for you"); }, "Mia doesn't get it");
    tour.Picture("friends");
    tour.Tap("btn_Pullback");
    tour.Tap("roleCount");
    tour.Picture("people");
    tour.Tap("return");

    LandScapeChange::ScreenOrientation(false);
    tour.Wait(2);
    tour.Picture("portrait");
    PersonCard::Open(mia->id);
    tour.Picture("portrait-card");
    ImageCard2Controller::Instance()->CloseView();
    tour.Tap("btn_showkuang");
    tour.Picture("portrait-open");
    tour.Tap("btn_Pullback");
    // Back to landscape before the room is left, with time for the screen to turn.
    LandScapeChange::ScreenOrientation(true);
    tour.Wait(2);
    LeaveRoom(tour);
}
