/*
 * Builds clips that combine an area with the one around it. Both makers start from a copy of the
 * outer clip and cut its bounds to the new area; Shape then replaces the outer shape where the new
 * area needs its own.
 */
#include "engine/gfx/PaintClip.h"

#include <algorithm>

namespace engine {

namespace {

// A turned area gets a larger upright box: a 2 by 2 square turned by 45 degrees gives one about
// 2.83 wide.
Rect BoundsOf(const Matrix4& place, const Rect& area) {
    Vector2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (Vector2 corner :
         {area.Low(), area.High(), Vector2{area.x, area.Top()}, Vector2{area.Right(), area.y}}) {
        Vector2 there(place.Point(corner));
        low = {std::min(low.x, there.x), std::min(low.y, there.y)};
        high = {std::max(high.x, there.x), std::max(high.y, there.y)};
    }
    return Rect::FromCorners(low, high);
}

PaintClip Inside(const PaintClipRef& outer, const Matrix4& place, const Rect& area) {
    PaintClip clip;
    if (outer)
        clip = *outer;
    Rect bounds = BoundsOf(place, area);
    clip.bounds = outer ? outer->bounds.Common(bounds) : bounds;
    return clip;
}

void Shape(PaintClip& clip, const Matrix4& place, const Rect& area, const Radii& radii) {
    Vector2 centre = area.Centre();
    clip.shaped = true;
    // Points move by the centre first and then by `place`; the inverse undoes both, so an area 100
    // wide has its sides at -50 and 50.
    clip.toArea = (place * Matrix4::Place(centre, Quaternion::Identity, Vector3::One)).Inverse();
    clip.half = area.Size() / 2;
    clip.radii = radii.FittedTo(area.Size());
    clip.mask = {};
}

bool IsUpright(const Matrix4& place) {
    return std::abs(place.m[1]) < 1e-5f && std::abs(place.m[4]) < 1e-5f;
}

} // namespace

PaintClipRef MakeClip(const Matrix4& place, const Rect& area, const Radii& radii,
                      const PaintClipRef& outer) {
    PaintClip clip = Inside(outer, place, area);
    // An upright square area keeps the shape copied from `outer`, if any, as its bounds are enough
    // to cut by.
    if (!radii.AreZero() || !IsUpright(place))
        Shape(clip, place, area, radii);
    return std::make_shared<const PaintClip>(std::move(clip));
}

PaintClipRef MakePictureClip(const Matrix4& place, const Rect& area, const Ref<Texture>& picture,
                             const PaintClipRef& outer, const Rect& uv) {
    PaintClip clip = Inside(outer, place, area);
    Shape(clip, place, area, {});
    // Has to follow Shape, which clears the mask.
    clip.mask = picture;
    clip.uv = uv;
    return std::make_shared<const PaintClip>(std::move(clip));
}

} // namespace engine
