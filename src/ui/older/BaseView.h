// BaseView: the base of the pages of the older view stack. brask::uikit::BaseView is that of all
// other views.
#pragma once

class BaseView : public Behaviour {
    DESCRIBED(BaseView)

    virtual void InitUIOnAwake() {}
    virtual void ShowUI(const Any& = {}) {} // the first time
    virtual void Render(const Any& = {}) {} // each time it comes back
    virtual void HideUI() {}

    void Created() override { InitUIOnAwake(); }
};
