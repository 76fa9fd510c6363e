/*
 * Packs the shadow views of several lamps into one depth picture of four by four squares. Prepare
 * hands out the squares in the order of the lamps and gathers the casters of each view through
 * Add; Draw then renders each list into its own part of the picture. Squares and their lists are
 * kept for reuse, with used_ telling how many count at present.
 */
#include "engine/draw/LampShadows.h"

#include "engine/draw/DrawWorld.h"
#include "engine/draw/Light.h"
#include "engine/draw/Quality.h"
#include "engine/gfx/Graphics.h"

#include <algorithm>

namespace engine {

constexpr int Across = 4; // squares in each row, and rows

// Leaves each square at least 64 pixels wide, whatever the quality asks for.
static int Side() { return std::max(Quality::Now().shadowSize, Across * 64); }

void LampShadows::Add(const Light& lamp, Quaternion turn, float angle, DrawNumbers& numbers) {
    if (used_ == int(squares_.size()))
        squares_.push_back(std::make_unique<Square>());
    Square& square = *squares_[used_];
    Vector3 eye = lamp.ThisNode().Position();
    float near = std::clamp(lamp.shadowNear, 0.02f, lamp.range / 2);
    square.view = DrawView(Matrix4::Perspective(angle, 1, near, lamp.range) *
                               Matrix4::Place(eye, turn, Vector3::One).Inverse(),
                           eye, turn);
    square.view.finest = float(Across) / float(Side());
    constexpr float Part = 1.0f / Across, Half = Part / 2;
    // Shrinks the view's range of -1 to 1 into its square. Square 5 is in column 1 and row 1, so
    // its centre is at 0.375 both ways and it covers 0.25 to 0.5.
    float x = float(used_ % Across) * Part + Half, y = float(used_ / Across) * Part + Half;
    Matrix4 place{{Half, 0, 0, 0, 0, Half, 0, 0, 0, 0, 0.5f, 0, x, y, 0.5f, 1}};
    square.toSquare = place * square.view.toView;
    ++used_;
    DrawWorld::Now().Find(square.view, lamp.layers, DrawWorld::Wanted::Casters, found_);
    square.list.Begin(DrawList::Kind::Shadows, square.view, nullptr, numbers);
    square.list.Add(found_);
    square.list.Finish();
}

void LampShadows::Prepare(const std::vector<const Light*>& lamps, DrawNumbers& numbers) {
    used_ = 0;
    first_.assign(lamps.size(), -1);
    int most = std::clamp(Quality::Now().lampShadows, 0, Across * Across);
    for (std::size_t i = 0; i < lamps.size(); ++i) {
        const Light& lamp = *lamps[i];
        bool isSpot = lamp.kind == LightKind::Spot;
        // A point without six free squares is passed over, but a later spot may still fit: with 16
        // squares and two points, a third point gets none and a spot gets the 13th.
        if (lamp.shadows == LightShadows::None || used_ + (isSpot ? 1 : 6) > most)
            continue;
        first_[i] = used_;
        // A spot needs one view along its node. A point gets six of 92 degrees, slightly more than
        // a quarter turn, so that neighbours overlap at their edges.
        if (isSpot) {
            Add(lamp, lamp.ThisNode().Rotation(), std::clamp(lamp.outerAngle, 1.0f, 170.0f),
                numbers);
            continue;
        }
        // In the order in which light.glsl looks for them.
        for (Vector3 way : {Vector3::Right, Vector3::Left, Vector3::Up, Vector3::Down,
                            Vector3::Forward, Vector3::Back})
            Add(lamp, Quaternion::LookAlong(way, way.y != 0 ? Vector3::Forward : Vector3::Up), 92,
                numbers);
    }
}

void LampShadows::Draw() {
    const int side = Side();
    // The quality may have changed the size since the last time.
    if (!map_ || map_->Width() != side) {
        DestroyNow(map_);
        map_ = Create<RenderTexture>(side, side,
                                     RenderTexture::Kind{.format = TextureInfo::Format::Depth,
                                                         .depth = RenderTexture::Depth::None});
    }
    Graphics::SetTarget(map_);
    Graphics::ClearDepth();
    int part = side / Across;
    for (int i = 0; i < used_; ++i) {
        // Column and row have to follow from the index as they do in Add, or toSquare would point
        // into another lamp's square.
        Graphics::SetPart(i % Across * part, i / Across * part, part, part);
        Graphics::Shared().Set("toView", squares_[i]->view.toView);
        squares_[i]->list.Draw(0, 1, {});
    }
    Graphics::Shared().Set("lampShadows", Ref<Texture>(map_));
}

} // namespace engine
