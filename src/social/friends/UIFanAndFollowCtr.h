// UIFanAndFollowCtr: the page of whom somebody follows and who follows them; the user's own has their friends, too.
// Who opens it from a page of their own says how to leave that, and how to come back from the next one:
//
//   SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW,
//               std::vector<Any>{int(PeopleList::Fans), userId, leave, comeBack}); // the last two may miss
#pragma once

#include "ui/mvc/BaseController.h"

class UIFanAndFollowView;

class UIFanAndFollowCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIFanAndFollowCtr)

    static Ref<UIFanAndFollowCtr> GetInstance() { return instance; }

    void Init() override;
    void OnOpenView(const Any& payload);
    void OnCloseView();
    void EnterOtherUIFun(const std::string& userId); // to somebody's page, and back to this one
    void ToUserInfo(const std::string& userId) { EnterOtherUIFun(userId); }

private:
    void AddFriend_EnterFriendFun(const std::string& userId, const Callback<>& leave,
                                  const Callback<>& comeBack);

    static inline Ref<UIFanAndFollowCtr> instance;
    Ref<UIFanAndFollowView> uIFanAndFollowView;
    Callback<> mEnterOtherUI, mBackToCurUI;
};
