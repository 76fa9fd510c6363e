// UIFriendsHomePageView: the page of somebody else. FriendsHomePageController opens it.
#pragma once

#include "server/AskedPerson.h"
#include "social/homepage/frame/PersonPage.h"

namespace engine {
class Button;
class CanvasGroup;
class Label;
} // namespace engine
class FollowButton;
class VoiceCardPlayer;

class UIFriendsHomePageView final : public PersonPage {
    DESCRIBED(UIFriendsHomePageView)

    void Load(); // who they are; again after a failure

    // -- What its buttons do ----------------------------------------------------------------------------------
    void Back();
    void OpenMore();
    void CloseMore();
    void Report();
    void Block();    // blocks them, or unblocks them
    void ShowHead(); // large
    void CloseIcon();
    void JoinRoom();
    void ShowPosts();
    void ShowFollows();
    void ShowFans();
    void Chat();
    void Gift();
    void VisitHome();
    void Like(); // likes them, or takes it back

protected:
    void Created() override;

private:
    void OnUser(const Shared<JsonUserInfoData>& user);
    void ShowAvatar();
    void ShowRelation();
    void ShowPlace();
    void ShowLikes();
    void OnLiked(); // by a tap here
    void OnStarred(const std::string& whom, const bool& likes);
    void OnFollowed(const std::string& whom, const int& follow);
    void OnFan(const std::string& whom);
    void Change(const std::function<void(JsonUserInfoData&)>& change);
    void OnBlocked(const std::string& whom);

    Ref<Node> Coming, Failed, MoreSheet, Side, Heart, LargeHead;
    Ref<Node> Do, Dots; // buttons that make no sense on the user's own page
    Ref<engine::Picture> LargeIcon;
    Ref<engine::Button> LikeButton, Visit, BlockButton, Unblock;
    Ref<engine::Label> HomeName, HomeState;
    Ref<FollowButton> Follow, BarFollow;
    Ref<VoiceCardPlayer> Voice;
    // What has changed since the request: its answer may be from before that.
    std::vector<std::function<void(JsonUserInfoData&)>> meanwhile_;
    // Others' lists lead to one's own page, too.
    AskedPerson own_{this, {this, &UIFriendsHomePageView::ShowUser}};
};
