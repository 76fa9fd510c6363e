// LoadJumpView: a hole in the dark that closes before a jump to another scene, and opens after it.
#pragma once

#include "engine/scene/Tween.h"
#include "ui/mvc/BaseView.h"

class LoadJumpView final : public brask::uikit::BaseView {
    DESCRIBED(LoadJumpView)
    LoadJumpView()
        : BaseView({.mPrefabPath = "Load/UILoadJumpView", .mRootNodeLayer = UILayer::Guide}) {}

    void Srart(bool open, const Callback<>& tweenok);

protected:
    void OnDestroy() override;

private:
    engine::Tween tween_;
};
