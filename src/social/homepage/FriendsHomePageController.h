// FriendsHomePageController: the page of somebody else. Pages that lead there say how to come back:
//
//   FriendsHomePageController::GetInstance()->OpenPageUI(userId, {this, &VisitorsPage::ComeBack}, false);
//
// Not in use yet: SetCloseAction, ShowPhotoVideo.
#pragma once

#include "ui/mvc/BaseController.h"

class FriendsHomePageDataModel;
class FriendsHomePageView;
class JsonUserInfoData;

enum class HomePageInfoLableType {
    None,
    About,
    Concern,
    Fans,
    Dynamic,
    Scenario,
    Shows,
    Clothes,
    Actions
};

class FriendsHomePageController final : public brask::uikit::BaseController {
    DESCRIBED(FriendsHomePageController)

    static Ref<FriendsHomePageController> GetInstance() { return instance; }

    void Init() override;

    // -- Opening and closing ------------------------------------------------------------------------------------
    // Whatever is open stays below, somebody else's page too, and shows again once this one closes. Then `closed` is
    // called, unless `ignore`.
    void OpenPageUI(const std::string& userId, const Callback<>& closed, bool ignore);
    // The same for pages that have to be told to make room, and to come back.
    void OpenPageUI(const std::string& userId, const Callback<>& openOtherClose,
                    const Callback<>& closeOtherOpen);
    void SetCloseAction(
        const Callback<>& closed); // a second one, for the list from which the page was opened
    Callback<> GetUICloseAction(); // both callbacks, for who closes the page to call
    void ClosePageUI();
    void JupdePageUI(); // closes it without calling them
    void CloseAll();    // closes all pages without calling any

    // -- On the page --------------------------------------------------------------------------------------------
    Ref<FriendsHomePageView> Page(); // the last one that opened; none while all are closed
    void SetRenderShow(bool show);   // the last page, with its stage
    void OpenFanAndFollow(bool isFan, const std::string& userId);
    void OpenFriend(const std::string& userId); // somebody in a list there
    void ShowPhotoVideo(EnumId customEvent);
    // Tells whose page is open, asking the server if need be. Nothing comes once another page is open.
    void SetUserInfo(const Callback<Shared<JsonUserInfoData>>& done, const Callback<>& refused);

    Ref<FriendsHomePageDataModel> mDataModel;

private:
    void OnOpen(const Any& userId);
    void OnClose();

    static inline Ref<FriendsHomePageController> instance;
    struct Opened {
        Ref<FriendsHomePageView> view;
        Callback<> mUICloseAction, mFanFollowCloseAction;
    };
    std::vector<Opened> pages_; // one over the other
};
