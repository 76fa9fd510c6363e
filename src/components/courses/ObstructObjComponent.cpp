/*
 * Gives an object a rigid body that people can push. OnInit sets the body up, and its freezes
 * decide which way it can give. LoopTriggerGObj then pushes at the point of touch, while
 * TriggerGObj just reports to the player. OnClear takes away a body that OnInit added.
 */
#include "components/courses/ObstructObjComponent.h"

#include "engine/physics/RigidBody.h"
#include "player/Player.h"
#include "player/PlayerController.h"

DESCRIBE(ObstructObjComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(ObstructObjComponentData, ComponentData, FIELDS(powertype, mass, friction, center))
}

using engine::RigidBody;
using ObjComponentConfig::ObstructObjComponentData;

bool ObstructObjComponent::IsDoor() const {
    return mdata<ObstructObjComponentData>()->powertype == Text("0");
}

void ObstructObjComponent::OnInit() {
    auto settings = mdata<ObstructObjComponentData>();
    TakeColliders();
    rigidbodycomponent = Get<RigidBody>();
    // Remembered for OnClear, which must leave the object's own body alone.
    getrig = bool(rigidbodycomponent);
    RigidBody& body =
        *(getrig ? rigidbodycomponent : rigidbodycomponent = ThisNode().Add<RigidBody>());
    body.SetKinematic(false);
    body.SetCentreOfMass(Vector3::Parse(settings->center).value_or(Vector3()));
    // The door turns about the upright axis on the spot; the block slides over the ground and
    // neither turns nor rises.
    body.freezes = IsDoor()
                       ? RigidBody::FreezePosition | RigidBody::FreezeTurnX | RigidBody::FreezeTurnZ
                       : RigidBody::FreezeY | RigidBody::FreezeTurns;
    // Room owners write these numbers freely.
    body.mass = std::clamp(engine::ToFloat(settings->mass, 1), 0.01f, 1000.f);
    body.drag = body.angularDrag = std::clamp(engine::ToFloat(settings->friction), 0.f, 100.f);
}

void ObstructObjComponent::OnClear() {
    if (!getrig)
        Destroy(rigidbodycomponent);
}

void ObstructObjComponent::TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {
    if (auto player = OwnPlayer())
        player->TriggerGameComponent(MoxEventType::GameComponentTrigger::TriggerObstruct, mdata());
}

void ObstructObjComponent::LoopTriggerGObj(const Ref<Node>& user, const Ref<Collider>&,
                                           Vector3 point) {
    constexpr float Push = 10;
    Vector3 way = user->Forward();
    way.y = 0;
    // Leaning 1 along x from the node's position and facing along z gives a torque of -10, facing
    // the other way 10. A block is pushed at the height of its centre of mass.
    if (IsDoor()) // it opens away from the side that one leans on
        rigidbodycomponent->AddTorque(
            {0, Push * Vector3::Cross(point - ThisNode().Position(), way).y, 0});
    else
        rigidbodycomponent->AddForceAt(
            way * Push,
            {point.x, ThisNode().PointToWorld(rigidbodycomponent->CentreOfMass()).y, point.z});
}
