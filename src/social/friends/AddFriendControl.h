// AddFriendControl: the page that finds people to follow: by name or ID, by their card, or some who may fit.
//
//   SendMessage(GameCustomEvent::Open_AddFriendView, OwnId());
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"
#include "ui/stack/PageChain.h"

class FollowData;

class AddFriendView final : public brask::uikit::BaseView {
    DESCRIBED(AddFriendView)
    AddFriendView()
        : BaseView({.mPrefabPath = "AddFriend/UIAddFriend",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void InitID(const std::string& userId); // the user's own
    void RecommendFun();                    // asks who may fit

    void OnCreate() override;

private:
    void OnTap(const char* button, const Callback<>& tapped);
    void OnType(const std::string& text);
    void PointerClick();
    void userIdBtnFun();
    void RecommendGenerate(const List<Shared<FollowData>>& people);

    std::string userId_;
};

class AddFriendControl final : public brask::uikit::BaseController {
    DESCRIBED(AddFriendControl)

    static Ref<AddFriendControl> GetInstance() { return _inst; }

    void Init() override;
    void Close();

private:
    void Open(const Any& userId);

    static inline Ref<AddFriendControl> _inst;
    brask::uikit::PageChain<AddFriendView> pages_;
};
