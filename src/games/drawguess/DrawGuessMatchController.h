// DrawGuessMatchController: opens and closes the page of a match in which one draws and the others guess. The match
// itself isn't there yet.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

class DrawGuessMatchView;

class DrawGuessMatchDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(DrawGuessMatchDataModel)
};

class DrawGuessMatchPexoy final : public brask::uikit::BaseProxy {
    DESCRIBED(DrawGuessMatchPexoy)
};

class DrawGuessMatchController final : public brask::uikit::BaseController {
    DESCRIBED(DrawGuessMatchController)

    static Ref<DrawGuessMatchController> GetInstance() { return instance; }
    Ref<DrawGuessMatchDataModel> mDataModel();
    Ref<DrawGuessMatchPexoy> mProxy();
    Ref<DrawGuessMatchView> mView; // while it is open

    void Init() override;

    // Each is called once: to keep it on top, to be left alone, to delete it.
    Callback<> mZhiDingCall, mMianDaoRaoCall, mShanChuCall;
    void ZhiDingCallInvoke() { std::exchange(mZhiDingCall, {})(); }
    void MianDaoRaoCallInvoke() { std::exchange(mMianDaoRaoCall, {})(); }
    void ShanChuCallInvoke() { std::exchange(mShanChuCall, {})(); }

private:
    void OnOpenView();
    void OnCloseView();

    static inline Ref<DrawGuessMatchController> instance;
};
