// UIMyCenterCtr: the user's own page, a tab of the hub.
//
//   SendMessage(GameCustomEvent::OPEN_MYCENTER_VIEW);
//   SendMessage(GameCustomEvent::CLOSE_MYCENTER_VIEW, false); // true: for good
#pragma once

#include "ui/mvc/BaseController.h"

class JsonUserInfoData;
class UIMyCenterView;

class UIMyCenterCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIMyCenterCtr)

    static Ref<UIMyCenterCtr> GetInstance() { return instance; }

    void Init() override;
    bool ChickIsHave() const;    // whether it is open and shows
    void OnDongTaiDataRefersh(); // the user has posted something
    // Whom somebody follows, or who follows them.
    void OpenFanAndFollow(bool isFan, const std::string& userId);
    void OpenFriend(const std::string& id); // the page of somebody in a list

    static inline PerWorld<bool> IsShow;                // it is open
    static inline PerWorld<bool> IsSetDongTaiHighLayer; // the feed that opens next lies over it

    Shared<JsonUserInfoData> _UserInfo; // as it came last

private:
    void OnOpenView();
    void OnCloseView(const Any& destroys);
    void ShowView();
    void OnViewDestroyHandler() override;

    static inline Ref<UIMyCenterCtr> instance;
    Ref<UIMyCenterView> uIMyCenterView;
};
