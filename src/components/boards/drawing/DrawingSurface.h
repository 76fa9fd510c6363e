// DrawingSurface: a sheet on the screen that a finger paints on. Its picture fills the node.
//
//   surface->SetSheet(DrawingSheet(1730, 842));
//   surface->SetPenColour(blue);
#pragma once

#include "components/boards/drawing/DrawingSheet.h"
#include "engine/input/PointerEvent.h"

namespace engine {
class Picture;
class Texture;
} // namespace engine

class DrawingSurface final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(DrawingSurface)

    void SetSheet(DrawingSheet sheet);
    const DrawingSheet& Sheet() const { return sheet_; }
    void Wipe() { Do(&DrawingSheet::Wipe); }
    void Undo() { Do(&DrawingSheet::Undo); }
    void Redo() { Do(&DrawingSheet::Redo); }

    void SetPenColour(Colour colour); // ends the eraser, too
    void SetPenWidth(float halfWidth) { pen_.halfWidth = halfWidth; }
    void SetEraser(bool on);
    bool IsEraser() const { return isEraser_; }

    Listeners<> changed; // the sheet, after a stroke or a step back, or the kind of pen

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;

protected:
    void PerFrame() override;
    void LateFrame() override;
    void Disabled() override;
    void Destroyed() override;

private:
    void Do(void (DrawingSheet::*step)());
    void Paint(Vector2 pixel);
    void Lift();
    Vector2 OnSheet(Vector2 pixel) const;
    void ShowMark(Vector2 pixel);

    float transparency = 1;    // of the pen; 1 hides what is below
    Ref<engine::Picture> Mark; // where the finger paints, as wide as the line

    DrawingSheet sheet_{1, 1};
    Ref<engine::Texture> texture_;
    DrawingSheet::Pen pen_;
    bool isEraser_ = false;
    std::optional<int> finger_; // the one that paints; others do nothing meanwhile
    bool isDragged_ = false;
};
