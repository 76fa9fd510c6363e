// Home3DView: a page in front of the 3D world with the way to the user's own home. A bar tells how far a
// place has loaded.
#pragma once

#include "core/module/MoxForm.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Progress;
}

class Home3DForm final : public MoxForm {
    DESCRIBED(Home3DForm)

    void OnClickHome();
    void OnClickBack();

protected:
    void Listen(bool on) override;

private:
    void SetProgressValue(const float& value);

    Ref<engine::Progress> loadsceneprogress;
};

class Home3DView final : public brask::uikit::BaseView {
    DESCRIBED(Home3DView)
    Home3DView()
        : BaseView({.mPrefabPath = "PersonCenter/Home3DView", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    void OnActive() override;
    void OnDeactive() override;

private:
    Ref<Home3DForm> mview;
};
