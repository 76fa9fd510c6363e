/*
 * Puts pictures and pen strokes on a garment at the place of HitStart. Moving, turning, scaling or
 * replacing a picture sets hasChanged_, upon which PerFrame paints a preview; Paint(false) makes
 * it stay. A pen stroke goes straight to the garment's painting, from BeginStroke to EndStroke.
 */
#include "ugc/cloth/PaintHitController.h"

#include "ugc/cloth/PaintManager.h"
#include "ugc/cloth/PaintObject.h"

#include <algorithm>

DESCRIBE(PaintHitController, Behaviour, FIELDS(HitStart))

static Vector2 Flat(Vector3 place) { return {place.x, place.y}; }

bool PaintHitController::CanPaint() const { return garment_ && garment_->IsPaintable(); }

void PaintHitController::Init(const Ref<PaintObject>& garment) {
    if (garment)
        garment_ = garment;
    if (CanPaint())
        MoveTo(garment_->Painting().Surface().Bounds().Centre());
}

// It stays on the garment while that turns or moves.
void PaintHitController::PerFrame() {
    // Follow comes first so that it runs in each frame; behind hasChanged_ it would be skipped
    // whenever that is set.
    if (CanPaint() && (garment_->Follow() || hasChanged_) && !decal_.texture.IsEmpty())
        Paint(true);
}

// -- Pictures ------------------------------------------------------------------------------------------------

void PaintHitController::ChangePaintTex(const engine::Stamp& texture) {
    // Without a garment Init keeps the last one and brings the brush back to its middle.
    Init({});
    decal_.angle = 0;
    decal_.radius = First;
    ReplacePaintTex(texture);
    Watcher::Dispatch(PaintManager::UpdateCanPaint, !texture.IsEmpty());
}

void PaintHitController::ReplacePaintTex(engine::Stamp texture) {
    decal_.texture = std::move(texture);
    hasChanged_ = true;
    // PerFrame paints nothing for an empty texture, so the old preview has to be dropped here.
    if (CanPaint())
        garment_->Painting().Drop();
}

bool PaintHitController::Paint(bool preview) {
    hasChanged_ = false;
    isHit_ = false;
    if (!CanPaint() || decal_.texture.IsEmpty())
        return false;
    auto& painting = garment_->Painting();
    // The radius is half a side, hence the doubling: 0.12 gives a picture 0.24 wide.
    painting.Show(
        decal_.texture,
        {.centre = Flat(HitStart->Position()), .size = 2 * decal_.radius, .angle = decal_.angle});
    isHit_ = painting.IsPending();
    if (!preview)
        painting.Keep();
    return isHit_;
}

void PaintHitController::Move(float dx, float dy) {
    HitStart->SetPosition(HitStart->Position() + Vector3{dx, dy, 0});
    hasChanged_ = true;
}

void PaintHitController::DecalRotate(float degrees) {
    // The angle stops at the ends and doesn't wrap: 170 and 20 more give 180.
    decal_.angle = std::clamp(decal_.angle + degrees, -180.f, 180.f);
    hasChanged_ |= degrees != 0;
}

void PaintHitController::DecalScale(float factor) {
    const float before = decal_.radius;
    // At a limit nothing changes and nothing is repainted: 0.2 times 2 becomes 0.25, and doubling
    // again leaves it there.
    decal_.radius = std::clamp(before * factor, Smallest, Largest);
    hasChanged_ |= decal_.radius != before;
}

// -- The pen -------------------------------------------------------------------------------------------------

void PaintHitController::MoveTo(Vector2 place) {
    HitStart->SetPosition({place.x, place.y, HitStart->Position().z});
    hasChanged_ = true;
}

bool PaintHitController::BeginStroke(Vector2 place) {
    // The brush moves even when there is nothing to paint.
    MoveTo(place);
    if (!CanPaint())
        return false;
    garment_->Follow();
    garment_->Painting().Begin({decal_.colour, decal_.radius}, place);
    return isHit_ = garment_->Painting().Surface().IsAt(place);
}

void PaintHitController::ContinueStroke(Vector2 place) {
    MoveTo(place);
    if (CanPaint())
        garment_->Painting().Continue(place);
}

void PaintHitController::EndStroke() {
    if (CanPaint())
        garment_->Painting().End();
}
