// PaintClip: the area outside which nothing of an element shows: of a scroll view, a mask, a card.
// It never changes; give the elements a new one instead.
//
//   auto view = MakeClip(node.ToWorld(), rect);                    // square: costs nothing
//   auto round = MakeClip(node.ToWorld(), rect, 72, view);         // round corners, inside `view`
//   auto star = MakePictureClip(node.ToWorld(), rect, picture, view); // where a picture does
//
// Square areas cut each other exactly. Of round, turned or picture areas inside each other only the
// innermost cuts by its shape, the others by their bounds.
#pragma once

#include "engine/gfx/PaintShape.h"
#include "engine/math/Matrix4.h"

#include <memory>

namespace engine {

struct PaintClip {
    Rect bounds; // in the list's space

    // The innermost area that isn't an upright rectangle, if any.
    bool shaped = false;
    Matrix4 toArea; // from the list's space to one with the area's centre at 0
    Vector2 half;
    Radii radii;
    Ref<Texture> mask;
    Rect uv{0, 0, 1, 1};
};
using PaintClipRef = std::shared_ptr<const PaintClip>;

// `place` brings the area's units into the list's space, as Paint::SetPlace does.
PaintClipRef MakeClip(const Matrix4& place, const Rect& area, const Radii& radii = {},
                      const PaintClipRef& outer = {});
PaintClipRef MakePictureClip(const Matrix4& place, const Rect& area, const Ref<Texture>& picture,
                             const PaintClipRef& outer = {}, const Rect& uv = {0, 0, 1, 1});

} // namespace engine
