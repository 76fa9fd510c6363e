// Canvas: draws the UI below its node. A canvas at the top of a UI tree fills the screen (its node's
// scale is the number of pixels a unit has, and places in the world are pixels from the lower left
// corner) or stands in the world. One below another belongs to its picture, but for an order of its
// own if it overrides the sorting.
//
// Canvases lie above each other by sorting layer, then by order, then as they stand in the tree.
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Enum.h"
#include "engine/gfx/PaintList.h"
#include "engine/math/Ray.h"
#include "engine/math/Rect.h"
#include "engine/scene/Behaviour.h"

#include <optional>

namespace engine {

class Camera;
class CanvasPainter;

// Back to front. The names are those that views are configured with.
namespace SortingLayers {
inline constexpr std::string_view Names[] = {"Default", "UILayer2", "UILayer3", "UILayerTop"};
int Number(std::string_view name); // -1 for an unknown name
} // namespace SortingLayers

// Camera: as Screen. In both, 3D things below a canvas are part of its picture; see Canvas::Drawn.
ENUM(CanvasSpace, Screen, Camera, World)

class Canvas final : public Behaviour {
    DESCRIBED(Canvas)
    Canvas();
    ~Canvas() override;

    CanvasSpace Space() const { return space_; }
    void SetSpace(CanvasSpace space);

    const std::string& SortingLayer() const { return sortingLayer_; }
    void SetSortingLayer(std::string_view name); // unknown names throw
    int SortingOrder() const { return sortingOrder_; }
    void SetSortingOrder(int order);
    // Only for canvases below others: whether layer and order count.
    bool OverridesSorting() const { return overridesSorting_; }
    void SetOverridesSorting(bool overrides);
    // Whether the node is such a canvas: masks above it don't count either.
    static bool LeavesMasks(const Node& node);

    // Whether pointers meet what it draws.
    bool TakesPointers() const { return takesPointers_; }
    void SetTakesPointers(bool takes) { takesPointers_ = takes; }

    bool IsRoot() const;
    Canvas& Root();
    static Ref<Canvas> Of(const Node& node); // the nearest one at or above it

    float PixelsPerUnit() const; // of the screen; 1 in the world
    // Points of the screen in pixels to the space of a node in a canvas, and back. What stands in the
    // world is looked at through the camera that shows it.
    static Vector2 ToLocal(const Node& node, Vector2 pixel);
    static Vector2 ToPixel(const Node& node, Vector2 local);
    static Rect InPixels(const Node& node); // all of its rectangle
    // The same in two steps: how a pixel looks at what the canvas draws, unless no camera shows it,
    // and where that meets a node's plane, in its space.
    std::optional<Ray> Through(Vector2 pixel) const;
    static Vector2 Meet(const Node& node, const Ray& ray);
    static constexpr Vector2 Nowhere{1e30f, 1e30f};

    // -- Drawing ---------------------------------------------------------------------------------
    // Draws every canvas on the screen into the current target, back to front. The frame does it in
    // its Draw stage.
    static void DrawScreen();
    // Draws only what stands at or below a node of a canvas on the screen, where it is there.
    static void DrawBelow(Node& top);
    // Canvases in the world are drawn by cameras, in this order.
    static std::vector<Ref<Canvas>> InWorld();
    // Called after each canvas of the screen was drawn, for 3D things that are part of its picture.
    static Callback<Canvas&>& Drawn();
    // `toView` brings the world into view.
    void Draw(const Matrix4& toView, PaintList::Depth depth = PaintList::Depth::Ignore);

    CanvasPainter& Painter() { return *painter_; } // for this folder; some canvases have none

protected:
    void FieldsChanged() override;
    void Enabled() override;
    void Disabled() override;

private:
    friend class CanvasPainter;
    friend class CanvasScaler;
    friend struct UiWorld;
    void ChoosePainter(); // one of its own or that of the canvas above
    void FitScreen();
    Ref<Camera> ShownBy() const; // of one in the world
    static void FitAll();
    static void PrepareAll();

    CanvasSpace space_ = CanvasSpace::Screen;
    std::string sortingLayer_{SortingLayers::Names[0]};
    int sortingOrder_ = 0;
    bool overridesSorting_ = false;
    bool takesPointers_ = true;
    float pixelsPerUnit_ = 1;
    Vector4 beyond_; // what the phone's bars cover, in units: left, below, right and above
    std::unique_ptr<CanvasPainter> painter_;
};

} // namespace engine
