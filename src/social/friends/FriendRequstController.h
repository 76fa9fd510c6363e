// FriendRequstController: follows somebody whose card was read, with a word about oneself:
//
//   SendMessage(GameCustomEvent::FriendRequstView, code);
#pragma once

#include "proto/records/MasterData.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/BaseView.h"

class FriendRequstDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(FriendRequstDataModel)
};

class FriendRequstProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(FriendRequstProxy)

    // Whose card has that code. The server tells the user if it is nobody's.
    static void QrCodeToUserInfo(const std::string& code, const Callback<Shared<MasterData>>& act);
};

class FriendRequstView final : public brask::uikit::BaseView {
    DESCRIBED(FriendRequstView)
    FriendRequstView()
        : BaseView(
              {.mPrefabPath = "FriendRequest/FriendRequest", .mRootNodeLayer = UILayer::Popup}) {}

    void MasterRefresh(const Shared<MasterData>& masterData);
    void OnCreate() override;

private:
    void Send();
    void Leave();

    Shared<MasterData> master;
};

class FriendRequstController final : public brask::uikit::BaseController {
    DESCRIBED(FriendRequstController)

    void Init() override;

private:
    void OnOpen(const Any& code);
    void Show(const Shared<MasterData>& person);

    Ref<FriendRequstView> friendRequstView;
};
