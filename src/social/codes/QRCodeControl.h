// QRCodeControl: the user's own card: their avatar in some pose, their name and id, and a code by which others find them.
#pragma once

#include "core/util/Latest.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class AvatarStage;
namespace engine {
class Texture;
}
namespace PersonView_Data {
class m_action_list;
}

class QRCodeView final : public brask::uikit::BaseView {
    DESCRIBED(QRCodeView)
    QRCodeView()
        : BaseView({.mPrefabPath = "AddFriend/UIQRCode", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    void MyDataInit();

private:
    using Actions = Shared<PersonView_Data::m_action_list>;

    void showQR();
    void ShowCode(const Ref<engine::Texture>& code);
    void CreatPre();
    void changeBgFun();
    void changeAniFun();
    void OnActions(const Actions& actions);
    void Pose(const std::string& action, const std::string& place);
    void copyFun();
    void Save(); // a photo of the page

    Ref<AvatarStage> stage;
    Actions aniDates;
    Latest pose_{this};
    bool isSaving_ = false;
    static inline PerWorld<Ref<engine::Texture>> qrTex;
};

class QRCodeControl final : public brask::uikit::BaseController {
    DESCRIBED(QRCodeControl)

    static Ref<QRCodeControl> GetInstance() { return _inst; }

    void Init() override;
    void openQRCodeView();
    void hideQRCodeView();

    Ref<QRCodeView> qrCodeView;

private:
    static inline Ref<QRCodeControl> _inst;
};
