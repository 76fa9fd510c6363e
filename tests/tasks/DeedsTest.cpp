// What people do counts for their tasks only if the deed tells of it, in code of all areas. A kind that nobody tells of
// can never be done, and nothing else would show that.
#include "engine/files/Files.h"
#include "tests/World.h"

using engine::Files;

namespace {

// A row of the table below: a kind of task and the one source file that has to name it. Code that
// moves to another file takes its row along, or the test fails.
struct Deed {
    // Written with its enum's name in front, exactly as it stands in the code. The enum's name
    // fixes where a match begins, so that PubDongTai isn't found inside AchievementPubDongTai.
    const char* kind;
    // Relative to the source folder.
    const char* where; // the file whose code tells of it
};

// The others are counted by the server.
constexpr Deed deeds[] = {
    {"TaskFunID::PlayGameTimes", "games/stage/DANGameMain.cpp"},
    {"TaskFunID::CommentDongTai", "social/feed/FeedRequests.cpp"},
    {"TaskFunID::ZanDongTai", "social/feed/FeedRequests.cpp"},
    {"TaskFunID::RelayDongTai", "social/ShareManager.cpp"},
    {"TaskFunID::PubDongTai", "media/publish/Posting.cpp"},
    {"TaskFunID::AchievementPubDongTai", "media/publish/Posting.cpp"},
    {"TaskFunID::PubScene", "editor/page/DecorationForm.cpp"},
    {"TaskFunID::AchievementPubRoom", "editor/page/DecorationForm.cpp"},
    {"TaskFunID::PubCloth", "ugc/cloth/UICreateClothController.cpp"},
    {"TaskFunID::PubModel", "editor/modelbuilder/RTCModelUpdataUI.cpp"},
    {"TaskFunID::BuySomeThing", "commerce/shop/GoodsOrder.cpp"},
    {"TaskFunID::AchievementFirstBuy", "commerce/shop/GoodsOrder.cpp"},
    {"TaskFunID::FollowOther", "social/friends/MakingFriendProxy.cpp"},
    {"TaskFunID::FollowByOther", "social/inbox/MyMessNewsFeedController.cpp"},
    {"TaskFunID::ChatWithOther", "social/messages/ChatController.cpp"},
    {"TaskFunID::PlaySceneWithOther", "hub/team/UIPlayMate.cpp"},
    {"TaskFunID::AchievementPlayWithOther", "hub/team/UIPlayMate.cpp"},
    {"TaskFunID::ChatOneByOne", "hub/match/UISoulMatchCtr.cpp"},
    {"TaskFunID::AchievementSoulMatch", "hub/match/UISoulMatchCtr.cpp"},
    {"TaskFunID::JoinChatRoom", "hub/party/PartyNewView.cpp"},
    {"TaskFunID::SendGiftTimes", "commerce/wishlist/WishListController.cpp"},
    {"TaskFunID::AchievementSendGift", "commerce/wishlist/WishListController.cpp"},
    {"TaskFunID::SendCoinTimes", "commerce/gifts/UIGiftSendDetail.cpp"},
    {"TaskFunID::WatchAdTimes", "commerce/adverts/AdController.cpp"},
    {"TaskFunID::ShareOne", "social/ShareManager.cpp"},
    {"TaskFunID::AchievementGetGift", "social/messages/ChatNews.cpp"},
    {"TaskFunID::AchievementPakour", "games/stage/DANGameMain.cpp"},
    {"TaskFunID::AchievementPartyRoom", "hub/party/PartyChooseItem.cpp"},
    {"TaskFunID::PlayScene", "tasks/Classes.cpp"},
    {"TaskFunID::PackFaceTimes", "avatar/editor/UICharacterController.cpp"},
    {"TaskFunID::DressUserHomeTimes", "home/manager/SceneHomeManager.cpp"},
    {"HomeTaskType::DecorateWall", "home/page/SceneHomeWalls.cpp"},
    {"HomeTaskType::DecorateElement", "editor/bars/BuildObjectBar.cpp"},
    {"HomeTaskType::BuyElement", "editor/catalogue/HomeSceneObjListView.cpp"},
    {"HomeTaskType::PlaceElement", "editor/catalogue/HomeSceneObjListView.cpp"},
    {"HomeTaskType::WearPet", "home/page/SceneHomeTaskView.cpp"},
    {"HomeTaskType::DeleteElement", "building/BuildingManager.cpp"},
    {"HomeTaskType::UnLockArea", "home/page/SceneHomeUnlocking.cpp"},
    {"HomeTaskType::UseSky", "editor/catalogue/HomeSceneObjListView.cpp"},
};

} // namespace

// Searches the sources as plain text, so it shows that a kind is named in its file, not that the
// line is reached when the deed is done. It needs the source folder beside the content folder at
// run time.
TEST_F(World, EachDeedThatTasksWaitForIsTold) {
    for (const auto& [kind, where] : deeds) {
        auto code = Files::Read(Files::ContentFolder() + "/../src/" + where);
        // A file that can't be read ends the test at once, as there is no text to search. A
        // missing kind just counts as a failure, and the remaining rows are still checked.
        ASSERT_TRUE(code) << where;
        const std::string name = kind;
        const auto at = code->find(name);
        // The name has to end where the match ends: PlayScene isn't told of by PlaySceneWithOther,
        // where a W follows. Just the first match is judged. If it is the last thing in the text,
        // the character behind it is the string's closing zero, which is no letter or digit.
        const bool isTold = at != code->npos && !std::isalnum((*code)[at + name.size()]);
        EXPECT_TRUE(isTold) << where << " doesn't tell of " << name;
    }
}
