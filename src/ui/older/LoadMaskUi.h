// LoadMaskUi: the loading mask of the older view stack.
#pragma once

#include "ui/older/BaseView.h"

class LoadMaskUi final : public BaseView {
    DESCRIBED(LoadMaskUi)

    void InitUIOnAwake() override;
    void ShowUI(const Any& content = {}) override;
    void Render(const Any& content = {}) override;
    void HideUI() override;

private:
    Routine IETurn();

    Ref<Node> rotate;
};
