// InDoorLoadUi: covers the screen while one goes through a door: a hole closes over the old scene and opens on the
// new one.
#pragma once

#include "engine/scene/Tween.h"
#include "ui/older/BaseView.h"

class InDoorLoadUi final : public BaseView {
    DESCRIBED(InDoorLoadUi)

    void InitUIOnAwake() override;
    void ShowUI(const Any& isOpen) override;
    void HideUI() override;

private:
    void CloseLoadUi(const Callback<>& action);
    void OpenLoadUi(const Callback<>& action);
    void Move(float to, const Callback<>& action);
    void SetTweens(float size);

    Ref<Node> top, bottom, left, right, loading, rotate;
    float center = 0; // how wide the hole is
    engine::Tween tween_;
};
