// The tour through whom one follows and who follows one, finding friends, and the plaza where they stand.
#include "config/account/MainAccountData.h"
#include "engine/controls/ListView.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/scene/Frame.h"
#include "hub/HomeController.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "social/friends/PeopleList.h"
#include "social/friends/PeopleOpening.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/plaza/CameraPersonUI.h"
#include "social/plaza/PersonUserInfoItem.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/profiles/Friends.h"
#include "ugc/SceneDetailsController.h"

// They and the user follow each other, and each stands in a way of their own.
static void MakeFriends(Tour& tour) {
    // Counts the friends from 1 to 7 and gives each a state from it.
    int state = 0;
    std::string ids;
    for (const char* name : {"Otto", "Lola", "Bo", "Rory", "Samira", "Jonah", "Elin"}) {
        auto friend_ = Create<Guest>(*PROTOCOLS::URL, name);
        friend_->Ask("user/userInfoSet", {{"nickname", name}});
        // The count goes up first and is used again for the text. Otto has 1 and gets state 2
        // without words, Lola has 2 and gets state 3 with "Cake at six", Jonah has 6 and gets
        // state 1, and Elin has 7 and gets state 2 again.
        friend_->Ask("user/userStateSet", {{"state_id", ToText(++state % 6 + 1)},
                                           {"state_content", state % 2 ? "" : "Cake at six"}});
        friend_->Ask("circle/friendFollow", {{"user_id_f", OwnId()}});
        // The guest isn't needed after this, but its id is: the ids are joined with commas, also
        // after the last one, for the single request below.
        ids += friend_->id + ",";
        Destroy(friend_);
    }
    bool isDone = false;
    // The guests already follow the user, and this one request makes the user follow them back,
    // which makes them friends.
    SharedCall::Ask("circle/friendFollowMulti", {{"uids", ids}},
                    Callback<Json>([&](const Json&) { isDone = true; }), &SharedCall::Ignore);
    tour.Until([&] { return isDone; }, "nobody becomes a friend");
    tour.Wait(10); // for the banners to go
}

// To somebody's two thousandth fan.
static void PullThroughFans(Tour& tour) {
    // Stays empty until the search has answered, which is what the wait below goes by.
    std::string zola;
    SharedCall::Ask("user/userSearch", {{"content", "Zola"}},
                    Callback<Json>([&](const Json& reply) {
                        zola = reply["user_list"]["list"][0]["user_id"].AsText();
                    }),
                    &SharedCall::Ignore);
    tour.Until([&] { return !zola.empty(); }, "there is no Zola");
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW,
                PeopleOpening{PeopleOpening::Fans, zola});
    tour.Arrive("FanAndFollow");
    auto list = Node::FindInWorld("UGUI/UILayerPop/UIFanAndFollowView/FanAndFollow/People/List")
                    ->Get<engine::ListView>();
    tour.Until(
        [&] {
            // Each time round, the list jumps to the last row it has so far, for it to load the
            // next ones. With 50 rows it moves to row 49 and asks again later, until there are
            // 2000.
            list->MoveTo(list->Count() - 1);
            return list->Count() >= 2000;
        },
        "the list ends early", 60);
    tour.Picture("last-fans");
    tour.Tap("UGUI/UILayerPop/UIFanAndFollowView/FanAndFollow/Top/Back");
}

// People on the plaza stand in the scene and can't be tapped by a path. A point one unit above the
// person's position is turned into a pixel of the camera that draws them, and a finger goes down
// and up there.
static void TapPerson(const Ref<PersonUserInfoItem>& person) {
    auto camera = CameraPersonUI::Instance()->Get<engine::Camera>();
    Vector3 pixel = camera->WorldToScreen(person->ThisNode().Position() + Vector3::Up);
    engine::Touch::Down({pixel.x, pixel.y});
    // A frame passes between down and up, so that the press is seen before it ends.
    engine::RunFrame(0.02);
    engine::Touch::Up();
    engine::RunFrame(0.02);
}

// Asks the server for the plaza's room and runs the tour until the answer is there, so callers get
// a filled room and never an empty one.
static Shared<RoomData> Plaza(Tour& tour) {
    Shared<RoomData> room;
    SharedCall::Ask(PROTOCOLS::roomData, {{"room_id", "friends-plaza"}},
                    Callback<Json>([&](const Json& reply) {
                        room = engine::FromJson<RoomData>(reply["room_data"]);
                    }),
                    &SharedCall::Ignore);
    tour.Until([&] { return bool(room); }, "there is no plaza");
    return room;
}
// Goes in as a user does: the page about the room first, then the scene from there. It returns
// once somebody stands in the plaza, so callers can tap people at once.
void EnterPlaza(Tour& tour) {
    auto page = SceneDetailsController::GetInstance();
    page->JumpToRefreshScene(Plaza(tour), 1);
    tour.Arrive("UISceneDetail0");
    page->ToScene();
    tour.Arrive("QB_Dynamic");
    // The scene arrives before its people do, and these are counted by the children of
    // "PersonsUI".
    tour.Until([] { return Node::FindInWorld("PersonsUI")->ChildCount() > 0; }, "nobody is there");
    tour.Wait(3);
}
// Expects the tour to be in the plaza with nothing over the back button, and ends in the hub. The
// people must have gone with the scene.
void LeavePlaza(Tour& tour) {
    tour.Tap("backBtn");
    tour.Arrive("UIHome11");
    tour.Expect(!Node::FindInWorld("QBPersons"), "the plaza is gone");
}

static void LookAtFriends(Tour& tour) {
    EnterPlaza(tour);
    tour.Picture("plaza");

    tour.Tap("mine");
    tour.Picture("own-state");
    tour.Tap("1"); // dances
    tour.Tap("State(Clone)");
    tour.Picture("tries-another");
    tour.Tap("Close");
    tour.Wait(1);

    // The user stands among the others, in a node named "load_" with the own id. That one is
    // passed over, and the first other person is tapped.
    for (const auto& person : Node::FindBehaviours<PersonUserInfoItem>())
        if (person->ThisNode().Name() != "load_" + OwnId()) {
            TapPerson(person);
            break;
        }
    tour.Tap("MP_InputField");
    tour.Type("It has a flower!");
    tour.Tap("SendButton");
    // The message board shows that the tap has reached a person and the words were sent.
    tour.Arrive("MessageBoard(Clone)");
    tour.Picture("friend");
    tour.Tap("Close");
    tour.Tap("addFriend");
    tour.Picture("find-wide");
    tour.Tap("FriendItem(Clone)");
    tour.Wait(2);
    tour.Picture("page");
    // The friend's page lies over the search, so it is closed first; then the search is left by
    // its own button, and the plaza has to be there still.
    FriendsHomePageController::GetInstance()->ClosePageUI();
    tour.Tap("UGUI/UILayerPop/AddFriendView/UIAddFriend/Top/Back");
    tour.Picture("plaza-again");
    LeavePlaza(tour);
}

void TourFriends(Tour& tour) {
    SignInAsJuno(tour);
    // Comes before any list is opened, so that fans and friends have rows to show and tap.
    MakeFriends(tour);
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW,
                PeopleOpening{PeopleOpening::Fans, OwnId()});
    tour.Arrive("FanAndFollow");
    tour.Picture("fans");
    tour.Tap("btn_friends");
    tour.Picture("friends");
    tour.Tap("item(Clone)");
    tour.Arrive("UIFriendsHomePage");
    tour.Wait(2);
    tour.Picture("somebody");
    FriendsHomePageController::GetInstance()->ClosePageUI();
    tour.Arrive("FanAndFollow");
    tour.Tap("UGUI/UILayerPop/UIFanAndFollowView/FanAndFollow/Top/Back");
    PullThroughFans(tour);

    SendMessage(GameCustomEvent::Open_AddFriendView, OwnId());
    tour.Arrive("UIAddFriend");
    tour.Picture("find");
    tour.Tap("ImputID");
    // A single letter is enough for the search, and the wait after it gives the results time to
    // come.
    tour.Type("a");
    tour.Wait(1.5);
    tour.Picture("found");
    tour.Tap("UGUI/UILayerPop/AddFriendView/UIAddFriend/Top/Back");

    SendMessage(GameCustomEvent::FindFriendsView_Open, List<Text>());
    tour.Arrive("FindFriendsView");
    tour.Tap("item(Clone)");
    tour.Picture("choose");
    tour.Tap("UGUI/UILayerSys/FindFriendsView/FindFriendsView/Top/Back");

    SendMessage(GameCustomEvent::FriendRequstView, "friend:107");
    tour.Arrive("FriendRequest");
    tour.Picture("request");
    tour.Tap("SendButton");
    tour.Vanish("FriendRequest");

    SendMessage(GameCustomEvent::MakingFriendView);
    tour.Arrive("MakingFriend");
    tour.Picture("fans-to-follow");
    tour.Tap("item(Clone)");
    tour.Arrive("UIFriendsHomePage");
    // The list must be hidden while the page is open, and there again afterwards, since its back
    // button is tapped next.
    tour.Expect(!Node::FindInWorld("MakingFriend"), "the list lies over the page");
    FriendsHomePageController::GetInstance()->ClosePageUI();
    tour.Tap("UGUI/UILayerPop/MakingFriendView/MakingFriend/Top/Back");

    LookAtFriends(tour);

    EnterRoom(tour, "moon-garden");
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true); // as through a door there
    // The plaza is asked for in the capture, so its room has come before BackHome1 is even called.
    // Inside the callback the tour would have to wait in the middle of the change of scenes.
    HomeController::GetInstance()->BackHome1(
        [room = Plaza(tour)] { HomeController::GetInstance()->JumpToRefreshScene(room); });
    tour.Arrive("QB_Dynamic");
    // The scene can be there while the loading page still covers it, so both are waited for.
    tour.Vanish("UILoad2");
    tour.Wait(2);
    tour.Picture("through-a-door");
    LeavePlaza(tour);
    tour.Picture("hub");
}
