// UIBagView: the page of the user's bag. Meanwhile the camera looks at the avatar beside it.
#pragma once

#include "engine/scene/Tween.h"
#include "player/HeldCamera.h"
#include "ui/mvc/NewbieGuideConfig.h"
#include "ui/older/AddCanvasGroupBase.h"

class BagView;

class UIBagView final : public AddCanvasGroupBase {
    DESCRIBED(UIBagView)
    UIBagView()
        : AddCanvasGroupBase({.mPrefabPath = "Bag/UIBag3",
                              .mRootNodeLayer = UILayer::Popup,
                              .mCovers = Covers::Pages}) {}

    void OnCreate() override;
    void OnDestroy() override;
    void CloseView();  // gives the camera back, and the room's buttons
    void MoveCamera(); // to where it sees the avatar

    Ref<BagView> bagView;
    Callback<> endAct; // once it has closed

protected:
    void InitUserGuideConfig() override { NewbieGuideConfig::Offer(Frame()); }

private:
    void OnCameraThere();

    HeldCamera camera_;
    engine::Tween moveTweener;
};
