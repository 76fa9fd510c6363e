/*
 * Keeps a photo covering a square while fingers move and zoom it, and cuts out the part that is
 * seen. The state is zoom_ and place_; changes to them end in Place, which limits the offset and
 * lays the picture out. Cut turns the same two values back into pixels of the photo, so it matches
 * what is on the screen.
 */
#include "social/settings/PhotoFrame.h"

#include "engine/gfx/TextureImage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "ui/widgets/PaintFingerController.h"

#include <cstring>

DESCRIBE(PhotoFrame, Behaviour, FIELDS(picture, fingers))

void PhotoFrame::FirstRun() {
    Callback<Vector2> move(this, [this](Vector2 way) {
        // Fingers report pixels while place_ is in canvas units, hence the division.
        MoveBy(way / engine::Canvas::Of(ThisNode())->PixelsPerUnit());
    });
    fingers->SingleFingerMoveAction = fingers->DoubleFingerMoveAction = move;
    fingers->DoubleFingerScaleAction = {this, [this](float factor) {
                                            // The factor applies to the whole scale 1 + zoom, not
                                            // to zoom itself: at 0.5 a factor of 1.2 gives 1.5 *
                                            // 1.2 - 1 = 0.8.
                                            SetZoom((1 + zoom_) * factor - 1);
                                            zoomed(zoom_);
                                        }};
}

Ref<engine::Texture> PhotoFrame::Photo() const { return picture->Texture(); }

void PhotoFrame::Show(const Ref<engine::Texture>& photo) {
    picture->SetTexture(photo);
    Place();
}

// What was in the middle stays there.
void PhotoFrame::SetZoom(float zoom) {
    zoom = std::clamp(zoom, 0.f, 1.f);
    // The offset grows with the photo; this needs the old zoom_, so it comes before the
    // assignment.
    place_ = place_ * ((1 + zoom) / (1 + zoom_));
    zoom_ = zoom;
    Place();
}

void PhotoFrame::MoveBy(Vector2 way) {
    place_ = place_ + way;
    Place();
}

void PhotoFrame::Centre() {
    place_ = {};
    Place();
}

float PhotoFrame::Side() const { return ThisNode().Rectangle().Width(); }

Vector2 PhotoFrame::Size() const {
    Vector2 pixels = Photo()->Size();
    // The short side decides: a 600 x 400 photo in a square of 300 shows as 450 x 300 at zoom 0.
    return pixels * ((1 + zoom_) * Side() / std::min(pixels.x, pixels.y));
}

void PhotoFrame::Place() {
    if (!Photo())
        return;
    // How far the middle may move before an edge enters the square. For 450 x 300 in 300 that is
    // 75 sideways and 0 up or down.
    Vector2 free = (Size() - Vector2{Side(), Side()}) / 2;
    place_ = {std::clamp(place_.x, -free.x, free.x), std::clamp(place_.y, -free.y, free.y)};
    picture->ThisNode().Rectangle().SetSize(Size());
    picture->ThisNode().Rectangle().SetAnchoredPosition(place_);
}

engine::Image PhotoFrame::Cut(int side) const {
    if (!Photo())
        return {};
    engine::Image all = engine::ReadImage(*Photo());
    // Photo pixels per canvas unit, the same for both axes: 600 / 450 = 1.33, so a square of 300
    // cuts 400 pixels.
    float perUnit = float(all.Width()) / Size().x;
    int width =
        std::clamp(int(std::lround(Side() * perUnit)), 1, std::min(all.Width(), all.Height()));
    auto start = [&](int length, float place) { // y grows upwards, rows downwards
        // With the photo moved 75 to the right, left is 100 - 100 = 0, its left edge. The clamp
        // catches rounding that would read past the image.
        long from = std::lround(float(length - width) / 2 + place * perUnit);
        return int(std::clamp(from, 0L, long(length - width)));
    };
    int left = start(all.Width(), -place_.x), top = start(all.Height(), place_.y);
    engine::Image part(width, width);
    // Row by row, as the rows of the part are shorter than those of the photo; four bytes a pixel.
    for (int y = 0; y < width; ++y)
        std::memcpy(part.At(0, y), all.At(left, top + y), std::size_t(width) * 4);
    return width > side ? part.Scaled(side, side) : part;
}
