// The game server no longer takes the user, who is in a room. Whoever signs in next finds neither the room nor a line of
// theirs.
#include "config/account/MainAccountData.h"
#include "core/events/Watcher.h"
#include "net/socket/Networker.h"
#include "room/RoomSync.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatConversation.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

void TourRefused(Tour& tour) {
    SignInAs(tour, "Cleo"); // has a look by now
    const std::string cleo = OwnId();
    SignInAsJuno(tour);
    EnterRoom(tour, "playground");
    MainAccountData::Instance()->token = "of yesterday";
    auto line = Create<ChatLine>();
    line->message = Create<JsonChatDataList>();
    line->message->content = "A secret";
    ChatController::GetInstance()->Send(cleo, line);
    Watcher::Dispatch(Networker::LinkLost);
    tour.Arrive("SignInQuestion", 60);
    tour.Picture("refused");
    tour.Tap("UGUI/UILayerGuide/SignInQuestion/Box/Buttons/Back");
    tour.Arrive("UILogin", 60);
    tour.Picture("another-way");
    SignInAs(tour, "Milo");
    tour.Wait(1);
    tour.Expect(!RoomSync::GetInstance()->GetRoomData(), "Milo is in Juno's room");
    tour.Expect(ChatController::GetInstance()->Unsent(cleo).empty(), "Milo finds Juno's letter");
    tour.Picture("somebody-else");
    EnterRoom(tour, "quiet-water");
    LeaveRoom(tour);
}
