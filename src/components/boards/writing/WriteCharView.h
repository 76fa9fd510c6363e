// WriteCharView: the page on which one writes the text of a board.
#pragma once

#include "ui/mvc/BaseView.h"

class WriteCharMono;

class WriteCharView final : public brask::uikit::BaseView {
    DESCRIBED(WriteCharView)
    WriteCharView()
        : BaseView({.mPrefabPath = "WriteChar/WriteCharView", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    void Aspate(float scale); // to screens of another shape than the one it is made for

    Ref<WriteCharMono> drawmono;
};
