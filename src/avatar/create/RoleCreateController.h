// RoleCreateController: makes a new user's character and leads into the world with it. Who has one makes
// another look for it here. The steps are RoleCreateView's; what was chosen is in RoleCreateDataModel.
//
//   SendMessage(GameCustomEvent::Open_RoleCreateView, Create<RoleCreateData>());
//
// Not in use yet: ToStep1, ToStep3, ToCharacterTween.
#pragma once

#include "avatar/create/RoleCreateData.h"
#include "avatar/create/RolePreview.h"
#include "config/account/MainAccountData.h"
#include "ui/mvc/BaseController.h"
#include "ui/stack/HiddenPages.h"

class RoleCreateView;

class RoleCreateController final : public brask::uikit::BaseController {
    DESCRIBED(RoleCreateController)

    static Ref<RoleCreateController> GetInstance() { return _inst; }

    void Init() override;
    const Shared<RoleCreateData>& Request() const { return mRoleCreateData; } // none while closed
    const Ref<RolePreview>& Preview() const { return mPreview; }

    // -- The steps -----------------------------------------------------------------------------------------
    void ToStep1();          // gender
    void ToStep2();          // look
    void ToStep3();          // birthday
    void ToStep4();          // name and picture
    void ToCharacterTween(); // on to the avatar editor
    void OpenEndPop();       // to the hub or to the editor?

    // -- The end -------------------------------------------------------------------------------------------
    void EndRoleCreate();
    void OnOpenNewJumpView();

private:
    void OnRoleCreateView(const Any& data);
    void OnViewDestroyHandler() override;
    void RefreshSystemMould();
    void SelectRole(int gender);
    void CloseView();

    // On a stage: RoleCreateOnStage.cpp.
    void FollowStage();
    void Open_RoleCreateFun(const Any& chosen);
    void RoleCreate_ScreenShoot();
    void ScreenShoot1(const Ref<Node>& avatar);
    void RefreshUserData1(const std::string& image);
    void KeepDressed();
    void LeaveStage(const Callback<>& then);

    void CopyLook();
    void TellServer();
    void ShowWay(const std::string& step, float part, const Callback<>& again);
    void EndWay();
    void TakeUserInfo(const UserInfoSetData& info);
    void ConnectServer();
    void EnterWorld();
    void OpenHome();

    static inline Ref<RoleCreateController> _inst;
    Ref<RoleCreateView> mRoleCreateView;
    Shared<RoleCreateData> mRoleCreateData;
    Ref<RolePreview> mPreview;
    HiddenPages hub_;
    bool isInHub_ = false; // opened there, and not from another page
    Callback<> afterStage_;
    std::string photo_; // of the avatar there, as the server has it
};
