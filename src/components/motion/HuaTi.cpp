/*
 * Turns parts of placed elements into slides and carries the user's avatar along their markers. A
 * marker calls Ride, which collects the way over one or more slides and starts the routine Play;
 * End undoes what Play took, on arrival or when cut short. The slide where the ride began keeps it
 * in way_, while isTaken_ blocks new rides on all slides it leads over.
 */
#include "components/motion/HuaTi.h"

#include "components/framework/SceneElement.h"
#include "components/motion/HuaTiPathPoint.h"
#include "config/tables/DataController.h"
#include "engine/physics/BoxCollider.h"
#include "player/PlayerController.h"
#include "scene/document/ElementData.h"

#include <algorithm>

DESCRIBE(HuaTi, Behaviour)

constexpr Vector3 Seat{0, -0.7f, 0}; // under the markers

void HuaTi::OnPlaced(SceneElement& element) {
    if (!element.elementData || !element.elementData->Is("47"))
        return;
    // Copied, so that the loop doesn't depend on the child list while components are added.
    for (Node* part : std::vector(element.ThisNode().Children()))
        if (part->Name().starts_with("slide_fun"))
            part->GetOrAdd<HuaTi>();
}

void HuaTi::Created() {
    for (Node* child : std::vector(ThisNode().Children()))
        if (auto box = child->Get<engine::BoxCollider>()) {
            // As a trigger the box reports touches without stopping the avatar.
            box->SetTrigger(true);
            child->GetOrAdd<HuaTiPathPoint>();
        }
}

// From marker to marker; where another slide begins at the last one, on over that.
HuaTi::Way HuaTi::FindWay(Ref<HuaTiPathPoint> start) const {
    Way way;
    while (start) {
        Node& slide = *start->ThisNode().Parent();
        auto part = slide.Get<HuaTi>();
        if (!part || way.slides.Contains(part)) // slides may lead in a circle
            break;
        way.slides.push_back(part);
        // The way may join a slide in its middle, so markers before this one are left out.
        int from = start->ThisNode().SiblingIndex();
        start = slide.Child(slide.ChildCount() - 1)->Get<HuaTiPathPoint>();
        start = start ? start->FindNext() : nullptr;
        // The last child is skipped if another slide follows, as that one's marker lies at the
        // same place. With five children, entered at index 1, this adds 1 to 3, or 1 to 4 where
        // the way ends.
        for (int i = from; i < slide.ChildCount() - (start ? 1 : 0); ++i)
            way.points.push_back(slide.Child(i));
    }
    return way;
}

void HuaTi::Ride(const Ref<HuaTiPathPoint>& start) {
    if (isTaken_ || !PlayerController::GetInstance()->IsContorl)
        return;
    Way way = FindWay(start);
    // A ride needs at least one stretch, so two points.
    if (way.points.size() > 1)
        ride_ = StartRoutine(Play(way));
}

Routine HuaTi::Play(Way way) {
    // End knows by way_ that there is a ride to undo and which slides to free, so it is set before
    // anything is taken.
    way_ = way;
    for (const auto& slide : way.slides)
        slide->isTaken_ = true;
    auto player = OwnPlayer();
    PlayerController::GetInstance()->Take({this, &HuaTi::End});
    player->SetEnabled(false);
    player->SwitchState(animatorStateId::huati, Player::Softly);
    Ref<Node> rider = &player->ThisNode();
    // The lower bound keeps the division below from a zero speed, with which the ride would never
    // end.
    float speed = std::max(0.1f, DataController::CustomArg->HuatiMoveSpeed);
    double late = 0; // seconds by which the last frame went beyond the point
    for (std::size_t i = 0; i + 1 < way.points.size(); ++i) {
        // Time left over from the last stretch counts for this one, so the pace doesn't depend on
        // the frame rate. At speed 5, markers 1 apart take 0.2 s; a frame at 0.25 s starts the
        // next stretch at 0.05.
        double time = late;
        for (;; time += Clock::FrameTime()) {
            Ref<Node> from = way.points[i], to = way.points[i + 1];
            // Checked anew in each frame, since nodes may vanish during the ride.
            if (!rider || !from || !to)
                co_return End();
            double whole = (to->Position() - from->Position()).Length() / speed;
            // Two markers at the same place give a `whole` of 0 and leave here, before the
            // division by it.
            if (time >= whole) {
                late = time - whole;
                break;
            }
            float part = float(time / whole);
            rider->SetPosition(from->Position() + (to->Position() - from->Position()) * part +
                               Seat);
            rider->SetRotation(Quaternion::Slerp(from->Rotation(), to->Rotation(), part));
            co_await NextFrame();
        }
    }
    Ref<Node> last = way.points.back();
    rider->SetPosition(last->Position() + Seat);
    End();
    player->AddForce(last->Forward() * speed * 0.1f);
    // Only the turn about the vertical axis stays, so the avatar stands upright after a tilted
    // marker.
    rider->SetAngles({0, last->Angles().y, 0});
}

void HuaTi::End() {
    // Emptied first, so a second call returns below. It is also empty on a slide that a ride from
    // above merely passes, so disabling that one doesn't end the ride.
    const Way way = std::exchange(way_, {});
    if (way.slides.empty())
        return;
    StopRoutine(ride_);
    for (const auto& slide : way.slides)
        if (slide)
            slide->isTaken_ = false;
    PlayerController::GetInstance()->GiveBack({this, &HuaTi::End});
    auto player = OwnPlayer();
    if (!player)
        return;
    player->SetEnabled(true);
    player->Stand(Player::Softly);
}
