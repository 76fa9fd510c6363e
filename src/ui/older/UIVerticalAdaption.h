// UIVerticalAdaption: gives a UI node another place, or its canvas another scale, while the screen is
// upright:
//
//   UIVerticalAdaption: {adaptTrans: true, setHeight: true, height: 640}
//
// The values of the wide screen are those that the node has there.
#pragma once

namespace engine {
class CanvasScaler;
class Rectangle;
} // namespace engine

// What is marked of a rectangle's place and size.
struct RectTransData {
    bool setPosition = false;
    Vector3 position; // in the world
    bool setWidth = false;
    float width = 0;
    bool setHeight = false;
    float height = 0;
    bool setAnchoredPosition = false;
    Vector2 anchoredPosition;
    bool setAnchorMin = false;
    Vector2 anchorMin;
    bool setAnchorMax = false;
    Vector2 anchorMax;

    void Take(const engine::Rectangle& rect); // the marks stay
    void SetRectTrans(engine::Rectangle& rect) const;
};

class UIVerticalAdaption final : public Behaviour, private RectTransData {
    DESCRIBED(UIVerticalAdaption)

    void OnLandScapeChange(const Any& data);

    void Created() override;
    void FirstRun() override;

private:
    bool adaptCanvas = false; // the nearest canvas scaler
    float vWidthHeight = 0;   // its match while upright
    float hWidthHeight = 0;
    bool adaptTrans = false; // the node's own rectangle
    Ref<engine::CanvasScaler> scaler;
    std::optional<RectTransData> hData; // of the wide screen, once seen there
};
