// UIParkourGameController: opens and closes the page over a parkour course, and tells it how the run goes.
#pragma once

#include "ui/mvc/BaseController.h"

class ParkourUserStagesData;
class UIParkourGameView;

class UIParkourGameController final : public brask::uikit::BaseController {
    DESCRIBED(UIParkourGameController)

    void Init() override;

private:
    void OnOpenView(const Any& sceneType);
    void OnCloseView();
    void Start(const Shared<ParkourUserStagesData>& stages, const bool& wasChosen);
    void Reset();
    void Pass(const std::string& stageId, const int& useTime, const int& stars);
    void End(const int& level);

    Ref<UIParkourGameView> mView;
};
