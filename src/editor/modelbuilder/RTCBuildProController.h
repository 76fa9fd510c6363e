// RTCBuildProController: the way into the model builder, from the create hub: SendMessage(GameCustomEvent::Open_RTCBuildProView).
// RTCBuildProView is there while its scene loads.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class RTCBuildProView final : public brask::uikit::BaseView {
    DESCRIBED(RTCBuildProView)
    RTCBuildProView() : BaseView({.mPrefabPath = "RTCBuildProView/RTCBuildProView"}) {}

    static void SetCamera(bool active); // the one that follows the user's avatar

    void OnActive() override;
    void OnDestroy() override;

private:
    void Load();
    void OnScene();
};

class RTCBuildProController final : public brask::uikit::BaseController {
    DESCRIBED(RTCBuildProController)

    static inline Ref<RTCBuildProController> Instance;
    Ref<RTCBuildProView> rTCBuildProView;

    void Init() override;
    void OnOpenVIEW();
    void OnCloseView();
};
