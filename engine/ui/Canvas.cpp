/*
 * Fits root canvases to the screen, turns pixels into places in a node's space and back, and draws
 * canvases in their order. Enabled and Disabled keep the rectangle's parts.canvas and UiWorld's
 * list in step; the searches for a node's canvas or root climb the tree by the former, drawing
 * goes through the latter. A canvas has a painter only while it is a root or overrides the
 * sorting, otherwise the painter above draws its nodes. Setters that touch space or sorting end in
 * FieldsChanged, which reports the change to UiWorld and fits the canvas again.
 */
#include "engine/ui/Canvas.h"

#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/gfx/Graphics.h"
#include "engine/ui/AboveKeyboard.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiWorld.h"

namespace engine {

DESCRIBE(Canvas, Behaviour,
         FIELDS(space_, sortingLayer_, sortingOrder_, overridesSorting_, takesPointers_))

int SortingLayers::Number(std::string_view name) {
    auto found = std::find(std::begin(Names), std::end(Names), name);
    return found == std::end(Names) ? -1 : int(found - std::begin(Names));
}

Canvas::Canvas() { ThisNode().AddRectangle(); }
Canvas::~Canvas() = default;

void Canvas::Enabled() {
    ThisNode().Rectangle().parts.canvas = this;
    UiWorld::Now().canvases.push_back(this);
    UiWorld::Now().CanvasesChanged();
    FitScreen();
    // Fields filled from a template don't pass through SetSortingLayer, so the name is checked
    // here too.
    if (SortingLayers::Number(sortingLayer_) < 0) // from a template
        throw Error("there is no sorting layer \"" + sortingLayer_ + "\"");
}

void Canvas::Disabled() {
    ThisNode().Rectangle().parts.canvas = nullptr;
    std::erase(UiWorld::Now().canvases, this);
    UiWorld::Now().CanvasesChanged();
    painter_.reset();
    // With its painter gone, the search from this node passes over this canvas and reaches the
    // painter above, which then collects the nodes below.
    CanvasPainter::Rearrange(ThisNode());
}

void Canvas::FieldsChanged() {
    UiWorld::Now().CanvasesChanged();
    if (IsRunning())
        FitScreen();
}

void Canvas::SetSpace(CanvasSpace space) {
    space_ = space;
    FieldsChanged();
}

void Canvas::SetSortingLayer(std::string_view name) {
    // Checked before it is stored, so a throw leaves the old layer in place.
    if (SortingLayers::Number(name) < 0)
        throw Error("there is no sorting layer \"" + std::string(name) + "\"");
    sortingLayer_ = name;
    FieldsChanged();
}

void Canvas::SetSortingOrder(int order) {
    sortingOrder_ = order;
    FieldsChanged();
}

void Canvas::SetOverridesSorting(bool overrides) {
    overridesSorting_ = overrides;
    FieldsChanged();
}

bool Canvas::LeavesMasks(const Node& node) {
    const Canvas* canvas = node.HasRectangle() ? node.Rectangle().parts.canvas : nullptr;
    return canvas && canvas->overridesSorting_;
}

namespace {

Canvas* CanvasAt(const Node* node) {
    for (; node; node = node->Parent().Get())
        if (node->HasRectangle() && node->Rectangle().parts.canvas)
            return node->Rectangle().parts.canvas;
    return nullptr;
}

} // namespace

// The search begins at the parent, since from its own node the canvas would find itself.
bool Canvas::IsRoot() const { return !CanvasAt(ThisNode().Parent().Get()); }

Canvas& Canvas::Root() {
    Canvas* root = this;
    while (Canvas* above = CanvasAt(root->ThisNode().Parent().Get()))
        root = above;
    return *root;
}

Ref<Canvas> Canvas::Of(const Node& node) { return Ref<Canvas>(CanvasAt(&node)); }

void Canvas::ChoosePainter() {
    bool own = overridesSorting_ || IsRoot();
    if (own == (painter_ != nullptr))
        return;
    // This has to come before drawnBy names this canvas: the search then still finds the painter
    // above, which must give up these nodes. When the painter is lost, this call reaches only the
    // one about to go, so it is repeated after the reset.
    CanvasPainter::Rearrange(ThisNode()); // the canvas above wins or loses what is below
    if (own) {
        painter_ = std::make_unique<CanvasPainter>(*this);
        ThisNode().Rectangle().drawnBy = Ref<Canvas>(this);
    } else {
        painter_.reset();
        CanvasPainter::Rearrange(ThisNode());
    }
}

// -- On the screen ------------------------------------------------------------------------------

void Canvas::FitAll() {
    for (Canvas* canvas : UiWorld::Now().InTreeOrder())
        canvas->FitScreen();
}

void Canvas::FitScreen() {
    if (space_ == CanvasSpace::World || !IsRoot())
        return;
    Vector2 screen{float(Graphics::Width()), float(Graphics::Height())};
    Rect safe = Device::SafeArea();
    auto scaler = Get<CanvasScaler>();
    float scale = scaler && scaler->IsRunning() ? scaler->PixelsPerUnit(screen, safe.Size()) : 1;

    Node& node = ThisNode();
    class Rectangle& rectangle = node.Rectangle();
    Vector3 place = safe.Centre() + Vector2{0, AboveKeyboard::Lift(*this)};
    // Without this test each call would refresh the whole canvas, even if nothing moved.
    if (scale == pixelsPerUnit_ && rectangle.Size() == safe.Size() / scale &&
        node.Position() == place)
        return;
    pixelsPerUnit_ = scale;
    // With a screen of 1000 by 2000 pixels, a safe area from y 60 to 1900 over the full width and
    // a scale of 2, the canvas is 500 by 920 units and this becomes {0, 30, 0, 50}.
    beyond_ = {safe.x / scale, safe.y / scale, (screen.x - safe.Right()) / scale,
               (screen.y - safe.Top()) / scale};
    node.SetLocalScale({scale, scale, scale});
    rectangle.SetPivot({0.5f, 0.5f});
    rectangle.SetSize(safe.Size() / scale);
    node.SetPosition(place);
    if (painter_)
        painter_->RefreshAll();
}

// FitScreen sets the scale on roots only, so a canvas below another has to ask its root.
float Canvas::PixelsPerUnit() const { return const_cast<Canvas*>(this)->Root().pixelsPerUnit_; }

// -- Between the screen and a canvas --------------------------------------------------------------

Ref<Camera> Canvas::ShownBy() const {
    int layer = ThisNode().Layer();
    // The first camera whose mask has the layer's bit wins: for layer 5 that is bit 5 of layers.
    for (const Ref<Camera>& camera : Camera::OnScreen())
        if (camera->layers >> layer & 1)
            return camera;
    return {};
}

// The world's x and y are pixels for what is on the screen.
static Ray AlongScreen(Vector2 pixel) {
    // Meet drops what lies behind the ray's start, so the start has to be far in front of the
    // nodes.
    constexpr float before = -1e5f;
    return {{pixel.x, pixel.y, before}, Vector3::Forward};
}

std::optional<Ray> Canvas::Through(Vector2 pixel) const {
    const Canvas& root = const_cast<Canvas*>(this)->Root();
    if (root.space_ != CanvasSpace::World)
        return AlongScreen(pixel);
    Ref<Camera> camera = root.ShownBy();
    return camera ? std::optional(camera->ScreenToRay(pixel)) : std::nullopt;
}

Vector2 Canvas::Meet(const Node& node, const Ray& ray) {
    Matrix4 place = node.ToWorld();
    Vector3 x = place.Direction({1, 0, 0}), y = place.Direction({0, 1, 0});
    // Stands at right angles to the node's plane. Its length is the area that one unit by one unit
    // of the node covers in the world, so a node scaled to nothing shows up below as an area near
    // 0.
    Vector3 across = Vector3::Cross(x, y);
    float steep = Vector3::Dot(across, ray.direction), area = Vector3::Dot(across, across);
    if (std::abs(steep) < 1e-12f || area < 1e-24f)
        return Nowhere; // seen from its edge, or without a size
    float distance = Vector3::Dot(across, place.Position() - ray.origin) / steep;
    if (distance < 0)
        return Nowhere; // behind the eye
    Vector3 point = ray.At(distance) - place.Position();
    // Solves point = a * x + b * y, which also holds for scaled or skewed nodes. With x = (2, 0,
    // 0) and y = (0, 2, 0), across is (0, 0, 4) and area 16; the point (6, 2, 0) gives 48 / 16 and
    // 16 / 16, so (3, 1).
    return Vector2{Vector3::Dot(Vector3::Cross(point, y), across),
                   Vector3::Dot(Vector3::Cross(x, point), across)} /
           area;
}

Vector2 Canvas::ToLocal(const Node& node, Vector2 pixel) {
    const Canvas* canvas = CanvasAt(&node);
    auto ray = canvas ? canvas->Through(pixel) : AlongScreen(pixel);
    return ray ? Meet(node, *ray) : Nowhere;
}

Vector2 Canvas::ToPixel(const Node& node, Vector2 local) {
    Vector3 place = node.PointToWorld(local);
    Canvas* canvas = CanvasAt(&node);
    if (!canvas || canvas->Root().space_ != CanvasSpace::World)
        return Vector2(place);
    Ref<Camera> camera = canvas->Root().ShownBy();
    // Without a camera z stays 0, which ends in Nowhere just as a point behind the eye does.
    Vector3 seen = camera ? camera->WorldToScreen(place) : Vector3();
    return seen.z > 0 ? Vector2(seen) : Nowhere;
}

Rect Canvas::InPixels(const Node& node) {
    const Rect area = node.Rectangle().Area();
    return Rect::FromCorners(ToPixel(node, area.Low()), ToPixel(node, area.High()));
}

// Those above first, since they know what clips the others.
void Canvas::PrepareAll() {
    for (Canvas* canvas : UiWorld::Now().InTreeOrder())
        canvas->painter_->Prepare();
}

void Canvas::DrawScreen() {
    PrepareAll();
    UiWorld& world = UiWorld::Now();
    for (Canvas* canvas : world.BackToFront())
        if (canvas->Root().space_ != CanvasSpace::World) {
            // Draw prepares once more, which takes in what a Drawn callback changed since
            // PrepareAll.
            canvas->Draw(Graphics::PixelSpace());
            Drawn()(*canvas);
        }
}

// It has a canvas of its own for as long as that takes.
void Canvas::DrawBelow(Node& top) {
    Ref<Canvas> own = top.Get<Canvas>(), canvas = own ? own : top.Add<Canvas>();
    // Overriding gives the canvas a painter of its own even below another canvas, so that it can
    // be drawn alone. The old value is kept for a canvas that was there before.
    bool overrode = std::exchange(canvas->overridesSorting_, true);
    canvas->FieldsChanged();
    PrepareAll();
    canvas->Draw(Graphics::PixelSpace());
    Drawn()(*canvas);
    if (!own)
        return DestroyNow(canvas);
    canvas->overridesSorting_ = overrode;
    canvas->FieldsChanged();
}

Callback<Canvas&>& Canvas::Drawn() {
    static PerWorld<Callback<Canvas&>> drawn;
    return *drawn;
}

std::vector<Ref<Canvas>> Canvas::InWorld() {
    std::vector<Ref<Canvas>> all;
    for (Canvas* canvas : UiWorld::Now().BackToFront())
        if (canvas->Root().space_ == CanvasSpace::World)
            all.emplace_back(canvas);
    return all;
}

void Canvas::Draw(const Matrix4& toView, PaintList::Depth depth) {
    if (!painter_)
        return; // the canvas above draws it
    painter_->Prepare();
    painter_->List().SetUnitsPerPixel(1 / PixelsPerUnit());
    // Paints are placed in the space of the root canvas, not of this one, so the root's matrix
    // brings them into the world.
    painter_->List().Draw(toView * Root().ThisNode().ToWorld(), depth);
}

} // namespace engine
