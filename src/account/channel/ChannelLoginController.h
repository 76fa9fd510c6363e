// ChannelLoginController: opens and closes the channel-login screen of official builds.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

class ChannelLoginView;

class ChannelLoginDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(ChannelLoginDataModel)
};

class ChannelLoginProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(ChannelLoginProxy)
};

class ChannelLoginController final : public brask::uikit::BaseController {
    DESCRIBED(ChannelLoginController)

    static Ref<ChannelLoginController> GetInstance() { return instance; }

    void Init() override;
    void OnOpenView();
    void OnCloseView();
    void setLoginType(int type) {
        LoginType = type;
        isChosen = true;
    }
    void setLoginSubType(int type) { LoginSubType = type; }

    // What the next channel login uses: 1 Google, 2 Facebook, 3 guest, 4 e-mail.
    int LoginType = 3;
    int LoginSubType = 3;
    bool isChosen = false; // chosen by the user since the last sign-in with the platform

private:
    static inline Ref<ChannelLoginController> instance;
    Ref<ChannelLoginDataModel> mDataModel;
    Ref<ChannelLoginProxy> mProxy;
    Ref<ChannelLoginView> mView;
};
