#include "engine/ui/Canvas.h"

#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/device/Device.h"
#include "engine/gfx/Graphics.h"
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
    if (SortingLayers::Number(sortingLayer_) < 0) // from a template
        throw Error("there is no sorting layer \"" + sortingLayer_ + "\"");
}

void Canvas::Disabled() {
    ThisNode().Rectangle().parts.canvas = nullptr;
    std::erase(UiWorld::Now().canvases, this);
    UiWorld::Now().CanvasesChanged();
    painter_.reset();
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

namespace {

Canvas* CanvasAt(const Node* node) {
    for (; node; node = node->Parent().Get())
        if (node->HasRectangle() && node->Rectangle().parts.canvas)
            return node->Rectangle().parts.canvas;
    return nullptr;
}

} // namespace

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
    auto scaler = Get<CanvasScaler>();
    float scale = scaler && scaler->IsRunning() ? scaler->PixelsPerUnit(screen) : 1;

    Node& node = ThisNode();
    class Rectangle& rectangle = node.Rectangle();
    Rect safe = Device::SafeArea();
    Vector3 place = safe.Centre();
    if (scale == pixelsPerUnit_ && rectangle.Size() == safe.Size() / scale &&
        node.Position() == place)
        return;
    pixelsPerUnit_ = scale;
    beyond_ = {safe.x / scale, safe.y / scale, (screen.x - safe.Right()) / scale,
               (screen.y - safe.Top()) / scale};
    node.SetLocalScale({scale, scale, scale});
    rectangle.SetPivot({0.5f, 0.5f});
    rectangle.SetSize(safe.Size() / scale);
    node.SetPosition(place);
    if (painter_)
        painter_->RefreshAll();
}

float Canvas::PixelsPerUnit() const { return const_cast<Canvas*>(this)->Root().pixelsPerUnit_; }

// The world's x and y are pixels for what is on the screen. Looks along z at the node's plane.
Vector2 Canvas::ToLocal(const Node& node, Vector2 pixel) {
    Matrix4 place = node.ToWorld();
    const float* m = place.m;
    float area = m[0] * m[5] - m[4] * m[1];
    if (std::abs(area) < 1e-12f)
        return {1e30f, 1e30f}; // seen from its edge, or without a size
    Vector2 from = pixel - Vector2{m[12], m[13]};
    return Vector2{m[5] * from.x - m[4] * from.y, m[0] * from.y - m[1] * from.x} / area;
}

Vector2 Canvas::ToPixel(const Node& node, Vector2 local) {
    return Vector2(node.PointToWorld(local));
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
            canvas->Draw(Graphics::PixelSpace());
            Drawn()(*canvas);
        }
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
    painter_->List().Draw(toView * Root().ThisNode().ToWorld(), depth);
}

} // namespace engine
