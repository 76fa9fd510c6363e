// The tour through what a room offers beside talking: one's own party, who is there and who helps, the
// settings, gifts and invitations in the chat, and what everybody in the world hears.
#include "chat/messages/WorldText.h"
#include "chat/panel/CommonChatMono.h"
#include "config/account/MainAccountData.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/SharedCall.h"
#include "proto/chat.pb.h"
#include "proto/clients.pb.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/TapPerson.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/LandScapeChange.h"

// Takes the user through a party of her own, with two guests as witnesses. The room must exist
// before anybody can enter it, and its id ties all the calls together. What the user does by
// tapping is checked mostly by what Theo hears, and what the guests send is checked by what opens
// on the user's screen. ToWorld packs a WorldText into a chat request to target "0" and sends it
// over the guest's own connection, so the user's client gets it like anybody's message.
static void ToWorld(Guest& guest, WorldText::Kind kind, const std::string& text,
                    const std::string& extra) {
    Protos::ChatRequest request;
    request.Target = "0";
    request.Content = WorldText{kind, guest.id, "Mia", "", text, extra}.Write();
    guest.Send(Network::Opcode::ChatRequest, request);
}

void TourPeople(Tour& tour) {
    SignInAsJuno(tour);
    tour.Wait(1);
    const std::string me = OwnId();
    const std::string room = GiveParty(tour);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia"), theo = Create<Guest>(*PROTOCOLS::URL, "Theo");
    // Mia is named before she enters, by a call in the user's name. Both answers are ignored, so a
    // refusal wouldn't be reported here. Theo gets the same role later, through his card.
    SharedCall::Ask("room/roomManagerSet", {{"uid", mia->id}, {"room_id", room}},
                    &SharedCall::Ignore, &SharedCall::Ignore, Asking::Quiet);
    mia->Enter(room);
    theo->Enter(room);
    EnterRoom(tour, room);
    tour.Wait(2);
    Vector3 here = Place(); // nobody hides anybody
    mia->Walk(here + Vector3{-0.9f, 0, 0.2f});
    WalkThere(tour, *theo, here + Vector3{0.9f, 0, 0.2f});
    tour.Picture("party");
    TapPerson(tour, theo->id);
    // The condition does the work itself: each try asks for the card, until one returns true.
    tour.Until([] { return (*CommonChatMono::Instance)->ClickUserInfo(); }, "no card opens");
    tour.Picture("card");
    tour.Tap("banned");
    tour.Until([&] { return theo->heard.contains("ToUserStopMic"); }, "Theo isn't muted");
    tour.Tap("SetAdmini");
    tour.Until([&] { return theo->heard.contains("manager"); }, "Theo doesn't become a helper");
    tour.Picture("muted-helper");
    (*CommonChatMono::Instance)->SetCloseImageCard();
    tour.Tap("btn_managers");
    tour.Tap("SelectButton");
    tour.Picture("helpers");
    tour.Tap("RemoveButton");
    tour.Until([&] { return theo->heard.contains("manager"); }, "the others don't hear of it");
    tour.Picture("no-helpers");
    tour.Tap("ReturnButton");
    tour.Tap("return");

    // Theo's wish names the user as the other side. It makes ReLink pop up, and the tap on Sure
    // must send a message of the same name back to him.
    Protos::VoiceUpOrDown wish;
    wish.UserId = theo->id;
    wish.UserName = "Theo";
    wish.OtheruserId = me;
    wish.UpOrDown = true;
    wish.VoiceCommand = 2;
    theo->Share("VoiceUporDown", wish);
    tour.Arrive("ReLink");
    tour.Picture("asks-for-the-mic");
    // The whole path picks the Sure of this very popup.
    tour.Tap("UGUI/UILayerPop/ReLink/GB/Sure");
    tour.Until([&] { return theo->heard.contains("VoiceUporDown"); }, "Theo hears no answer");

    tour.Tap("AlotButton");
    tour.Picture("settings");
    tour.Tap("RoomInput");
    tour.Type("Juno's Late Show");
    tour.Tap("SaveRoomInfo");
    tour.Tap("ShowNick_toggle");
    tour.Picture("renamed");
    // The second tap puts the switch back to where it was before the picture.
    tour.Tap("ShowNick_toggle");
    tour.Tap("btn_close");
    tour.Wait(0.5);

    ToWorld(*mia, WorldText::Loudspeaker, "Open mic at Juno's, come and sing!", "3");
    // The extend field is text that holds JSON again, hence the escaped quotes inside. It tells of
    // a team with 2 of 8 places taken.
    ToWorld(*mia, WorldText::Rich, "Who comes along?",
            R"({"sub_type": 12, "extend": "{\"TeamId\": 7, \"SceneName\": \"Lantern Lake\", )"
            R"(\"SceneIcon\": \"rooms/lantern-lake.webp\", \"num\": 2, \"numMax\": 8}"})");
    tour.Tap("btn_showkuang");
    tour.Tap("btn_world");
    tour.Wait(3);
    tour.Picture("world");
    tour.Tap("btn_Typhon");
    tour.Tap("SendInformation");
    tour.Type("Everybody is welcome");
    tour.Picture("loudspeaker");
    tour.Tap("btn_send");
    tour.Picture("everybody-hears");

    mia->Ask("message/messagePrivateSend",
             {{"uid", me}, {"sub_type", "10"}, {"extend", R"({"count": 50})"}});
    tour.Tap("btn_friend");
    tour.Picture("gift");
    // The reference follows the account while the copy below keeps the old sum: with 200 coins
    // before, the wait ends at exactly 250.
    const int& coins = MainAccountData::Instance()->userBase->jb;
    const int before = coins;
    tour.Tap("btn_get");
    tour.Until([&] { return coins == before + 50; }, "her coins don't come");
    tour.Picture("taken");
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/Confirm");
    tour.Tap("btn_Pullback");
    tour.Wait(0.5);
    // The message is sent after the turn, so that it is laid out for the upright screen.
    LandScapeChange::ScreenOrientation(false);
    ToWorld(*mia, WorldText::Loudspeaker, "The second half begins!", "3");
    tour.Wait(4);
    tour.Picture("loudspeaker-upright");
    LandScapeChange::ScreenOrientation(true);
    tour.Wait(2);
    LeaveRoom(tour);
}
