// UIMyCenterCtr: the user's own page, a tab of the hub.
//
//   SendMessage(GameCustomEvent::OPEN_MYCENTER_VIEW);
//   SendMessage(GameCustomEvent::CLOSE_MYCENTER_VIEW, false); // true: for good
//
// Not in use yet: OnDongTaiDataRefersh.
#pragma once

#include "ui/mvc/BaseController.h"

class JsonUserInfoData;
class UIMyCenterView;

class UIMyCenterCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIMyCenterCtr)

    static Ref<UIMyCenterCtr> GetInstance() { return instance; }

    void Init() override;
    bool ChickIsHave() const; // whether it is open and shows
    void ComeBack();          // as it was, from a page that it led to
    // Comes back from a page that covered the hub; opens anew if it was closed.
    static void ComeBackToHub();
    void OnDongTaiDataRefersh(); // the user has posted something
    // Whom somebody follows, or who follows them.
    void OpenFanAndFollow(bool isFan, const std::string& userId);
    static void TrackPeople(bool areFans);  // the same, for the statistics
    void OpenFriend(const std::string& id); // the page of somebody in a list

    static inline PerWorld<bool> IsShow;                // whether the page is open
    static inline PerWorld<bool> IsSetDongTaiHighLayer; // the feed that opens next lies over it

    Shared<JsonUserInfoData> _UserInfo; // as it came last

private:
    enum class Begins { Anew, WhereItWas };
    void OnOpenView() { Open(Begins::Anew); }
    void Open(Begins how);
    void OnCloseView(const Any& destroys);
    void ShowView(Begins how);
    void OnViewDestroyHandler() override;

    static inline Ref<UIMyCenterCtr> instance;
    Ref<UIMyCenterView> uIMyCenterView;
};
