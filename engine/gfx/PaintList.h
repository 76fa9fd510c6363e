// PaintList: draws the elements of one canvas, back to front, in a few draw calls. It keeps their
// vertices between frames and writes only those of changed elements anew.
//
//   list.SetOrder(paints);        // when elements come, go or change their order
//   list.Draw(Graphics::PixelSpace()); // every frame; or with a camera's matrix, for the world
//
// Elements that are switched off are left out of the order.
#pragma once

#include "engine/gfx/Paint.h"

#include <memory>

namespace engine {

class PaintList {
public:
    // Test: things in the world can stand in front. TestInLight: and the target holds light, of
    // which colours are made later.
    enum class Depth { Ignore, Test, TestInLight };

    PaintList();
    ~PaintList();
    PaintList(const PaintList&) = delete;
    PaintList& operator=(const PaintList&) = delete;

    // Back to front. A Paint is in one list at most; one that ends leaves it by itself.
    void SetOrder(std::span<Paint* const> paints);

    // How many of the list's units one pixel of the target covers, for smooth edges: 1 when the
    // list is in pixels, 2 when a canvas 1080 wide is drawn 540 wide.
    void SetUnitsPerPixel(float units);

    // Into the current target. `toView` brings the list's space into view (see Matrix4::Project).
    void Draw(const Matrix4& toView, Depth depth = Depth::Ignore);

    struct Counts {
        int written = 0; // shapes whose vertices the last Draw wrote
        int shapes = 0;
        int calls = 0; // draw calls of the last Draw
    };
    const Counts& LastDraw() const;

private:
    friend class Paint;
    void Forget(Paint& paint);
    void Changed(Paint& paint);
    void ChangedStructure();

    struct Parts;
    std::unique_ptr<Parts> parts_;
};

} // namespace engine
