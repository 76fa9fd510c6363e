// PaintFingerController: an area that tells by how much fingers move, spread and turn: to draw, to place a
// stamp, to look at a model from all sides. Whoever needs one of them sets its action.
//
//   area->Get<PaintFingerController>()->SingleFingerMoveAction = {this, &ShopView::TurnModel};
#pragma once

#include "engine/input/Pointers.h"

class PaintFingerController final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(PaintFingerController)

    // Places and ways are in pixels of the screen.
    Callback<Vector2> SingleFingerClickDownAction, SingleFingerClickAction; // where
    Callback<Vector2> SingleFingerMoveAction;                               // the way
    Callback<Vector2> SingleFingerMoveEndAction;                            // where
    // Two fingers, and what runs on for a moment after them. The wheel scales too.
    Callback<float> DoubleFingerScaleAction;  // by this factor
    Callback<float> DoubleFingerRotateAction; // degrees, above 0 to the left
    Callback<Vector2> DoubleFingerMoveAction; // the way

    void Clear(); // drops all callbacks

    // The fingers that came down on an area. Others may scroll a list meanwhile, or rest on a button.
    static std::vector<engine::Pointers::Finger> FingersOn(const Node& area);

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent& event) override;
    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;
    void OnScroll(const engine::PointerEvent& event) override { wheel_ = event.scroll.y; }

protected:
    void PerFrame() override;

private:
    std::vector<engine::Pointers::Finger> Fingers() const { return FingersOn(ThisNode()); }
    void Follow(Vector2 first, Vector2 second);
    void RunOn();

    bool isSingleClick = false; // the finger hasn't dragged yet
    bool isDragging_ = false;
    float wheel_ = 0;
    bool isDouble_ = false;
    float last = 0; // the distance of the fingers and their middle, both smoothed
    Vector2 lastCenter, lastDir;
    float scaleVal = 1;
    Vector2 moveVal, sangleMoveVal;
};
