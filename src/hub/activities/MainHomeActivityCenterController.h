// MainHomeActivityCenterController: opens the list of what goes on in the app, and the page of each.
#pragma once

#include "ui/mvc/BaseController.h"

class MainHomeActivityCenterView;
class MainHomeActivitySub;

class MainHomeActivityCenterController final : public brask::uikit::BaseController {
    DESCRIBED(MainHomeActivityCenterController)

    static Ref<MainHomeActivityCenterController> Instance() { return instance; }

    void Init() override;

private:
    void OpenView();
    void CloseView();
    void Show(const List<Shared<MainHomeActivitySub>>& activities);

    static inline Ref<MainHomeActivityCenterController> instance;
    Ref<MainHomeActivityCenterView> view;
};
