/*
 * Keeps a vehicle's body, colliders and pose in step with whoever drives it. SetVehicleState
 * chooses between physics and told places: the driver's phone simulates the body and describes it
 * with GetSyncVehicle, while elsewhere SetSyncPosition stores each pose and PerFrame blends
 * towards it. InitCollider has to fill the wheel list before wheel turns can be sent or taken in.
 * Drop and Settle let a placed vehicle fall and then freeze it.
 */
#include "vehicles/VehicleBase.h"

#include "config/tables/CfgManager.h"
#include "engine/physics/Physics.h"
#include "engine/sound/SoundSource.h"
#include "proto/clients.pb.h"
#include "room/PlayerSync.h"
#include "vehicles/VehicleTestDriveSeat.h"

#include <cmath>

namespace Vehicle {

DESCRIBE(VehicleBase, SyncPositionBase)

using engine::Physics, engine::SoundSource;

// -- Setting up -----------------------------------------------------------------------------------------------------

void VehicleBase::Created() {
    mRigid = Get<engine::RigidBody>();
    if (mRigid)
        mRigDrag = mRigid->drag;
}

// Driven vehicles pass through people, so that neither stops the other. Parked ones stop people.
static void LetPeopleThrough() {
    using engine::Layers::Number;
    for (const char* people : {"player", "AIPlayer"})
        Physics::SetLayersMeet(Number("Vehicle"), Number(people), false);
    // VehicleRole is the layer of the hidecollider. Its pairing with "player" isn't changed here,
    // only the one with other people's avatars.
    Physics::SetLayersMeet(Number("VehicleRole"), Number("AIPlayer"), false);
}

void VehicleBase::InitCollider(const List<Ref<Node>>& wheels) {
    LetPeopleThrough();
    Node& node = ThisNode();
    if (auto showcase = Get<VehicleTestDriveSeat>())
        Destroy(showcase);
    auto source = [&](const char* name) {
        auto part = node.Find(name);
        return part ? part->Get<SoundSource>() : Ref<SoundSource>();
    };
    syncType = SyncType::Vehicle;
    mFxParent = node.Find("fx");
    SetFxShow(false);
    // The whole vehicle comes first: done after the hidecollider below, this would put that back
    // on Vehicle.
    SetVehicleObjLayer(&node, "Vehicle");
    MakeSeats();
    mAllWheel.clear();
    // Both ends start at the wheel's present turn, so a wheel that is never told a usable one
    // blends towards its own pose.
    for (const auto& wheel : wheels)
        mAllWheel.push_back({wheel, wheel->LocalRotation(), wheel->LocalRotation()});
    mHideCollider = node.Find("hidecollider");
    if (mHideCollider)
        SetVehicleObjLayer(mHideCollider, "VehicleRole");
    SetHideColliderShow(true);
    mCarHornObj = source("Carhorn");
    mCarEngineObj = source("Carengine");
    mCarMusicObj = source("Carmusic");
    mCarLightObj = node.Find("Carlight");
}

void VehicleBase::SetVehicleObjLayer(const Ref<Node>& part, std::string_view layer) {
    // Inactive parts count, as fx is hidden by now and would otherwise keep its old layer when
    // shown.
    for (const auto& collider : part->GetAllBelow<engine::Collider>(Inactive::Include))
        collider->ThisNode().SetLayer(engine::Layers::Number(layer));
}

Json VehicleBase::RowOf(const std::string& modelId) {
    // A missing row becomes empty text, so it ends in the same warning and empty Json as one whose
    // vehicle_extend is no object.
    auto row = CfgManager::Instance().GetVehicle(modelId);
    auto more = Json::Parse(row ? std::string(row->vehicle_extend) : "");
    if (more && more->IsObject())
        return *more;
    Log::Warning("没有该载具配置：" + modelId);
    return {};
}

void VehicleBase::SetCentreOfMass() {
    auto centre = ThisNode().Find("centerOfMass");
    mRigid->SetCentreOfMass(centre ? centre->LocalPosition() : Vector3::Down);
}

void VehicleBase::SetFxShow(bool show) {
    if (mFxParent)
        mFxParent->SetActive(show);
}
void VehicleBase::SetHideColliderShow(bool show) {
    if (mHideCollider)
        mHideCollider->SetActive(show);
}

// -- Who drives -----------------------------------------------------------------------------------------------------

// Only its driver's phone lets physics move it: elsewhere it goes where it is told to be, and mustn't fall meanwhile.
void VehicleBase::SetVehicleState(int state) {
    if (issync && mVehicleState == DrivenElsewhere)
        // To its last told place, so that it stands at the same one on all phones.
        PutAt(receivePos, receiveRot.Angles());
    mVehicleState = state;
    // The next driver starts afresh: the first pose told then sets both ends of the blend, instead
    // of gliding over from an older place.
    issync = false;
    if (mRigid)
        mRigid->SetKinematic(state != DrivenHere);
    if (state == Parked)
        PushAside();
}

void VehicleBase::LetGo() {
    mHorizontalInput = mVerticalInput = mPowerInput = 0;
    mBrakeInput = true;
}

// Wakes a parked body so that it falls, until Settle freezes it again. The time restarts in every
// state, but blocked and driven bodies keep their kinematic setting.
void VehicleBase::Drop() {
    mDropTime = 1;
    if (mRigid && mVehicleState == Parked)
        mRigid->SetKinematic(false);
}

void VehicleBase::Settle(bool isStill) {
    // Driven vehicles are left alone. A Blocked one, at -1, passes this test and becomes Parked
    // once it has settled.
    if (!mRigid || mVehicleState > Parked || mRigid->IsKinematic())
        return;
    // Lying still doesn't count at first, as a body just let go has no speed yet. With fixed steps
    // of 0.02 s, the wait takes about 50 of them.
    if (mDropTime > 0) {
        mDropTime -= Clock::FixedStep;
        return;
    }
    if (!isStill)
        return;
    mRigid->SetKinematic(true);
    mVehicleState = Parked;
    if (auto sync = PlayerSync::Instance())
        sync->RemoveSyncPositionBase(this);
}

// Pushes it off a place where neither tyres nor motor hold.
void VehicleBase::ComeOff(Vector3 way) {
    constexpr float push = 8, fastest = 2; // somewhat more than the ground holds
    // Speed in any direction counts, so the push ends at 2 units a second. As an acceleration, it
    // works alike on light and heavy vehicles.
    if (mRigid->Velocity().Length() < fastest)
        mRigid->AddForce(way * push, engine::ForceMode::Acceleration);
}

// -- What others see ------------------------------------------------------------------------------------------------

static float Rounded(float number) { return std::round(number * 1000) / 1000; }

Protos::SyncVehicle VehicleBase::GetSyncVehicle() {
    Protos::SyncVehicle place;
    Vector3 position = ThisNode().Position(), angles = ThisNode().Angles();
    place.X = Rounded(position.x);
    place.Y = Rounded(position.y);
    place.Z = Rounded(position.z);
    place.RX = Rounded(angles.x);
    place.RY = Rounded(angles.y);
    place.RZ = Rounded(angles.z);
    place.HI = Rounded(mHorizontalInput);
    place.VI = Rounded(mVerticalInput);
    // Four numbers for each wheel, x, y, z and w, in the order of mAllWheel; two wheels make
    // eight. SetSyncPosition reads them by position, so both phones need the same wheel list.
    std::vector<std::string> numbers;
    for (const auto& wheel : mAllWheel) {
        Quaternion turned = wheel.wheelTran->LocalRotation();
        for (float number : {turned.x, turned.y, turned.z, turned.w})
            numbers.push_back(ToText(number));
    }
    place.WH = engine::Join(numbers, ":");
    return place;
}

void VehicleBase::SetSyncPosition(const Protos::SyncVehicle& place) {
    Vector3 position(place.X, place.Y, place.Z), angles(place.RX, place.RY, place.RZ);
    // One infinite or NaN number spoils the whole sum, so a single test covers all six. The
    // driver's phone ignores told places, as its own physics decides.
    if (IsDrivenHere() || !std::isfinite(position.LengthSquared() + angles.LengthSquared()))
        return;
    mHorizontalInput = place.HI;
    mVerticalInput = place.VI;
    receiveTime = Clock::SinceStart();
    Quaternion rotation = Quaternion::FromAngles(angles);
    // The blend runs from the pose told before to the new one. The first has none before it, so
    // both ends are the same.
    beforeReceivePos = issync ? receivePos : position;
    beforeReceiveRot = issync ? receiveRot : rotation;
    receivePos = position;
    receiveRot = rotation;

    auto numbers = engine::Split(place.WH, ":");
    // A wheel needs all its four numbers: of seven, only the first wheel's are read.
    for (std::size_t i = 0; i < mAllWheel.size() && numbers.size() >= i * 4 + 4; ++i) {
        auto number = [&](std::size_t part) { return engine::ToFloat(numbers[i * 4 + part]); };
        Quaternion turned{number(0), number(1), number(2), number(3)};
        // The squares of a rotation's numbers add up to 1. Outside 0.9 to 1.1, this wheel and
        // those after it keep what they were told before.
        if (std::abs(Quaternion::Dot(turned, turned) - 1) > 0.1f)
            break; // damaged
        auto& wheel = mAllWheel[i];
        wheel.beforeReceiveRot = issync ? wheel.receiveRot : turned;
        wheel.receiveRot = turned;
    }
    // Set last, because the lines above read it to tell a first pose from a later one.
    issync = true;
}

void VehicleBase::PutAt(Vector3 position, Vector3 angles) {
    // Otherwise the next frame would pull the vehicle back towards the last told place.
    issync = false;
    ThisNode().SetPosition(position);
    ThisNode().SetAngles(angles);
}

void VehicleBase::PerFrame() {
    if (mVehicleState == DrivenElsewhere)
        VehicleInterpolate();
}

// Smooths twice: the target glides between the last two told poses, and the vehicle covers a share
// of what is left to the target. A frame as long as two fixed steps covers 1 - 0.8 * 0.8 = 0.36 of
// it.
void VehicleBase::VehicleInterpolate() {
    if (!issync)
        return;
    // A fifth of the way in each fixed step, however many frames there are.
    float near = 1 - std::pow(0.8f, Clock::FrameTime() / Clock::FixedStep);
    float interval = PlayerSync::Instance() ? PlayerSync::Instance()->syncpushInterval : 0.1f;
    // With an interval of 0.1 s, the target is half way after 0.05 s. When the next pose is late
    // it waits at the last one, rather than run on beyond it.
    float part = std::clamp(float(Clock::SinceStart() - receiveTime) / interval, 0.f, 1.f);
    Node& node = ThisNode();
    Vector3 target = beforeReceivePos + (receivePos - beforeReceivePos) * part;
    node.SetPosition(node.Position() + (target - node.Position()) * near);
    node.SetRotation(Quaternion::Slerp(
        node.Rotation(), Quaternion::Slerp(beforeReceiveRot, receiveRot, part), near));
    for (const auto& wheel : mAllWheel)
        wheel.wheelTran->SetLocalRotation(Quaternion::Slerp(
            wheel.wheelTran->LocalRotation(),
            Quaternion::Slerp(wheel.beforeReceiveRot, wheel.receiveRot, part), near));
}

// -- Water ----------------------------------------------------------------------------------------------------------

std::optional<float> VehicleBase::WaterHeight() const { return WaterHeight(ThisNode().Position()); }
std::optional<float> VehicleBase::WaterHeight(Vector3 place) {
    constexpr float above = 50;
    // The ray starts 50 above the place and so finds a surface up to 50 above or below it, also
    // when the place itself is under water.
    auto surface = Physics::CastRay(place + Vector3::Up * above, Vector3::Down, 2 * above,
                                    engine::Layers::Mask({"Water"}));
    return surface ? std::optional(surface->point.y) : std::nullopt;
}

bool VehicleBase::VehicleIsInWater() const {
    auto surface = WaterHeight();
    // With a surface at 5 and a depth of 1, this holds from height 4 downwards. Where there is no
    // water it is false.
    return surface && ThisNode().Position().y <= *surface - mLandInWaterY;
}

} // namespace Vehicle
