#include "engine/draw/ShadowMap.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Light.h"
#include "engine/draw/Quality.h"
#include "engine/gfx/Graphics.h"

namespace engine {

// How far above the seen part things may stand that cast their shadows into it.
constexpr float Height = 60;
constexpr float Kept = 10; // metres around the eye that keep theirs, however much there is to draw
constexpr float Blur = 2;  // pixels that a soft edge hides

DrawView ShadowMap::ViewOf(const Camera& camera, const Light& sun) const {
    // A ball around the part that is seen stays equally large whichever way the camera turns.
    float far = std::min(range_, camera.farthest), near = camera.nearest;
    float side = std::tan(camera.fieldOfView / 2 * DegreesToRadians);
    if (camera.projection == Projection::Orthographic)
        side = 0;
    float corner = side * side * (1 + camera.Aspect() * camera.Aspect());
    float middle = std::min((far + near) / 2 * (1 + corner), far);
    float radius = std::sqrt((far - middle) * (far - middle) + far * far * corner);
    if (camera.projection == Projection::Orthographic)
        radius = std::hypot(radius, camera.size * std::max(1.0f, camera.Aspect()));

    // Whole pixels, or else edges would shiver as the camera moves.
    const Node& node = sun.ThisNode();
    Vector3 centre = camera.ThisNode().Position() + camera.ThisNode().Forward() * middle;
    float pixel = 2 * radius / float(map_->Width());
    Quaternion turn = node.Rotation();
    Vector3 local = turn.Inverse() * centre;
    local.x = std::round(local.x / pixel) * pixel;
    local.y = std::round(local.y / pixel) * pixel;
    Vector3 eye = turn * (local - Vector3(0, 0, radius + Height));
    Matrix4 toSun = Matrix4::Place(eye, turn, Vector3::One).Inverse();
    Matrix4 toView = Matrix4::Orthographic(-radius, radius, -radius, radius, sun.shadowNear,
                                           2 * radius + Height) *
                     toSun;
    return {toView, eye, turn};
}

// A shadow counts where it may fall on something that is seen, and near enough for one.
void ShadowMap::LeaveOutUnseen(const Camera& camera, const std::vector<int>& seen, Vector3 way) {
    const DrawWorld& world = DrawWorld::Now();
    const DrawView view = camera.View();
    // Shadows end at a distance around the eye.
    const bool isRound = camera.projection == Projection::Perspective;
    float lowest = 1e30f;
    for (int slot : seen) {
        const DrawWorld::Thing thing = world.ThingAt(slot);
        lowest = std::min(lowest, thing.centre.y - thing.half.y);
    }
    if (isRound)
        lowest = std::max(lowest, view.eye.y - range_);
    const float longest = 2 * (range_ + Height); // of a sun that hardly stands above the ground
    const Vector3 blur = Vector3::One * (4 * texel_);
    std::erase_if(found_, [&](int slot) {
        DrawWorld::Thing thing = world.ThingAt(slot);
        thing.half += blur;
        const float drop = std::max(thing.centre.y + thing.half.y - lowest, 0.0f);
        const Vector3 end = way * (-way.y * longest > drop ? drop / -way.y : longest);
        if (isRound) {
            const Vector3 from = view.eye - thing.centre;
            const float along = std::clamp(
                Vector3::Dot(from, end) / std::max(Vector3::Dot(end, end), 1e-6f), 0.0f, 1.0f);
            if ((from - end * along).Length() > range_ + thing.half.Length())
                return true;
        }
        return !view.SeesOnTheWay(thing.centre, thing.half, end);
    });
}

bool ShadowMap::Prepare(const Camera& camera, const std::vector<int>& seen, const Light* sun,
                        DrawNumbers& numbers) {
    const Quality& quality = Quality::Now();
    if (!sun || !camera.hasShadows || quality.shadowSize <= 0 || quality.shadowDistance <= 0)
        return false;
    if (!map_ || map_->Width() != quality.shadowSize) {
        DestroyNow(map_);
        map_ = Create<RenderTexture>(quality.shadowSize, quality.shadowSize,
                                     RenderTexture::Kind{.format = TextureInfo::Format::Depth,
                                                         .depth = RenderTexture::Depth::None});
    }
    range_ = quality.shadowDistance;
    view_ = ViewOf(camera, *sun);
    view_.finest = (quality.softShadows ? Blur : 1) / float(map_->Width());
    // A coarser picture has shadows nearby only. The view stays the same, or all edges would shiver.
    const float coarser = DrawWorld::Now().Coarser();
    range_ = std::max(range_ / (coarser * coarser), std::min(range_, Kept));
    texel_ = 2 / std::hypot(view_.toView.m[0], view_.toView.m[4], view_.toView.m[8]) /
             float(map_->Width());
    // Also things that it doesn't light: people who have lamps of their own stand on the ground too.
    DrawWorld::Now().Find(view_, camera.layers, DrawWorld::Wanted::Casters, found_);
    LeaveOutUnseen(camera, seen, sun->ThisNode().Forward());
    list_.Begin(DrawList::Kind::Shadows, view_, nullptr, numbers);
    list_.Add(found_);
    list_.Finish();
    return true;
}

void ShadowMap::Draw() {
    Graphics::Shared().Set("toView", view_.toView);
    Graphics::SetTarget(map_);
    Graphics::ClearDepth();
    list_.Draw(0, 1, {});
}

void ShadowMap::Share(ValueTable& values) const {
    // From the world to the map's uv and depth.
    Matrix4 half{{0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 0.5f, 0, 0.5f, 0.5f, 0.5f, 1}};
    values.Set("toShadows", half * view_.toView);
    values.Set("shadows", Ref<Texture>(map_));
    values.Set("shadowRange", Vector4{range_ * 0.8f, range_, texel_, 1 / float(map_->Width())});
}

} // namespace engine
