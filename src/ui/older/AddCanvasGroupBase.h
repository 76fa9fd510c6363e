// AddCanvasGroupBase: the base of views that fade in and out while they stay open.
#pragma once

#include "ui/mvc/BaseView.h"

namespace engine {
class CanvasGroup;
}

class AddCanvasGroupBase : public brask::uikit::BaseView {
    DESCRIBED(AddCanvasGroupBase)
    using BaseView::BaseView;

    void OnCreate() override;
    virtual void Group_Hide(); // touches pass through at once
    virtual void Group_Show();

protected:
    Ref<engine::CanvasGroup> this_canvasGrounp;

private:
    void Fade(bool show);
};
