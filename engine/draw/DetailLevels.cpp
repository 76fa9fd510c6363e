/*
 * Picks one of several sets of renderers by how high the thing stands in a camera's picture, and
 * hides the rest. While switched on it is listed in the DrawWorld; Choose turns the height into a
 * level and touches the renderers only when that level changes, and switching off shows them all
 * again.
 */
#include "engine/draw/DetailLevels.h"

#include "engine/base/Type.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Quality.h"

#include <cmath>

namespace engine {

DESCRIBE(DetailLevel, Record, FIELDS(height, renderers))
DESCRIBE(DetailLevels, Behaviour, FIELDS(levels, centre, size))

void DetailLevels::Enabled() {
    DrawWorld::Now().details.push_back(this);
    turns_ = 0;
}

void DetailLevels::Disabled() {
    std::erase(DrawWorld::Now().details, this);
    for (const Shared<DetailLevel>& level : levels)
        for (const Ref<Renderer>& renderer : level->renderers)
            if (renderer)
                renderer->SetHidden(false);
}

DetailLevels::Ball DetailLevels::Measure() const {
    Box box;
    if (!levels.empty())
        for (const Ref<Renderer>& renderer : levels[0]->renderers)
            if (renderer)
                box.Add(renderer->Bounds());
    if (box.IsEmpty())
        return {};
    // The size is divided by the largest scale, as HeightIn multiplies by one again; the small
    // floor prevents a division by zero.
    Vector3 scale = ThisNode().Scale();
    return {ThisNode().PointToLocal(box.Centre()),
            std::max({box.Size().x, box.Size().y, box.Size().z}) /
                std::max({scale.x, scale.y, scale.z, 1e-6f})};
}

float DetailLevels::HeightIn(const Camera& camera) const {
    constexpr int Often = 30; // turns
    if (size <= 0 && (measured_.size <= 0 || turns_ - measuredIn_ >= Often)) {
        measured_ = Measure();
        measuredIn_ = turns_;
    }
    Ball ball = size > 0 ? Ball{centre, size} : measured_;
    Matrix4 place = ThisNode().ToWorld();
    Vector3 scale = place.Scale();
    float width = ball.size * std::max({scale.x, scale.y, scale.z});
    if (camera.projection != Projection::Perspective)
        return width / 2 / camera.size;
    float distance = Vector3::Distance(place.Point(ball.centre), camera.ThisNode().Position());
    // A detail of 2 halves the distance, so the thing counts as twice as high and keeps its finer
    // levels longer.
    distance /= std::max(Quality::Now().detail, 0.01f);
    float half = std::tan(camera.fieldOfView / 2 * DegreesToRadians);
    return width / 2 / std::max(half * distance, 0.0001f);
}

int DetailLevels::LevelFor(float height) const {
    // The first level whose height is reached wins, so heights must fall along the list: with 0.5,
    // 0.2 and 0.05, a height of 0.3 gives 1 and 0.01 gives -1.
    for (int i = 0; i < int(levels.size()); ++i)
        if (height >= levels[i]->height)
            return i;
    return -1;
}

int DetailLevels::LevelIn(const Camera& camera) const {
    int level = LevelFor(HeightIn(camera));
    return level < 0 ? int(levels.size()) - 1 : level;
}

void DetailLevels::Choose(const Camera* camera) {
    if (levels.empty())
        return;
    int shown = forced_ >= 0 ? std::min(forced_, int(levels.size()) - 1)
                : camera     ? LevelFor(HeightIn(*camera))
                             : 0;
    // The first turn after switching on goes through even when the level is the same, as Disabled
    // has shown all renderers.
    if (turns_++ > 0 && shown == shown_)
        return;
    shown_ = shown;
    // Some stand in several levels.
    for (const Shared<DetailLevel>& level : levels)
        for (const Ref<Renderer>& renderer : level->renderers)
            if (renderer)
                renderer->SetHidden(true);
    if (shown >= 0)
        for (const Ref<Renderer>& renderer : levels[shown]->renderers)
            if (renderer)
                renderer->SetHidden(false);
}

} // namespace engine
