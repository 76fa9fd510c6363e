// MyMessageOperateController: the menu of a row of the inbox: to keep it on top, to mute it, to delete it. Nothing
// changes before the server has agreed.
#pragma once

#include "social/inbox/JsonMessageMineData.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

class MyMessageOperateController final : public brask::uikit::BaseController {
    DESCRIBED(MyMessageOperateController)
    using Row = Shared<JsonMessageMineList>;

    static Ref<MyMessageOperateController> GetInstance() { return instance; }

    void Init() override;
    void Open(const Row& row);

    // What its buttons do to the row; the menu closes.
    void ZhiDingCallInvoke();    // pins it, or lets it go
    void MianDaoRaoCallInvoke(); // mutes it, or no longer
    void ShanChuCallInvoke();    // deletes it

    Row mRow;

private:
    void OnOpenView();
    void OnCloseView();
    Row TakeRow();

    Ref<brask::uikit::BaseView> mView;
    static inline Ref<MyMessageOperateController> instance;
};

class MyMessageOperateView final : public brask::uikit::BaseView {
    DESCRIBED(MyMessageOperateView)
    MyMessageOperateView()
        : BaseView({.mPrefabPath = "MyMessage/UIMyMessageOperate",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}
};

class UIMyMessageOperate final : public Behaviour {
    DESCRIBED(UIMyMessageOperate)

    void Btn_ZhiDingFun() { MyMessageOperateController::GetInstance()->ZhiDingCallInvoke(); }
    void Btn_MianDaRaoFun() { MyMessageOperateController::GetInstance()->MianDaoRaoCallInvoke(); }
    void Btn_ShanChuFun() { MyMessageOperateController::GetInstance()->ShanChuCallInvoke(); }
    void CloseBtnFun() { SendMessage(GameCustomEvent::CLOSE_MyMessageOperate_VIEW); }

protected:
    void Created() override;

private:
    void ShowTexts();

    Ref<engine::Picture> Head;
    Ref<engine::Label> Name, PinText, MuteText;
    Ref<Node> Mute;
    MyMessageOperateController::Row row_;
};

class MyMessageOperateDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(MyMessageOperateDataModel)
};
class MyMessageOperatePexoy final : public brask::uikit::BaseProxy {
    DESCRIBED(MyMessageOperatePexoy)
};
