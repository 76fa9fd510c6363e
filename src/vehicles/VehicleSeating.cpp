// The seats of a vehicle: finding them in its model, sitting down and getting up.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/BodySolver.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "room/PlayerSync.h"
#include "vehicles/VehicleBase.h"

#include <algorithm>
#include <ranges>

namespace Vehicle {

using Seat = VehicleRoleIKPoint;
using engine::BodySolver;

// -- Finding them ---------------------------------------------------------------------------------------------------

void VehicleBase::MakeSeats() {
    // Emptied first, so that a second call doesn't double the seats. A seat's index is its
    // position in the list: a main seat and two others get 0, 1 and 2. Pointers to seats handed
    // out earlier are no longer valid after this.
    mAllSeat.clear();
    Node& node = ThisNode();
    if (auto first = node.Find("MainSeatCollider"); first && !first->Children().empty())
        mAllSeat.push_back(CreateRoleIKPoint(first->Children().front(), 0));
    if (auto others = node.Find("OtherSeatCollider"))
        for (Node* seat : others->Children())
            mAllSeat.push_back(CreateRoleIKPoint(seat, unsigned(mAllSeat.size())));
}

// A mark in the model refers to a node by its own name: "self" is the vehicle, "curself" the mark
// itself, and a blank name or "null" means none. Other names are looked up with Find first and
// with FindDeep if that yields nothing.
Ref<Node> VehicleBase::GetRoleIKPointTran(const Ref<Node>& place) const {
    std::string name(engine::Trim(place->Name()));
    if (name == "self")
        return &ThisNode();
    if (name == "curself")
        return place;
    if (name.empty() || name == "null")
        return {};
    auto found = ThisNode().Find(name);
    return found ? found : ThisNode().FindDeep(name);
}

Seat VehicleBase::CreateRoleIKPoint(const Ref<Node>& node, unsigned seatIndex) {
    Seat seat;
    seat.mSeatIndex = seatIndex;
    seat.mCollider = GetRoleIKPointTran(node);
    // A seat without a collider stays in the list and keeps its index, but it can't be offered or
    // found by its trigger.
    if (seat.mCollider) {
        seat.mCollider->SetActive(true);
        seat.mCollider->SetLayer(engine::Layers::Number("VehicleSeatMain"));
        seat.mCollider->GetOrAdd<VehicleSeatBase>()->InitCont(this, int(seatIndex));
    }
    // The marks count by their order, not by what they are called. With three of them only the
    // role point, the body and the left hand are set, and the rest stay null. To leave out one in
    // the middle, a mark named "null" has to hold its place.
    Ref<Node> head;
    Ref<Node>* const places[] = {&seat.mRolePoint,
                                 &seat.mIK_Body,
                                 &seat.mIK_LeftHand,
                                 &seat.mIK_RightHand,
                                 &seat.mIK_LefLeg,
                                 &seat.mIK_RightLeg,
                                 &head,
                                 &seat.mDropOffPoint};
    const auto& marks = node->Children();
    for (std::size_t i = 0; i < std::size(places) && i < marks.size(); ++i)
        *places[i] = GetRoleIKPointTran(marks[i]);
    if (head) {
        seat.mHeadEffector = head->GetOrAdd<engine::HeadEffector>();
        seat.mHeadEffector->positionWeight = 1;
    }
    return seat;
}

// The result points into the vehicle's own list, so changes made through it last, and it must not
// be kept beyond the next MakeSeats.
template <class Matches>
static Seat* FindSeat(std::vector<Seat>& seats, Matches matches) {
    auto found = std::ranges::find_if(seats, matches);
    return found == seats.end() ? nullptr : &*found;
}

Seat* VehicleBase::GetRoleIKPoint(const Ref<Node>& trigger) {
    // The check for null matters: a seat without a collider would otherwise match a missing
    // trigger.
    return FindSeat(mAllSeat,
                    [&](const Seat& seat) { return trigger && seat.mCollider == trigger; });
}
Seat* VehicleBase::GetRoleIKPoint(unsigned seatIndex) {
    return FindSeat(mAllSeat, [&](const Seat& seat) { return seat.mSeatIndex == seatIndex; });
}
Seat* VehicleBase::GetRoleIKPoint(const std::string& userId) {
    // Free seats have an empty id, so without this check an empty userId would find the first free
    // one.
    return FindSeat(mAllSeat,
                    [&](const Seat& seat) { return !userId.empty() && seat.mUserId == userId; });
}
unsigned VehicleBase::GetRoleIKPointSeatIndex(const Ref<Node>& trigger) {
    const Seat* seat = GetRoleIKPoint(trigger);
    return seat ? seat->mSeatIndex : Seat::None;
}
unsigned VehicleBase::GetRoleIKPointSeatIndex(const std::string& userId) {
    const Seat* seat = GetRoleIKPoint(userId);
    return seat ? seat->mSeatIndex : Seat::None;
}
Ref<Node> VehicleBase::GetRoleIKPointColl(unsigned seatIndex) {
    const Seat* seat = GetRoleIKPoint(seatIndex);
    return seat ? seat->mCollider : Ref<Node>();
}
Ref<Node> VehicleBase::GetRoleIKPointNullColl() {
    // Goes by index, so the driver's seat is offered before the others if it is free.
    const Seat* seat = FindSeat(mAllSeat, [](const Seat& one) { return one.mUserId.empty(); });
    return seat ? seat->mCollider : Ref<Node>();
}
int VehicleBase::GetRoleSeatNum() const { return int(GetRoleRideList().size()); }
List<std::string> VehicleBase::GetRoleRideList() const {
    List<std::string> riders;
    for (const Seat& seat : mAllSeat)
        if (!seat.mUserId.empty())
            riders.push_back(seat.mUserId);
    return riders;
}

// -- Sitting down and getting up ------------------------------------------------------------------------------------

static void EnableCapsule(const Node& avatar, bool enable) {
    if (auto role = avatar.Get<RoleBase>())
        role->SetEnableCharacterController(enable);
}

void VehicleBase::Bend(const Ref<Node>& avatar, const Seat& seat) {
    auto solver = avatar->GetOrAdd<BodySolver>();
    // A limb with a target gets full weight. One without gets 0, so that the solver doesn't pull
    // it anywhere.
    auto reach = [](const Ref<Node>& target) {
        float weight = target ? 1 : 0;
        return BodySolver::Effector{target, weight, weight};
    };
    solver->body = reach(seat.mIK_Body);
    solver->leftHand = reach(seat.mIK_LeftHand);
    solver->rightHand = reach(seat.mIK_RightHand);
    solver->leftFoot = reach(seat.mIK_LefLeg);
    solver->rightFoot = reach(seat.mIK_RightLeg);
    // The effector belongs to the seat and outlasts its riders, so it is given the solver of
    // whoever sits there now.
    if (seat.mHeadEffector)
        seat.mHeadEffector->SetSolver(solver);
    solver->SetEnabled(true);
}

void VehicleBase::Straighten(const Ref<Node>& avatar, const Seat& seat) {
    // Comes before the checks on the avatar: even if that is gone, the seat must let go of its
    // solver.
    if (seat.mHeadEffector)
        seat.mHeadEffector->SetSolver(nullptr);
    auto solver = avatar ? avatar->Get<BodySolver>() : Ref<BodySolver>();
    if (!solver)
        return;
    // Clearing the targets keeps the avatar from holding on to nodes of a vehicle that may be
    // destroyed. The solver itself stays, switched off, and the next Bend uses it again.
    solver->body = solver->leftHand = solver->rightHand = solver->leftFoot = solver->rightFoot = {};
    solver->SetEnabled(false);
}

Seat* VehicleBase::PlayerEnterVehicle(const std::string& userId, const Ref<Node>& avatar,
                                      const Ref<Node>& trigger) {
    Seat* seat = GetRoleIKPoint(trigger);
    if (mVehicleState == Blocked || !seat || !avatar || !seat->mRolePoint)
        return nullptr;
    trigger->SetActive(false);
    // An id alone doesn't block the seat. If the rider's avatar has been built anew, mUserObj is
    // null while mUserId is still set, and the new avatar may take the place.
    if (!seat->mUserId.empty() && seat->mUserObj)
        return nullptr;
    if (auto set = avatar->Get<PlayerSet>())
        set->EndAction(); // ends what it did, such as sitting on a chair
    EnableCapsule(*avatar, false);
    if (avatar->Get<Player>())
        Watcher::Dispatch(MessageTypes::TriggerICONCLOSE);
    // The parent comes first: the zero position and angles then mean exactly the role point, not
    // the origin of whatever the avatar was under before.
    avatar->SetParent(seat->mRolePoint);
    avatar->SetLocalPosition({});
    avatar->SetLocalAngles({});
    Bend(avatar, *seat);
    seat->mUserId = userId;
    seat->mUserObj = avatar;
    // A driver changes the vehicle itself: the brake is released, the hide collider goes off and
    // the effects go on. PlayerExitVehicle turns the last two round again; passengers leave all
    // this alone.
    if (seat->IsDriver()) {
        LetGo();
        mBrakeInput = false;
        SetHideColliderShow(false);
        SetFxShow(true);
    }
    return seat;
}

// Gives the height of the first ground within the given way down, or nothing. People, water and
// vehicles don't count as ground, and the ray goes through the body in passing.
std::optional<float> VehicleBase::GroundBelow(Vector3 place, float way,
                                              const engine::RigidBody* passing) {
    static const int ground =
        engine::Physics::RayLayers &
        ~engine::Layers::Mask({"player", "AIPlayer", "Water", "Vehicle", "VehicleRole", "Bike"});
    auto below = engine::Physics::CastRay(place, Vector3::Down, way, ground, engine::Triggers::Skip,
                                          passing);
    return below ? std::optional(below->point.y) : std::nullopt;
}

constexpr float Wading = 1; // metres of water that one can get out into
static bool HasGround(Vector3 place, const std::optional<float>& water, float depth,
                      const engine::RigidBody* vehicle) {
    constexpr float jump = 2.5f; // down
    // The ray starts 1 m above the place and is 3.5 m long, so it finds ground from 1 m above to
    // 2.5 m below. With ground at 4 and water at 4.5, the water is 0.5 deep: too much for a depth
    // of 0, but fine for Wading.
    const auto ground = VehicleBase::GroundBelow(place + Vector3::Up, 1 + jump, vehicle);
    return ground && (!water || *water - *ground < depth);
}

static bool IsTaken(Vector3 place) {
    constexpr float body = 0.3f;
    static const int people = engine::Layers::Mask({"player", "AIPlayer"});
    // Looks 1 m above the feet, where a standing body is met but the ground usually isn't.
    return !engine::Physics::FindInSphere(place + Vector3::Up, body, people, engine::Triggers::Skip)
                .empty();
}

// Up to a tilt of about 45 degrees the place is kept. Beyond that, a point beside the seat may lie
// under the vehicle or high above it, so its local offset is laid out again with the heading
// alone: 1 m to the right stays 1 m to the right, even if the vehicle lies on its side.
static Vector3 BesideNotBelow(const Node& vehicle, Vector3 place) {
    constexpr float upright = 0.7f;
    if (vehicle.Up().y > upright)
        return place;
    return vehicle.Position() +
           Quaternion::FromAngles({0, vehicle.Angles().y, 0}) * vehicle.PointToLocal(place);
}

static bool IsBehindWall(const Node& vehicle, Vector3 place, const engine::RigidBody* passing) {
    constexpr float body = 0.3f;
    static const int walls =
        engine::Physics::RayLayers & ~engine::Layers::Mask({"player", "AIPlayer", "Water"});
    // The ray runs 1 m above the ground line from the vehicle to the place, and 0.3 m further so
    // that the body fits too. Other vehicles count as walls here, though GroundBelow doesn't take
    // them for ground.
    const Vector3 way = place - vehicle.Position();
    return bool(engine::Physics::CastRay(vehicle.Position() + Vector3::Up, way.Normalised(),
                                         way.Length() + body, walls, engine::Triggers::Skip,
                                         passing));
}

// On the seat's side, or on the other one if there is a wall or no ground. Places where somebody stands come last.
Vector3 VehicleBase::WayOut(const Seat& seat) const {
    const Node& node = ThisNode();
    // A seat without a drop-off point uses the place where its rider sits.
    auto beside = [&](const Seat& one) {
        return BesideNotBelow(node,
                              (one.mDropOffPoint ? one.mDropOffPoint : one.mRolePoint)->Position());
    };
    const Vector3 usual = beside(seat);
    std::vector<Vector3> ways;
    for (const Seat& one : mAllSeat)
        if (Vector3 place = beside(one); !IsBehindWall(node, place, mRigid.Get()))
            ways.push_back(place);
    // The nearest to the usual place comes first, so the loops below can take the first that fits.
    std::ranges::sort(ways, {}, [&](Vector3 place) { return (place - usual).LengthSquared(); });
    const auto water = WaterHeight();
    // The order of the loops is the order of preference: dry and free, dry but taken, wading and
    // free, wading but taken. A dry place with somebody on it thus wins over a free one in shallow
    // water.
    for (float depth : {0.f, Wading})
        for (bool taken : {false, true})
            for (Vector3 place : ways)
                if (IsTaken(place) == taken && HasGround(place, water, depth, mRigid.Get()))
                    return place;
    // If no place has usable ground, the nearest one not behind a wall is returned, or the usual
    // one if walls block them all. Callers that need ground must check for it, as HasGroundBeside
    // does.
    return ways.empty() ? usual : ways[0];
}

// Moves the user out of the place of a new vehicle, which would otherwise lift them onto it.
void VehicleBase::PushAside() const {
    constexpr float height = 1.6f; // theirs
    auto player = OwnPlayer();
    auto solid = mHideCollider ? mHideCollider->GetBelow<engine::BoxCollider>() : nullptr;
    if (!solid || !player || !player->HasBody() || mAllSeat.empty())
        return;
    const Vector3 feet = player->ThisNode().Position();
    // Feet and box are compared in the box's own space, so its turning doesn't matter.
    const Vector3 way = solid->ThisNode().PointToLocal(feet) - solid->Centre(),
                  half = solid->Size() / 2;
    if (std::abs(way.x) > half.x || std::abs(way.z) > half.z || way.y > half.y ||
        way.y + height < -half.y)
        return;
    // The driver's side last, as the other one is better if both are as near.
    std::vector<Vector3> ways;
    std::ranges::transform(mAllSeat | std::views::reverse, std::back_inserter(ways),
                           [this](const Seat& seat) { return WayOut(seat); });
    // Of places equally near, min returns the first, so the order of the list decides. The list
    // isn't empty, since a vehicle without seats has returned above.
    player->ThisNode().SetPosition(
        std::ranges::min(ways, {}, [&](Vector3 place) { return (place - feet).LengthSquared(); }));
}

bool VehicleBase::HasGroundBeside() const {
    return std::ranges::any_of(mAllSeat, [&, water = WaterHeight()](const Seat& seat) {
        // WayOut also returns a place when none has ground, so the result is tested again, with
        // the deepest water it would accept.
        return HasGround(WayOut(seat), water, Wading, mRigid.Get());
    });
}

Seat* VehicleBase::PlayerExitVehicle(const std::string& userId, const Ref<Node>& avatar) {
    Seat* seat = GetRoleIKPoint(userId);
    if (!seat)
        return nullptr;
    if (userId == OwnId()) {
        if (auto sync = PlayerSync::Instance(); sync && seat->IsDriver())
            sync->RemoveSyncPositionBase(this);
        Watcher::Dispatch(MessageTypes::VehicleTrigger, -2);
    }
    // The seat is freed even without an avatar, so somebody whose avatar has gone doesn't keep it
    // taken.
    seat->mUserId.clear();
    seat->mUserObj = nullptr;
    if (seat->mCollider)
        seat->mCollider->SetActive(true);
    Straighten(avatar, *seat);
    if (seat->IsDriver()) {
        LetGo();
        SetHideColliderShow(true);
        SetFxShow(false);
    }
    if (avatar && avatar->IsUnder(ThisNode())) { // not if they sit elsewhere by now
        // Detached first, as WayOut gives a place in the world. Only the heading is kept, so that
        // they stand upright after leaving a tilted vehicle, and the capsule comes back last, once
        // they are outside.
        avatar->SetParent(nullptr);
        avatar->Persist();
        avatar->SetPosition(WayOut(*seat));
        avatar->SetAngles({0, avatar->Angles().y, 0});
        EnableCapsule(*avatar, true);
    }
    if (auto ai = avatar ? avatar->Get<Ai>() : nullptr)
        ai->VehicleExitFun();
    return seat;
}

void VehicleBase::VehicleHaveExit() {
    // Both arguments are copies, because PlayerExitVehicle takes references and clears these very
    // fields midway. Without the copies the avatar would turn null before it is detached, and
    // would stay under the vehicle. Free seats pass an empty id, which finds no seat, so nothing
    // happens for them.
    for (std::size_t i = 0; i < mAllSeat.size(); ++i)
        PlayerExitVehicle(std::string(mAllSeat[i].mUserId), Ref<Node>(mAllSeat[i].mUserObj));
}

} // namespace Vehicle
