// CommonBuildSceneView: the page over a scene that people paint: the paints for the chosen part, and what all of it costs.
#pragma once

#include "ui/older/AddCanvasGroupBase.h"

class MatInfo;
namespace engine {
class Button;
class Label;
} // namespace engine

class CommonBuildSceneView final : public AddCanvasGroupBase {
    DESCRIBED(CommonBuildSceneView)
    CommonBuildSceneView()
        : AddCanvasGroupBase({.mPrefabPath = "CommonBuildScene/CommonBuildScene"}) {}

    void OnCreate() override;
    void OnActive() override;

    void CheckHeve(int id);            // 0: all paints, else the user's own
    void RefreshCommon(bool isstatus); // what is to be paid, in place of the paints
    bool ShowsBill() const { return showsBill_; }
    void SetCanvasDown(bool ishow); // whether there are any
    void AddMats(const List<Shared<MatInfo>>& list) { BugMats = list; }
    void BuyEndScrollView(const std::string& text); // "30,2"
    float Covered() const;                          // how much of the scene

    Ref<Node> guider;          // until a part is chosen
    bool allhaved = true;      // all paints are offered
    bool isCloseLavel = false; // the marks of what was painted are hidden

private:
    Ref<engine::Button> Listen(const char* path, const Callback<>& tapped);
    void HideLabels();
    void Return();

    Ref<Node> offered_, buyCanvas, submitCanvas;
    Ref<engine::Label> buyText, buyText1, hideText_;
    List<Shared<MatInfo>> BugMats;
    bool showsBill_ = false;
};
