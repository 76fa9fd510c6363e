// SceneDecorateView: the tools of the scene editor, whose walls and floors are covered piece by piece.
#pragma once

#include "editor/page/DecorateView.h"

class texturedata;

class SceneDecorateView final : public DecorateView {
    DESCRIBED(SceneDecorateView)

protected:
    void OnAwake() override;

private:
    void OnApplyBuildTextureBar(const Ref<BuildObject>& build, int index,
                                const Shared<texturedata>& surface);
};
