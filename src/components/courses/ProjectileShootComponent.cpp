/*
 * Throws things on a timer, from saved settings. Play fills the timers and PerFrame runs them
 * down; when one is due, either its own kind is thrown or FetProbability draws a volley. Both ways
 * lead to ExcuteLaunch, which gets a velocity from Aim, takes a thing from the pool or copies the
 * model, and hands it over with Enter. The thing then flies by itself and returns through
 * EnterToPool.
 */
#include "components/courses/ProjectileShootComponent.h"

#include "components/courses/CourseTime.h"
#include "components/courses/ProjectileMathf.h"
#include "components/courses/ProjectileShootModelOpra.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "util/GameTool.h"

#include <numeric>

DESCRIBE(ProjectileShootComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(ProjectileShootItemData, Record,
         FIELDS(LaunchType, isPhysical, arriveTime, launchAngle, launchSpeed, isUsedMaxAngle,
                UsedMaxAngle, launchRate, isexplode, isPlayerExplode, explodeType, delayExplodeTime,
                explodeExtend, explodeStrength, localStartPosition, localEndPosition, fxName,
                fxDesc, fxIcon, Weight, Velocity, mass))
DESCRIBE(ProjectileShootSaveData, ComponentData,
         FIELDS(triggerType, alltimeRate, roundLaunchCount, items))
} // namespace ObjComponentConfig

constexpr float Shortest = 0.1f; // between two throws

bool ProjectileShootComponent::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<Data>();
    if (!settings)
        return false;
    // Later code uses each item without a check, so empty entries have to go first.
    std::erase(settings->items, nullptr);
    return PAEditorComponentExtension::InitObject<ProjectileShootComponent>(
        ComponentClass::ProjectileShootSave, saved, {.type = TriggerType(settings->triggerType)});
}

// -- When ------------------------------------------------------------------------------------------------------------

float ProjectileShootComponent::Pause(float seconds) const {
    // The lower limit keeps a pause of 0 or less from throwing in every frame. Throwers that start
    // at once keep to the shared time, so that everybody sees the same throws; the others count
    // from their own start.
    const float pause = std::max(seconds, Shortest);
    return TriggerType(data->triggerType) == TriggerType::AtOnce
               ? float(CourseTime::UntilNext(pause))
               : pause;
}

void ProjectileShootComponent::Play() {
    m_isPlay = true;
    timer.clear();
    // A volley has a single timer and first flies when that runs out. Otherwise each item gets a
    // timer at its own index, which PerFrame relies on, and is thrown right away.
    if (data->alltimeRate > 0)
        return timer.push_back(Pause(data->alltimeRate));
    for (const auto& item : data->items) {
        timer.push_back(Pause(item->arriveTime));
        ExcuteLaunch(item);
    }
}

void ProjectileShootComponent::PerFrame() {
    // Stop leaves the timers as they are, and what is in the air flies on; the next Play fills
    // them afresh.
    if (!m_isPlay)
        return;
    bool isVolley = data->alltimeRate > 0;
    for (std::size_t i = 0; i < timer.size(); ++i) {
        timer[i] -= Clock::FrameTime();
        if (timer[i] >= 0)
            continue;
        timer[i] = Pause(isVolley ? data->alltimeRate : data->items[i]->arriveTime);
        // A volley is left out altogether when its count is 0 or there are fewer items than it
        // asks for.
        if (!isVolley)
            ExcuteLaunch(data->items[i]);
        else if (int count = data->roundLaunchCount; count > 0 && int(data->items.size()) >= count)
            FetProbability({data->items.begin(), data->items.end()}, count);
    }
}

// The items come as a copy, because each one drawn is taken out and the settings must stay whole.
void ProjectileShootComponent::FetProbability(std::vector<Item> items, int count) {
    auto weight = [](const Item& item) { return std::max(item->Weight, 0); };
    for (; count > 0; --count) {
        int all = std::accumulate(items.begin(), items.end(), 0,
                                  [&](int sum, const Item& item) { return sum + weight(item); });
        // When just items of weight 0 or less remain, the volley ends early and is smaller than
        // count.
        if (all <= 0)
            return;
        // Each item takes its weight off the lot until it falls below 0. With weights 1, 0 and 3,
        // lot 0 draws the first and lots 1 to 3 the third.
        int lot = GameTool::Random(0, all);
        auto drawn = std::ranges::find_if(
            items, [&](const Item& item) { return (lot -= weight(item)) < 0; });
        // Must come before the erase, which ends the life of what `drawn` points to.
        ExcuteLaunch(*drawn);
        items.erase(drawn);
    }
}

// -- How -------------------------------------------------------------------------------------------------------------

std::optional<Vector3> ProjectileShootComponent::Aim(Vector3 start, Vector3 end,
                                                     const Item& item) const {
    enum { ByAngle, BySpeed };
    if (item->LaunchType == ByAngle)
        return ProjectileMathf::VelocityByAngle(start, end, item->launchAngle);
    if (item->LaunchType != BySpeed)
        return item->Velocity;
    auto arcs = ProjectileMathf::VelocitiesBySpeed(start, end, item->launchSpeed);
    return arcs ? std::optional(item->isUsedMaxAngle ? arcs->high : arcs->low) : std::nullopt;
}

void ProjectileShootComponent::ExcuteLaunch(const Item& item) {
    // Both places turn and move with the node, and so does the arc.
    Vector3 start = ThisNode().PointToWorld(item->localStartPosition);
    Vector3 end = ThisNode().PointToWorld(item->localEndPosition);
    constexpr float Fastest = 200;
    auto velocity = Aim(start, end, item);
    // Too fast a throw is left out, not slowed down, as it would miss the end. NaN fails the
    // comparison and is left out too.
    if (!velocity || !(velocity->Length() > 0 && velocity->Length() < Fastest))
        return;
    if (!item->isPhysical && velocity->x == 0 && velocity->z == 0)
        return; // straight up there is no arc to the end
    // Fetched after the checks, so that a refused throw takes nothing out of the pool.
    auto bullet = GetBullet();
    if (!bullet)
        return;
    constexpr int Points = 16;
    Vector3 ground = end - start;
    ground.y = 0;
    std::vector<Vector3> way;
    if (!item->isPhysical)
        way = ProjectileMathf::Positions(start, *velocity, ground.Length(), Points);
    bullet->ThisNode().SetPosition(start);
    bullet->Enter(this, item, *velocity, way);
}

Ref<ProjectileShootModelOpra> ProjectileShootComponent::GetBullet() {
    // Things destroyed while they waited leave empty references behind.
    std::erase(pool_, nullptr);
    if (!pool_.empty()) {
        auto bullet = pool_.back();
        pool_.pop_back();
        bullet->ThisNode().SetActive(true);
        return bullet;
    }
    auto model = ThisNode().Find("Model/bullet");
    if (!model)
        return {};
    auto copy = model->CopyAs("bullet", nullptr);
    copy->SetActive(true);
    return copy->Add<ProjectileShootModelOpra>();
}

// What is in flight or lying about sees in its own PerFrame that the thrower is gone and destroys
// itself; the pool is left to do here.
void ProjectileShootComponent::Destroyed() {
    for (const auto& bullet : pool_)
        if (bullet)
            Destroy(&bullet->ThisNode());
}

// Comes from Exit or after the thing has lain its time; in both cases its item_ is already empty.
void ProjectileShootComponent::EnterToPool(const Ref<ProjectileShootModelOpra>& bullet) {
    bullet->ThisNode().SetActive(false);
    pool_.push_back(bullet);
}
