/*
 * Makes links that lead to a person, a room or a post, and follows the link by which the user
 * came. Share asks afos for a link and hands it to the device to pass on. An incoming link is kept
 * in deepLinkArgs and its inviter is stored at once, while CheckDeepLinkArgs acts on its target
 * later, and a single time. Init has to run first, since it finds afos and starts listening.
 */
#include "social/ShareManager.h"

#include "config/account/MainAccountData.h"
#include "core/world/CommonCoroutine.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "hub/HomeTab.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "player/CameraController.h"
#include "room/RoomDoors.h"
#include "scene/RoomSceneController.h"
#include "social/AttributionObjectScript.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/homepage/FriendsHomePageView.h"
#include "tasks/Deeds.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(ShareManager, SingletonClass<ShareManager>)

void ShareManager::Init() {
    Watcher::On(PalluPlatformSDK::DeepLink,
                {this, [this](const std::string& json) { OnDeepLinkRecieved(json); }});
    Watcher::On(PalluPlatformSDK::HasShared, {this, &ShareManager::OnHasShared});
    // Without the UGUI node or its script afos stays null, and Share then returns without doing
    // anything.
    if (auto pages = Node::FindInWorld("UGUI"))
        afos = pages->Get<AttributionObjectScript>();
    if (afos)
        afos->Init();
}

void ShareManager::OnHasShared() { Deeds::Tell(TaskFunID::ShareOne); }

// -- Inviting ------------------------------------------------------------------------------------------------------

void ShareManager::Share(const std::string& value, const std::string& sub1, const std::string& sub2,
                         const std::string& text) {
    if (!afos)
        return;
    // The parameter hides the member of the same name, hence this->text: an empty argument falls
    // back on the default greeting. The callback holds a copy, as the link may come after Share
    // has returned.
    const std::string above = text.empty() ? this->text : text;
    afos->generateAttributionLink(
        [above](const std::string& link) {
            if (!engine::Device::Share(above + "\n" + link))
                Toast("已复制链接");
        },
        [] { Toast("Failed to generate sharing link, please try again.", 5); }, OwnId(), value,
        sub1, sub2);
}
void ShareManager::ShareUser(const std::string& userId) { Share("user", userId, "", ""); }
void ShareManager::ShareRoom(const std::string& roomId) { Share("room", roomId, "", ""); }
void ShareManager::SharePost(const std::string& postId, const std::string& userId) {
    // CheckAndDoPost reads the post from deep_link_sub1 and its author from deep_link_sub2, so the
    // order of these two matters.
    Share("post", postId, userId, "");
    Deeds::Tell(TaskFunID::RelayDongTai);
}

// -- Being invited -------------------------------------------------------------------------------------------------

void ShareManager::OnDeepLinkRecieved(const Json& deepLinkArgs, bool isDefferd) {
    this->deepLinkArgs = deepLinkArgs;
    this->isDefferd = isDefferd;
    CheckAndDoInviteReward();
}

void ShareManager::OnDeepLinkRecieved(const std::string& argsJson) {
    Log::Info("deep link " + argsJson);
    auto args = Json::Parse(argsJson);
    // Text that doesn't parse to a JSON object leaves the previous link in place.
    if (!args || !args->IsObject())
        return Log::Warning("this is no link: " + argsJson);
    deepLinkArgs = *args;
    CheckAndDoInviteReward();
}

void ShareManager::CheckAndDoInviteReward() {
    // A link without an inviter keeps the ShareId that is already stored.
    if (std::string inviter = deepLinkArgs["inviter"].AsText(); !inviter.empty())
        *MainAccountData::ShareId = inviter;
}

void ShareManager::CheckDeepLinkArgs() {
    // The flag is set by the first call even if no link has come by then, so later calls return
    // here whatever arrived in between.
    if (std::exchange(isChecked, true))
        return;
    const std::string kind = deepLinkArgs["deep_link_value"].AsText();
    if (kind == "user")
        CheckAndDoUser();
    else if (kind == "room")
        CheckAndDoRoom();
    else if (kind == "post")
        CheckAndDoPost();
}

void ShareManager::OpenHomePageOf(const std::string& userId) {
    for (auto page : {GameCustomEvent::CLOSE_HOME_VIEW, GameCustomEvent::CLOSE_MAIN_VIEW})
        SendMessage(page, true);
    // The callback brings back the home view, at its home tab, because the loop above has closed
    // it.
    FriendsHomePageController::GetInstance()->OpenPageUI(
        userId, {this, [] { SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::home); }}, false);
}

void ShareManager::CheckAndDoUser() {
    if (std::string user = deepLinkArgs["deep_link_sub1"].AsText(); !user.empty())
        OpenHomePageOf(user);
}

void ShareManager::CheckAndDoRoom() {
    const std::string room = deepLinkArgs["deep_link_sub1"].AsText();
    if (room.empty())
        return;
    // Taken before the request goes out. Both replies ask it first, so one that is no longer
    // wanted neither changes the room nor shows a message.
    auto isWanted = RoomDoors::Wish();
    auto enter = [isWanted](const Json& reply) {
        if (!isWanted())
            return;
        const Json& data = reply["room_data"];
        if (data.Size() == 0)
            return Toast("Room does not exist", 5);
        RoomSceneController::GetInstance()->RankToRefreshScene(data);
        CameraController::GetInstance()->GetCamera()->SetEnabled(true);
    };
    auto refused = [isWanted](const Json& reply) {
        if (isWanted())
            RoomDoors::SayShut(reply);
    };
    SharedCall::Ask(PROTOCOLS::roomData, {{"room_id", room}}, {this, enter}, {this, refused});
}

// The post itself has no page of its own outside the feed: its author's posts open.
void ShareManager::CheckAndDoPost() {
    const std::string author = deepLinkArgs["deep_link_sub2"].AsText();
    // The post's id is only checked for being there; what opens depends on the author alone.
    if (author.empty() || deepLinkArgs["deep_link_sub1"].AsText().empty())
        return;
    OpenHomePageOf(author);
    // The page gets half a second before its tab is switched. It is fetched anew in the callback
    // and tested, as there may be none by then.
    brask::utils::CommonCoroutine::DelayCall(
        0.5f, {this, [] {
                   auto page = FriendsHomePageController::GetInstance()->Page();
                   if (page)
                       page->ChangeLable(HomePageInfoLableType::Dynamic);
               }});
}
