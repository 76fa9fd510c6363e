// ImageCard2Controller: the card of somebody else, wherever one taps them. It opens by messages, whose
// arguments say what the one who opens it offers:
//
//   {who}                                                            OPEN_OTHER_CARDVIEW
//   {who, isGuest}                                                   ImageCard2View, and with more:
//   {who, isGuest, own role, theirs, chat[, follow]}                 these in place of the card's own
//   {who, isGuest, own role, theirs, mute, send out, helper[, closed]}
//   {who, isGuest, own role, theirs, mute, send out, helper, has microphone, invite}
//                                                                    IMAGECard2_VIEW_VOICEHOUSE
//
// Not in use yet: GetUserList.
#pragma once

#include "config/account/MainAccountData.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

class ImageCard2View;
class UntilThere;

class ImageCard2DataModel final : public brask::uikit::BaseModel {
    DESCRIBED(ImageCard2DataModel)
};

class ImageCard2Proxy final : public brask::uikit::BaseProxy {
    DESCRIBED(ImageCard2Proxy)
    using User = Shared<MainAccountData::User_Info>;

    static inline PerWorld<bool> IsLoad; // the server is asked next time, also for who is known
    static void GetUserInfo(UntilThere& asked, const std::string& userid,
                            const Callback<User>& act);
};

class ImageCard2Controller final : public brask::uikit::BaseController {
    DESCRIBED(ImageCard2Controller)
    using User = ImageCard2Proxy::User;

    static Ref<ImageCard2Controller> Instance() { return instance; }

    void Init() override;
    void CloseView();
    void OpenHomePage(const std::string& uid); // from the hub

    // -- People whose cards were open -------------------------------------------------------------------------
    void AddData(const User& info, const std::string& headInRoom);
    bool IsOutdated(const MainAccountData::User_Info& known) const;
    User GetUserData(const std::string& userId) const;
    const Map<std::string, User>& GetUserList() const { return UserId2Info; }
    int Changes() const { return changes_; } // of who is followed and liked

    Ref<ImageCard2View> imageCard2View;

private:
    void Show();
    void OnOpenQBDynamicVIEW(const Any& args);
    void OnOpenQBDynamicVIEW_VoiceHouse(const Any& args);
    void OnOpenCard(const Any& args);
    void SetViewShow(bool) { CloseView(); }
    void SetFans(const std::string& uid, const int& follow);
    void SetFan(const std::string& uid);
    void AddLikes(const std::string& uid, const int& change);
    void CloseDongTai();

    static inline Ref<ImageCard2Controller> instance;
    Map<std::string, User> UserId2Info;
    Map<std::string, std::string> headsInRoom_; // when they were asked about
    int changes_ = 0;
};
