// ZLDynamicView: the page over the plaza of friends, with the cards of who stands there.
#pragma once

#include "core/timers/Retry.h"
#include "ui/mvc/BaseView.h"

class FriendClassListInfo;
class ModellingCard;
class PersonUserInfoItem;
class PlazaStage;
class SelfActionSet;

class ZLDynamicView final : public brask::uikit::BaseView {
    DESCRIBED(ZLDynamicView)
    ZLDynamicView() : BaseView({.mPrefabPath = "QBSystem/QB_Dynamic", .mCovers = Covers::Pages}) {}

    void ShowCard(const Ref<PersonUserInfoItem>& person); // one's own, or a friend's
    void CloseCard();
    void OnFollowed(const std::string& whom, int follow);
    void OnFan();

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

private:
    void OnTap(const char* button, const Callback<>& tapped);
    void Load();
    void OnFriends(const Shared<FriendClassListInfo>& friends);
    void LookAgain(); // after a refusal
    bool IsEmpty() const;
    bool IsHere(const std::string& userId) const;
    void GoToStart();
    void ShowOwnCard();
    void AddFriend();

    Ref<PlazaStage> stage_;
    Ref<ModellingCard> modellingCard;
    Ref<SelfActionSet> selfActionSet;
    Ref<PersonUserInfoItem> open_; // whose card is open
    bool isOutdated_ = false;      // people came or went while a card was open
    Retry fanAgain_{this, 1};
};
