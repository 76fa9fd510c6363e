// UICarouselChartCtr: shows what a room is about, once on each device when somebody comes in, and the slides of others.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/older/AddCanvasGroupBase.h"

class CarouselChartView;

class UICarouselChartView final : public AddCanvasGroupBase {
    DESCRIBED(UICarouselChartView)
    UICarouselChartView()
        : AddCanvasGroupBase(
              {.mPrefabPath = "CarouselChart/CarouselChart", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    Ref<CarouselChartView> carouselChartView;
    bool wasWide = true; // the screen
};

class UICarouselChartCtr final : public brask::uikit::BaseController {
    DESCRIBED(UICarouselChartCtr)

    struct Slides { // for OPEN_UICAROUSEL_CHART_FOROTHER_VIEW
        std::string json;
        Callback<> seen = {};
    };

    void Init() override;

private:
    void OnSceneLoaded();
    void OnOpenView(const Any& sceneId);          // unless it was shown
    void OnOpenView1(const std::string& sceneId); // again
    void OnOpenViewForOther(const Any& slides);
    void OnCloseView();
    Ref<CarouselChartView> Open(const std::string& slides, const std::string& type);

    Ref<UICarouselChartView> uICarouselChartView;
};
