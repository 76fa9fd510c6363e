// LoadJumpView: a hole in the dark that closes before a jump to another scene, and opens after it.
#pragma once

#include "engine/scene/Tween.h"
#include "ui/mvc/BaseView.h"

class LoadJumpView final : public brask::uikit::BaseView {
    DESCRIBED(LoadJumpView)

    void Srart(bool open, const Callback<>& tweenok);

protected:
    void ParseViewCfgData() override;
    void OnDestroy() override;

private:
    engine::Tween tween_;
};
