/*
 * Moves a model along the runway's points. Born puts it at the first point and starts Walk, which
 * steps towards each further point frame by frame, reports it through Arrived, poses where the
 * runway says so, and ends with Finished. Play changes the clips and gives their length, which
 * times the pose.
 */
#include "avatar/show/TShowAi.h"

#include "assets/cache/ResourceManager.h"
#include "config/tables/rows/ActionRows.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Clip.h"
#include "player/AnimatorEditorEvent.h"

DESCRIBE(TShowAi, Behaviour)

static Vector3 PointOf(const CFG_Vantor_Runway_Setting& runway, std::size_t index) {
    // A place with fewer than three numbers counts as the origin.
    const auto& place = runway.pointpos[index];
    return place.size() < 3 ? Vector3() : Vector3{place[0], place[1], place[2]};
}

void TShowAi::Born(const Shared<CFG_Vantor_Runway_Setting>& runway, const std::string& walkname,
                   const std::string& possname) {
    if (!runway->pointpos.empty())
        ThisNode().SetPosition(PointOf(*runway, 0));
    StartRoutine(Walk(runway, walkname, possname));
}

Ref<engine::Animator> TShowAi::Figure() {
    return ThisNode().GetBelow<engine::Animator>(Inactive::Include);
}

Routine TShowAi::Walk(Shared<CFG_Vantor_Runway_Setting> runway, std::string walkname,
                      std::string possname) {
    co_await EndOfFrame();
    if (auto figure = Figure()) // clips call it
        figure->ThisNode().GetOrAdd<AnimatorEditorEvent>()->isPlayer = false;
    // Both lists are read by the same index, so the shorter one sets the end.
    const std::size_t points = std::min(runway->point.size(), runway->pointpos.size());
    for (std::size_t i = 1; i < points; ++i) {
        Play(walkname);
        while (!StepTo(PointOf(*runway, i), runway->walkspeed))
            co_await NextFrame();
        const std::string name = runway->point[i];
        Arrived(name);
        if (!runway->posspos.contains(name))
            continue;
        if (auto figure = Figure())
            figure->CrossFadeFor(0.2f, "idle");
        co_await Seconds(0.2f);
        // Without a clip Play gives 0, and the pose lasts 0.05 seconds.
        co_await Seconds(Play(possname) + 0.05f);
        ThisNode().SetRotation(ThisNode().Rotation() * Quaternion::FromAxis(Vector3::Up, 180));
    }
    // TShowController destroys the walker on this, so it has to come last.
    Finished();
}

bool TShowAi::StepTo(Vector3 target, float speed) {
    const float time = Clock::FrameTime();
    Vector3 way = target - ThisNode().Position();
    // Height is left out: the walker keeps its own, and a higher point can still be reached.
    way.y = 0;
    // Two frames' worth of way counts as there, so it doesn't overshoot: at speed 2 and 0.02
    // seconds a frame, that is 0.08. Without a speed it counts as there too, or Walk would wait
    // for good.
    if (speed <= 0 || way.Length() < speed * time * 2)
        return true;
    way = way.Normalised();
    ThisNode().SetPosition(ThisNode().Position() + way * (time * speed));
    ThisNode().SetRotation(Quaternion::Slerp(ThisNode().Rotation(), Quaternion::LookAlong(way),
                                             std::min(time * 3, 1.f)));
    return false;
}

float TShowAi::Play(const std::string& name) {
    auto figure = Figure();
    auto clip = ResourceManager::GetInstance()->LoadAnimationClip(name);
    if (!figure || !clip)
        return 0; // it glides, which is better than no show
    // Walk asks for the walk clip at each stretch; one already under way isn't started over.
    if (std::exchange(curaniname, name) != name) {
        constexpr const char* Reserved = "reserved";
        figure->SetClip(Reserved, clip);
        figure->CrossFadeFor(0.1f, Reserved, 0, 0);
    }
    return clip->length;
}
