/*
 * Lets one finger at a time paint on the sheet and copies what changed into the texture once a
 * frame. The finger that comes down first owns the stroke until Lift ends it. Setting a sheet,
 * taking a step and disabling the node call Lift first, so no stroke stays open across them.
 */
#include "components/boards/drawing/DrawingSurface.h"

#include "engine/gfx/TextureImage.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(DrawingSurface, Behaviour, FIELDS(transparency, Mark))

void DrawingSurface::SetSheet(DrawingSheet sheet) {
    Lift();
    sheet_ = std::move(sheet);
    // The new texture is made from the whole picture, so nothing is left to copy.
    sheet_.TakeChanged();
    auto before = std::exchange(texture_, engine::MakeTexture(sheet_.Picture()));
    ThisNode().Get<engine::Picture>()->SetTexture(texture_);
    Destroy(before);
    changed();
}

void DrawingSurface::Destroyed() { Destroy(texture_); }
void DrawingSurface::Disabled() { Lift(); }

void DrawingSurface::Do(void (DrawingSheet::*step)()) {
    Lift();
    (sheet_.*step)();
    changed();
}

void DrawingSurface::SetPenColour(Colour colour) {
    // The alpha of the given colour is replaced by the surface's own.
    pen_.colour = colour.WithAlpha(transparency);
    SetEraser(false);
}

void DrawingSurface::SetEraser(bool on) {
    if (std::exchange(isEraser_, on) != on)
        changed();
}

// -- The finger --------------------------------------------------------------------------------------------

Vector2 DrawingSurface::OnSheet(Vector2 pixel) const {
    // Local places grow upwards, rows of the sheet downwards, hence Top() - y. On a node 500 wide,
    // a sheet of 1000 pixels gets two pixels for each unit.
    const Rect area = ThisNode().Rectangle().Area();
    const Vector2 place = engine::Canvas::ToLocal(ThisNode(), pixel);
    return {(place.x - area.x) / area.width * float(sheet_.Picture().Width()),
            (area.Top() - place.y) / area.height * float(sheet_.Picture().Height())};
}

void DrawingSurface::OnPointerDown(const engine::PointerEvent& event) {
    if (finger_)
        return;
    finger_ = event.pointer;
    isDragged_ = false;
    auto pen = pen_;
    // Erasing is painting in white at double width, so it makes a step that can be undone like any
    // other.
    if (isEraser_)
        pen = {.colour = Colour::White, .halfWidth = pen_.halfWidth * 2};
    sheet_.Begin(pen, OnSheet(event.position));
    ShowMark(event.position);
}

void DrawingSurface::OnDrag(const engine::PointerEvent& event) {
    // An empty finger_ equals no pointer, so this also turns away drags when nothing is being
    // painted.
    if (event.pointer != finger_)
        return;
    isDragged_ = true;
    Paint(event.position);
}

// Short ways are no drags yet, but part of the letter all the same.
void DrawingSurface::PerFrame() {
    if (!finger_ || isDragged_)
        return;
    for (const auto& finger : engine::Pointers::Down())
        if (finger.pointer == *finger_)
            Paint(finger.position);
}

void DrawingSurface::OnPointerUp(const engine::PointerEvent& event) {
    if (event.pointer != finger_)
        return;
    // Adds the last place before the stroke ends; Lift then hides the mark that Paint has moved.
    Paint(event.position);
    Lift();
}

void DrawingSurface::Paint(Vector2 pixel) {
    sheet_.Continue(OnSheet(pixel));
    ShowMark(pixel);
}

void DrawingSurface::Lift() {
    // Emptying finger_ first makes a second call do nothing, so callers need not ask whether a
    // stroke is running.
    if (!std::exchange(finger_, std::nullopt))
        return;
    sheet_.End();
    if (Mark)
        Mark->ThisNode().SetActive(false);
    changed();
}

void DrawingSurface::ShowMark(Vector2 pixel) {
    if (!Mark)
        return;
    // From sheet pixels to the node's units: a half width of 8 on a sheet of 1000 shown 500 wide
    // gives a mark of 8, or 16 for the eraser.
    const float scale = ThisNode().Rectangle().Width() / float(sheet_.Picture().Width());
    const float side = 2 * scale * pen_.halfWidth * (isEraser_ ? 2 : 1);
    Mark->ThisNode().SetActive(true);
    Mark->ThisNode().Rectangle().SetSize({side, side});
    Mark->ThisNode().Rectangle().SetAnchoredPosition(engine::Canvas::ToLocal(ThisNode(), pixel) -
                                                     ThisNode().Rectangle().Area().Centre());
    Mark->SetFill(isEraser_ ? Colour::White : pen_.colour.WithAlpha(1));
}

// -- The picture -------------------------------------------------------------------------------------------

// However many places the finger had in this frame, what they changed goes to the screen at once.
void DrawingSurface::LateFrame() {
    const auto part = sheet_.TakeChanged();
    if (part.IsEmpty() || !texture_)
        return;
    const int width = part.right - part.left, height = part.lower - part.upper;
    std::vector<std::uint8_t> pixels;
    pixels.reserve(std::size_t(width) * height * 4);
    for (int y = part.upper; y < part.lower; ++y) {
        const std::uint8_t* row = sheet_.Picture().At(part.left, y);
        pixels.insert(pixels.end(), row, row + width * 4);
    }
    // The texture counts its place from the bottom: a part that ends at row 200 of 750 starts at
    // 550.
    texture_->Update(part.left, sheet_.Picture().Height() - part.lower, width, height, pixels,
                     engine::Rows::FromTop);
}
