// PictureArea: shows a picture to colour with the colours it has so far. Two fingers make it larger, one moves it then,
// and a tap tells which pixel was meant. Where it is, how large, and the mask around it are the template's.
#pragma once

#include "engine/input/PointerEvent.h"

namespace engine {
class Picture;
class Texture;
} // namespace engine
class LevelData;
struct LevelRegion;

class PictureArea final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(PictureArea)

    Listeners<int, int> pixelClicked; // from the lower left corner

    // Regions without a colour are white. Without its file or its picture, nothing shows.
    using ColourOf = std::function<Colour(int region)>;
    void Setup(const Shared<LevelData>& level, const ColourOf& colourOf);
    void Clear();
    void NotifyRegionColored(int region, Colour colour);
    void NotifyLevelCompleted() { ResetZoom(); }
    const Ref<engine::Picture>& GetPictureColor() const { return Drawing; }
    void ResetZoom();

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent& event) override;
    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnScroll(const engine::PointerEvent& event) override;

protected:
    void Destroyed() override;

private:
    void Fill(const LevelRegion& region, Colour colour);
    std::uint8_t* PixelAt(int x, int y);
    // What the picture that came has there. Its part for the region may have another size.
    const std::uint8_t* LineAt(const LevelRegion& region, int x, int y) const;
    void Zoom(float factor, Vector2 pixel); // which stays where it is
    void MoveTo(Vector2 place);

    Ref<engine::Picture> Drawing;
    Shared<LevelData> level_;
    Ref<engine::Texture> texture_;
    std::vector<std::uint8_t> pixels_; // of the texture, from its lowest row
    std::vector<std::uint8_t> lines_;  // of the picture as it came, in the same order
    int linesWidth_ = 0, linesHeight_ = 0;
    float pinch_ = 0;        // how far two fingers were apart, in pixels
    bool isPinched_ = false; // since the first of them came down
};
