// DecorationView: the page of the scene editor, whose work DecorationForm does.
#pragma once

#include "ui/mvc/BaseView.h"

class DecorationForm;

class DecorationView final : public brask::uikit::BaseView {
    DESCRIBED(DecorationView)

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    Ref<DecorationForm> mview;
};
