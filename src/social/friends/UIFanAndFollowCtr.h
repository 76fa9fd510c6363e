// UIFanAndFollowCtr: the page of whom somebody follows and who follows them; the user's own has their friends, too.
// It opens with a PeopleOpening.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/stack/PageChain.h"

class UIFanAndFollowView;

class UIFanAndFollowCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIFanAndFollowCtr)

    static Ref<UIFanAndFollowCtr> GetInstance() { return instance; }

    void Init() override;
    void OnOpenView(const Any& page);
    void OnCloseView();
    void EnterOtherUIFun(const std::string& userId,
                         const Callback<>& comeBack = {}); // to their page
    void ToUserInfo(const std::string& userId) { EnterOtherUIFun(userId); }

private:
    void AddFriend_EnterFriendFun(const std::string& userId, const Callback<>& leave,
                                  const Callback<>& comeBack);

    static inline Ref<UIFanAndFollowCtr> instance;
    brask::uikit::PageChain<UIFanAndFollowView> lists_;
};
