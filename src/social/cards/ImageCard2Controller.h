// ImageCard2Controller: the card of somebody else, wherever one taps them.
//
//   SendMessage(GameCustomEvent::OPEN_OTHER_CARDVIEW, userId);
//   SendMessage(GameCustomEvent::ImageCard2View, CardOpening{.uid = userId, ...}); // with what one may do to them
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
    void OnOpenQBDynamicVIEW(const Any& card);
    void OnOpenQBDynamicVIEW_VoiceHouse(const Any& card);
    void OnOpenCard(const Any& userId);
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
