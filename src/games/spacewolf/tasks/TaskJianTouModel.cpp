/*
 * Keeps an arrow at the user's place and turns it towards the current goal. LateFrame moves the
 * node, asks GetTarget for a goal and NextOnWay for the next point towards it, which is the goal
 * itself or a point on one of two stairs. Which point that is follows from the heights of user and
 * goal alone, so no path is stored between frames.
 */
#include "games/spacewolf/tasks/TaskJianTouModel.h"

#include "games/spacewolf/tasks/SKTaskBase.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "player/PlayerController.h"

DESCRIBE(TaskJianTouModel, Behaviour)

// -- The stairs of the ship -------------------------------------------------------------------------------------------

namespace {

struct Stairs {
    Vector3 bottom, landing, top;
};
// Both stairs have the same heights for bottom, landing and top, and NextOnWay relies on it when
// it tests lou1 for both.
constexpr Stairs lou1{{9.8f, 0.89f, 0.46f}, {14.2f, 3.39f, -1.678f}, {14.3f, 4.9f, 1.19f}};
constexpr Stairs lou2{{-9.619f, 0.89f, 17.83f}, {-13.93f, 3.39f, 20.2f}, {-14.15f, 4.9f, 17.065f}};

// The member pointer picks the end to compare, so going up goes by the nearer bottom and going
// down by the nearer top.
const Stairs& Nearer(Vector3 from, Vector3 Stairs::* end) {
    return Vector3::Distance(from, lou1.*end) < Vector3::Distance(from, lou2.*end) ? lou1 : lou2;
}

// By the distance in space: the points on the stairs are as high as the floors they lead to.
bool IsAt(Vector3 from, Vector3 point) { return Vector3::Distance(from, point) < 0.4f; }
// For lou1 the landing is about 5.49 from the bottom, so this holds below 3.45 in height and
// within about 5.19 of the bottom. It matters just above the landing, where height alone would
// send the user back up to it.
bool HasTurnedDown(Vector3 from, const Stairs& stairs) {
    return from.y < stairs.landing.y + 0.06f &&
           Vector3::Distance(from, stairs.bottom) + 0.3f <
               Vector3::Distance(stairs.landing, stairs.bottom);
}

Vector3 Up(Vector3 from, Vector3 target) {
    const Stairs& stairs = Nearer(from, &Stairs::bottom);
    if (from.y > stairs.top.y)
        return target;
    // At height 0.5 the way leads to the bottom, at 2 to the landing, at 4 to the top. Within 0.4
    // of the landing the top is next, or the arrow would stick there.
    if (from.y > stairs.landing.y || IsAt(from, stairs.landing))
        return stairs.top;
    return from.y > stairs.bottom.y ? stairs.landing : stairs.bottom;
}

Vector3 Down(Vector3 from, Vector3 target) {
    const Stairs& stairs = Nearer(from, &Stairs::top);
    if (from.y < stairs.bottom.y)
        return target;
    if (from.y < stairs.landing.y || IsAt(from, stairs.landing) || HasTurnedDown(from, stairs))
        return stairs.bottom;
    // From the upper floor the top comes first; once the user is within 0.4 of it or below its
    // height, the landing follows.
    return from.y < stairs.top.y || IsAt(from, stairs.top) ? stairs.landing : stairs.top;
}

} // namespace

Vector3 TaskJianTouModel::NextOnWay(Vector3 from, Vector3 target) {
    if (target.y > lou1.top.y)
        return from.y < lou1.top.y ? Up(from, target) : target;
    return from.y > lou1.bottom.y ? Down(from, target) : target;
}

// -- The arrow --------------------------------------------------------------------------------------------------------

void TaskJianTouModel::Created() { childmodel = ThisNode().Child(0); }

void TaskJianTouModel::Init() {
    stop = false;
    SetActive(true);
}

void TaskJianTouModel::SetActive(bool show) { childmodel->SetActive(show); }

Ref<Node> TaskJianTouModel::GetTarget() {
    // The old value decides: the first call looks, the second returns null and leaves the arrow's
    // direction as it was.
    if (std::exchange(flag, !flag))
        return nullptr;
    auto tasks = SKTaskCtr::Instance();
    auto first = tasks->FirstTask();
    const bool leads = first && !first->iscommit;
    // Only the child is hidden, so this node's own frames go on and can show the arrow again when
    // a task comes.
    SetActive(leads);
    if (!leads)
        return nullptr;
    return first->Finish ? tasks->GetNpcGirl() : first->Getnearest(ThisNode().Position());
}

void TaskJianTouModel::LateFrame() {
    if (stop || !OwnPlayer())
        return;
    const Vector3 place = OwnPlayer()->ThisNode().Position();
    ThisNode().SetPosition(place);
    auto target = GetTarget();
    if (!target || OwnPlayer()->IsJump()) // a jumper's height looks like another storey's
        return;
    Vector3 way = NextOnWay(place, target->Position()) - place;
    // Without the height the arrow turns but doesn't tilt, even when the next point is up the
    // stairs.
    way.y = 0;
    if (way.LengthSquared() > 1e-4f) // there is no direction at the target itself
        ThisNode().LookAt(place + way);
}
