#include "engine/draw/DetailLevels.h"

#include "engine/base/Type.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Quality.h"

#include <cmath>

namespace engine {

DESCRIBE(DetailLevel, Record, FIELDS(height, renderers))
DESCRIBE(DetailLevels, Behaviour, FIELDS(levels, centre, size))

void DetailLevels::Enabled() { DrawWorld::Now().details.push_back(this); }

void DetailLevels::Disabled() {
    std::erase(DrawWorld::Now().details, this);
    for (const Shared<DetailLevel>& level : levels)
        for (const Ref<Renderer>& renderer : level->renderers)
            if (renderer)
                renderer->SetHidden(false);
}

void DetailLevels::Measure(Vector3& middle, float& width) const {
    Matrix4 place = ThisNode().ToWorld();
    Vector3 scale = place.Scale();
    middle = place.Point(centre);
    width = size * std::max({scale.x, scale.y, scale.z});
    if (size > 0 || levels.empty())
        return;
    Box box;
    for (const Ref<Renderer>& renderer : levels[0]->renderers)
        if (renderer)
            box.Add(renderer->Bounds());
    if (box.IsEmpty())
        return;
    middle = box.Centre();
    width = std::max({box.Size().x, box.Size().y, box.Size().z});
}

float DetailLevels::HeightIn(const Camera& camera) const {
    Vector3 middle;
    float width = 0;
    Measure(middle, width);
    if (camera.projection != Projection::Perspective)
        return width / 2 / camera.size;
    float distance = Vector3::Distance(middle, camera.ThisNode().Position());
    distance /= std::max(Quality::Now().detail, 0.01f);
    float half = std::tan(camera.fieldOfView / 2 * DegreesToRadians);
    return width / 2 / std::max(half * distance, 0.0001f);
}

int DetailLevels::LevelFor(float height) const {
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
