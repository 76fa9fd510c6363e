// What the user has changed in one place is so in all others that show it.
#include "chat/panel/CommonChatSystemProxy.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/ui/CanvasScaler.h"
#include "games/werewolf/LRSController.h"
#include "hub/HomePageData.h"
#include "hub/rooms/RoomTabListFriendItem.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "social/centre/sections/OwnScenes.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "tasks/Deeds.h"
#include "tests/net/Api.h"
#include "ugc/SceneLikes.h"
#include "ugc/saved/preshowscene.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

namespace {

// Changes something in one place, such as whom the user follows, a liked room or a published
// scene, and checks that the other places learn of it. Tests queue the server's texts in
// `answers`, act through a cell, page or controller, and let AwaitAnswers finish the requests
// before they look. What goes round as an event is written into `heard` by Hear, which has to be
// called before the act, or the event is missed. Other tests read the shared record itself, to see
// that it was changed in place. Those that need a controller register it first with Regist.
class KnownEverywhereTest : public Api {
protected:
    KnownEverywhereTest() {
        for (const char* root : {"UGUI/UGUIRoot", "UGUI/UILayerPop", "UGUI/UILayerSys"})
            At(root)->GetOrAdd<engine::CanvasScaler>();
    }
    static void Regist(EnumUIController id) {
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    }
    // Writes down what is told.
    template <class T>
    void Hear(const Event<std::string, T>& event) {
        // An event for "9" with value 1 adds "9:1 ". The event's own name isn't written, so a test
        // that hears two events can't tell them apart in the text.
        Watcher::On(event, Callback<std::string, T>([this](const std::string& of, const T& value) {
                        heard += of + ":" + ToText(int(value)) + " ";
                    }));
    }
    // Grows through the whole test and isn't emptied between steps, so a later check repeats what
    // was heard before.
    std::string heard;
};

} // namespace

TEST_F(KnownEverywhereTest, WhoIsFollowedInTheHub) {
    Hear(MessageTypes::friendFollow);
    std::string deeds;
    // Only the deed's name is kept; the second text that comes with it is of no concern here.
    Watcher::On(Deeds::Done,
                Callback<std::string, std::string>(
                    [&](const std::string& deed, const std::string&) { deeds += deed + " "; }));
    auto cell =
        engine::BuildTemplate("Hub/Person", At("UGUI/UILayerPop"))->Get<RoomTabListFriendItem>();
    auto follow = cell->ThisNode().Find("Follow");
    auto mia = Create<UserRecommendList>();
    mia->user_id = "9";
    cell->InitData(mia);
    cell->ThisNode().SetActive(true);
    Tap(follow);
    AwaitAnswers();
    EXPECT_EQ(heard, "9:1 ");
    EXPECT_EQ(deeds, std::string(TaskFunID::FollowOther) + " ");
    // The test's own event is heard too, which is the "9:0" in the middle below. The cell has to
    // take it in, or the next tap wouldn't follow again.
    Watcher::Dispatch(MessageTypes::friendFollow, "9", 0); // the user lets them go on their page
    Tap(follow);
    AwaitAnswers();
    EXPECT_EQ(heard, "9:1 9:0 9:1 ") << "they can't be followed again";
}

// The game of wolves asks for each person's card once.
TEST_F(KnownEverywhereTest, WhoIsFollowedOnTheirPageIsSoInGames) {
    Regist(EnumUIController::LRSController);
    LRSController::GetInstance()->isin = true;
    answers = {R"({"code": "0", "user_info": {"user_id": "9", "follow": 2, "fans_num": 3}})",
               R"({"code": "0", "follow": 3})"};
    LRSController::Profile mia;
    auto ask = [&] {
        // Forgets the card of the last call, so that the check after the second `ask` can't pass
        // with the first one's card.
        mia = nullptr;
        LRSController::GetInstance()->GetUserInfo("9", [&](const auto& profile) { mia = profile; });
        AwaitAnswers();
    };
    ask();
    Watcher::Dispatch(MessageTypes::friendFollow, "9", 3);
    ask();
    ASSERT_TRUE(mia);
    EXPECT_EQ(mia->follow, 3);
    // The card came with 3 fans and follow 2. The event made it 3, so the user counts as one more
    // fan: 3 + 1 = 4.
    EXPECT_EQ(mia->fans_num, 4);
    answers = {R"({"code": "0", "follow": 2})"};
    LRSController::GetInstance()->GetFriendFollow("9", {}); // this tells it as well
    AwaitAnswers();
    // Follow goes from 3 back to 2, which takes one fan away: 4 - 1 = 3. The card isn't asked for
    // again, so the change must reach the record that `mia` already holds; 2 would mean that both
    // the answer and its event were counted.
    EXPECT_EQ(mia->fans_num, 3) << "it was counted twice";
}

TEST_F(KnownEverywhereTest, WhoHasANewNameIsCalledSoAfterTheNextGame) {
    Regist(EnumUIController::LRSController);
    answers = {R"({"code": "0", "user_info": {"user_id": "9", "nickname": "Mia"}})",
               R"({"code": "0", "user_info": {"user_id": "9", "nickname": "Zoe"}})"};
    std::string names;
    // `isin` isn't set here, unlike in the test before. Both turns must reach the server: a card
    // kept from the first would give "Mia Mia ".
    for (int games = 0; games < 2; ++games) {
        LRSController::GetInstance()->GetUserInfo(
            "9", [&](const auto& profile) { names += std::string(profile->nickname) + " "; });
        AwaitAnswers();
    }
    EXPECT_EQ(names, "Mia Zoe ");
}

TEST_F(KnownEverywhereTest, ARoomThatIsLikedByAThingInIt) {
    Hear(SceneLikes::refresh_main_dianzan);
    Hear(SceneLikes::dianzan_or_Undianzan);
    // Two answers for each of the two calls: first how the scene stands, then a plain success. By
    // the second call the scene has 5 likes and is starred.
    answers = {R"({"code": "0", "scene_info": {"zan_num": 4, "is_stared": 2}})", R"({"code": "0"})",
               R"({"code": "0", "scene_info": {"zan_num": 5, "is_stared": 1}})",
               R"({"code": "0"})"};
    auto room = Create<RoomData>();
    room->zan_num = 4; // as the hub read it
    // SetSceneStar is given no room, so one has to be joined before it is called.
    RoomSync::GetInstance()->RoomJoin(room, "lake", MSceneType::NOR, false);
    CommonChatSystemProxy::SetSceneStar();
    AwaitAnswers();
    CommonChatSystemProxy::SetSceneStar();
    AwaitAnswers();
    // The second call finds the room liked already and has to tell the same 5 and 1 again, not a
    // count of 6 or 4.
    EXPECT_EQ(heard, "lake:5 lake:1 lake:5 lake:1 ");
}

// Somebody taps "Publish" and leaves the page before the answer.
TEST_F(KnownEverywhereTest, WhatIsPublishedThoughItsPageHasClosed) {
    Regist(EnumUIController::SceneDetailsController);
    // One answer carries comments, types, styles and the list of scenes, so it serves whichever of
    // them a request reads. Its scene has status 3 and a room, while the record below starts with
    // status 2 and no room.
    answers = {R"({"code": "0", "comment": {"total": 0, "list": []},
            "types": [{"scene_type_id": "1", "scene_sub_type_id": "11", "scene_sub_type_name": "Parks"}],
            "style": [{"scene_style_id": "5", "scene_style_name": "Calm"}],
            "scene_list": {"list": [{"scene_id": "80", "scene_status": "3", "room_id": "lake"}]}})"};
    auto scene = Create<SceneListData>();
    scene->scene_id = "80";
    scene->scene_name = "Lake";
    scene->scene_status = "2";
    auto page = engine::BuildTemplate("UI/PersonCenter/PreShowScene", At("UGUI/UILayerPop"))
                    ->Get<preshowscene>();
    page->Open(scene);
    AwaitAnswers();
    Tap(page->ThisNode().FindDeep("releasebtn"));
    AwaitAnswers();
    int told = 0;
    // Listens only from here on, so that what opening the page and its first button may have told
    // doesn't count.
    Watcher::On(OwnScenes::changed, Callback<OwnScenes::Scene>([&](const auto&) { ++told; }));
    // Answers are held back over both the tap and the end of the page, and let go only when the
    // page is destroyed. From then on `page` must not be used; the checks go by `scene`, which the
    // test holds itself.
    holds = true;
    Tap(page->ThisNode().FindDeep("Publish"));
    Run(0.1);
    DestroyNow(&page->ThisNode());
    holds = false;
    AwaitAnswers();
    EXPECT_EQ(OwnScenes::StatusOf(*scene), OwnScenes::Public);
    EXPECT_GT(told, 0) << "lists still say that it is private";
    EXPECT_EQ(std::string(scene->room_id), "lake") << "there is no way in but the editor";
}
