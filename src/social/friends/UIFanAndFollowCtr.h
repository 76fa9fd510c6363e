// UIFanAndFollowCtr: the page of whom somebody follows and who follows them; the user's own has their friends, too.
// Who opens it may say what is to be left before somebody's page opens from it, and what comes back then:
//
//   SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW,
//               std::vector<Any>{int(PeopleList::Fans), userId, leave, comeBack}); // the last two may miss
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/stack/PageChain.h"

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
    brask::uikit::PageChain<UIFanAndFollowView> lists_;
    Callback<> mEnterOtherUI, mBackToCurUI;
};
