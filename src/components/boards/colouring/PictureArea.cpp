/*
 * Shows a picture to colour and turns fingers into clicked pixels, zoom and movement. Setup paints
 * the regions into pixels_ and makes texture_ from it; NotifyRegionColored repaints one region
 * there and sends only its box to the texture. A click goes out through pixelClicked and colours
 * nothing by itself. Zooming and dragging both end in MoveTo, which keeps the bounds. texture_ is
 * null when nothing could be set up, and clicks and colouring are then ignored.
 */
#include "components/boards/colouring/PictureArea.h"

#include "assets/cache/ResourceManager.h"
#include "components/boards/colouring/LevelData.h"
#include "components/boards/colouring/LevelFile.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "ui/widgets/PaintFingerController.h"

#include <algorithm>
#include <cmath>

DESCRIBE(PictureArea, Behaviour, FIELDS(Drawing))

constexpr std::size_t Channels = 4;

// -- The picture -----------------------------------------------------------------------------------------------------

void PictureArea::Setup(const Shared<LevelData>& level, const ColourOf& colourOf) {
    Clear();
    level_ = level;
    auto lines = ResourceManager::GetInstance()->LoadTexture2D(level->iconPath);
    if (!lines)
        Log::Warning("Failed to sprite at " + std::string(level->iconPath));
    if (!lines || !level->file)
        return;
    lines_ = lines->Read();
    linesWidth_ = lines->Width();
    linesHeight_ = lines->Height();
    int width = level->file->width, height = level->file->height;
    // Pixels of no region stay white, and the fourth channel, which Fill doesn't write, stays at
    // 255.
    pixels_.assign(std::size_t(width) * std::size_t(height) * Channels, 255);
    for (const LevelRegion& region : level->file->regions)
        Fill(region, colourOf(region.id));
    texture_ = Create<engine::Texture>(
        engine::TextureInfo{.width = width, .height = height, .mipMaps = false}, pixels_);
    Drawing->SetTexture(texture_);
    // The smaller ratio counts: a picture of 400x400 in an area of 800x600 gets 1.5, thus 600x600.
    Vector2 place = ThisNode().Rectangle().Size(), size = texture_->Size(); // all of it fits in
    Drawing->ThisNode().Rectangle().SetSize(size * std::min(place.x / size.x, place.y / size.y));
}
void PictureArea::Clear() {
    ResetZoom();
    Drawing->SetTexture(nullptr);
    Destroy(std::exchange(texture_, nullptr));
}
void PictureArea::Destroyed() { Destroy(texture_); }

void PictureArea::NotifyRegionColored(int region, Colour colour) {
    if (!texture_)
        return;
    // `region` must be the id of a region of this level, as it serves as the index.
    const LevelRegion& all = level_->file->regions[std::size_t(region)];
    Fill(all, colour);
    int width = all.maxX - all.minX + 1, height = all.maxY - all.minY + 1;
    std::vector<std::uint8_t> part;
    part.reserve(std::size_t(width) * std::size_t(height) * Channels);
    // Rows are packed without gaps. The box may hold pixels of neighbours too, which pixels_ has
    // in their present colours.
    for (int y = all.minY; y <= all.maxY; ++y) {
        const std::uint8_t* row = PixelAt(all.minX, y);
        part.insert(part.end(), row, row + std::size_t(width) * Channels);
    }
    texture_->Update(all.minX, all.minY, width, height, part);
}

std::uint8_t* PictureArea::PixelAt(int x, int y) {
    return &pixels_[(std::size_t(y) * std::size_t(level_->file->width) + std::size_t(x)) *
                    Channels];
}

const std::uint8_t* PictureArea::LineAt(const LevelRegion& region, int x, int y) const {
    // `at` goes from `low` to `high`, its place from one side of the region's picture to the other.
    auto place = [](int at, int low, int high, float from, float to, int size) {
        // The half aims at the middle of the pixel: for 10 to 13 over 0 to 0.5 of 8 pixels, 10
        // gives 0.0625 and column 0, and 13 gives 0.4375 and column 3.
        float uv = from + (to - from) * (float(at - low) + 0.5f) / float(high - low + 1);
        // At uv 1 the product would be `size`, one past the last; the bound makes it 7.5 for a
        // size of 8, thus 7.
        return std::size_t(std::clamp(uv, 0.f, 1 - 0.5f / float(size)) * float(size));
    };
    auto [left, bottom, right, top] = region.atlasUvs;
    std::size_t column = place(x, region.minX, region.maxX, left, right, linesWidth_);
    std::size_t row = place(y, region.minY, region.maxY, bottom, top, linesHeight_);
    return &lines_[(row * std::size_t(linesWidth_) + column) * Channels];
}

// The lines stay dark in every colour.
void PictureArea::Fill(const LevelRegion& region, Colour colour) {
    const float channels[] = {colour.r, colour.g, colour.b};
    auto fill = [&](int x, int y) {
        // Starts from the lines, not from the present pixel, so a second colour doesn't mix with
        // the first.
        const std::uint8_t* line = LineAt(region, x, y);
        std::uint8_t* pixel = PixelAt(x, y);
        for (std::size_t i = 0; i < 3; ++i)
            pixel[i] = std::uint8_t(float(line[i]) * std::clamp(channels[i], 0.f, 1.f) + 0.5f);
    };
    for (std::size_t i = 0; i < region.pixelsInRegion.size(); ++i)
        for (auto run : region.pixelsInRegion[i])
            for (int at = run.from; at <= run.to; ++at)
                region.pixelsByX ? fill(region.minX + int(i), at) : fill(at, region.minY + int(i));
}

// -- Fingers ---------------------------------------------------------------------------------------------------------

void PictureArea::OnPointerDown(const engine::PointerEvent&) {
    // The second finger of a pinch must not clear it, nor one that comes back while another still
    // rests.
    if (PaintFingerController::FingersOn(ThisNode()).size() < 2)
        isPinched_ = false;
}
// After a pinch there is no click, even of a finger that kept still.
void PictureArea::OnPointerClick(const engine::PointerEvent& event) {
    if (!texture_ || isPinched_)
        return;
    Rect area = Drawing->ThisNode().Rectangle().Area();
    Vector2 place = event.PositionIn(Drawing->ThisNode()) - Vector2(area.x, area.y);
    // A plain cast would make 0 of -0.3 and count a touch beside the picture as its first column;
    // floor makes -1.
    int x = int(std::floor(place.x / area.width * float(texture_->Width())));
    int y = int(std::floor(place.y / area.height * float(texture_->Height())));
    if (x >= 0 && y >= 0 && x < texture_->Width() && y < texture_->Height())
        pixelClicked(x, y);
}

static float Apart(const std::vector<engine::Pointers::Finger>& fingers) {
    // Zero means that there is no pinch, for one finger as for three.
    return fingers.size() == 2 ? (fingers[0].position - fingers[1].position).Length() : 0;
}

void PictureArea::OnBeginDrag(const engine::PointerEvent&) {
    pinch_ = Apart(PaintFingerController::FingersOn(ThisNode()));
}
void PictureArea::OnDrag(const engine::PointerEvent& event) {
    auto fingers = PaintFingerController::FingersOn(ThisNode());
    float before = std::exchange(pinch_, Apart(fingers));
    isPinched_ |= pinch_ > 0;
    // When a second finger joins a drag, `before` is 0: that event only measures, so the picture
    // doesn't jump.
    if (pinch_ > 0 && before > 0)
        return Zoom(pinch_ / before, (fingers[0].position + fingers[1].position) / 2);
    if (fingers.size() < 2)
        MoveTo(Drawing->ThisNode().Rectangle().AnchoredPosition() + event.DeltaIn(ThisNode()));
}
void PictureArea::OnScroll(const engine::PointerEvent& event) {
    Zoom(std::pow(1.2f, event.scroll.y), event.position);
}

void PictureArea::ResetZoom() {
    // The scale comes first, as MoveTo takes its room from it: at 1 there is none, and the picture
    // is centred.
    Drawing->ThisNode().SetLocalScale(Vector3::One);
    MoveTo({});
}

void PictureArea::Zoom(float factor, Vector2 pixel) {
    constexpr float Largest = 6;
    Node& picture = Drawing->ThisNode();
    float before = picture.LocalScale().x, now = std::clamp(before * factor, 1.f, Largest);
    Vector2 finger =
        engine::Canvas::ToLocal(ThisNode(), pixel) - ThisNode().Rectangle().Area().Centre();
    Vector2 place = picture.Rectangle().AnchoredPosition();
    picture.SetLocalScale({now, now, 1});
    // Keeps the point under the finger in place: finger 100, place 0 and a doubled scale give
    // -100. It takes now / before, since the clamp may have cut `factor`.
    MoveTo(finger + (place - finger) * (now / before));
}

// Its edges never come inside.
void PictureArea::MoveTo(Vector2 place) {
    engine::Rectangle& picture = Drawing->ThisNode().Rectangle();
    // A picture 600 wide at scale 2 reaches 300 beyond its unscaled size on either side, so it may
    // move that far.
    Vector2 room = picture.Size() * ((Drawing->ThisNode().LocalScale().x - 1) / 2);
    picture.SetAnchoredPosition(
        {std::clamp(place.x, -room.x, room.x), std::clamp(place.y, -room.y, room.y)});
}
