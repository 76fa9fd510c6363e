// The controllers of surprise boxes: of one whose inside nobody knows, of a shelf whose prizes all lie open, and of the
// page that shows what one got.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/EnumUIView.h"

class EyelessBoxController : public brask::uikit::BaseController {
    DESCRIBED(EyelessBoxController)

protected:
    // The page, in its own place or a new one.
    Ref<Node> Show(EnumUIView upright, EnumUIView wide);
    void CloseView();

private:
    Ref<brask::uikit::BaseView> view;
};

class EyelessBoxFirstController final : public EyelessBoxController {
    DESCRIBED(EyelessBoxFirstController)
    void Init() override;

private:
    void OpenView(const Any& activity_id);
};
class EyelessBoxSecondController final : public EyelessBoxController {
    DESCRIBED(EyelessBoxSecondController)
    void Init() override;

private:
    void OpenView(const Any& activity_id);
};
class EyelessBoxRewardController final : public EyelessBoxController {
    DESCRIBED(EyelessBoxRewardController)
    void Init() override;

private:
    void OpenView(const Any& opening); // a ClickBlindReward
};
