// Simulation: a step, and what is shown between two of them.
#include "engine/physics/Joint.h"
#include "engine/physics/Simulation.h"
#include "engine/physics/Wheel.h"
#include "engine/scene/Clock.h"

namespace engine {

// Kinematic bodies move their nodes first, so that their colliders follow within this step.
// Changed colliders are sorted next, since they mark the bodies to settle before forces act on
// them. Wheels and joints still change speeds, so CatchUp comes after them and judges by the final
// ones.
void Simulation::Step() {
    for (SimulatedBody* body : bodies_)
        if (!body->MovesByItself())
            MoveAsTold(*body);
    colliders_.Follow();
    if (hasNewBodies_ || hasNewLayers_)
        for (PlacedShape* shape : colliders_.All())
            colliders_.Changed(*shape);
    for (PlacedShape* shape : colliders_.TakeChanged())
        TakeShape(*shape);
    hasNewBodies_ = hasNewLayers_ = false;
    for (SimulatedBody* body : bodies_) {
        if (body->isChanged)
            Settle(*body);
        body->TakeMass();
        body->TakePlace();
        if (body->MovesByItself()) {
            MoveAsTold(*body);
            ApplyForces(*body);
        }
    }
    for (Wheel* wheel : wheels)
        wheel->Look();
    for (Wheel* wheel : wheels) // after all have found how hard they press
        wheel->Carry();
    for (Wheel* wheel : wheels)
        wheel->Roll();
    std::reverse(wheels.begin(), wheels.end()); // so that none always comes first
    for (Joint* joint : joints)
        joint->Drive();
    for (SimulatedBody* body : bodies_)
        if (body->MovesByItself() && body->object.isActive())
            CatchUp(*body);
    // With 0 substeps Bullet takes the whole time as one step and keeps no rest for later.
    world_.stepSimulation(Clock::FixedStep, 0);
    GivePlaces();
}

void Simulation::MoveAsTold(SimulatedBody& body) {
    // Taking the requests out makes each count for one step. isTold stays set for the rest of it,
    // so that TakeAlone can tell a requested move from a jump.
    auto position = std::exchange(body.goTo, {});
    auto rotation = std::exchange(body.turnTo, {});
    body.isTold = position || rotation;
    if (!body.MovesByItself()) {
        if (position)
            body.ThisNode().SetPosition(*position);
        if (rotation)
            body.ThisNode().SetRotation(*rotation);
        return;
    }
    if (rotation) {
        btTransform place(ToBullet(*rotation), ToBullet(body.PoseNow().position));
        // The turn is about the node, but Bullet places the centre of mass. With a centre of (0,
        // 1, 0) and a quarter turn about z, the object ends at (-1, 0, 0) from the node. Bullet
        // doesn't turn the inertia along by itself, hence the update below.
        place.setOrigin(place * body.centre);
        body.object.setWorldTransform(place);
        body.object.updateInertiaTensor();
    }
    if (position)
        Advance(body, ToBullet(*position - body.PoseNow().position));
    if (body.isTold)
        body.Wake();
}

// Collects what the body may run into.
void Simulation::LookAround(const SimulatedBody& body, float reach) {
    btVector3 low, high, room(reach, reach, reach);
    body.object.getCollisionShape()->getAabb(body.object.getWorldTransform(), low, high);
    around_.Clear();
    colliders_.EachIn(low - room, high + room, [&](PlacedShape& shape) {
        if (shape.IsSolid() && !body.Passes(shape.body))
            around_.Add(shape, low - room, high + room);
    });
}

Surroundings::Hit Simulation::FirstHit(const SimulatedBody& body, const btVector3& way,
                                       float gap) const {
    Surroundings::Hit first;
    for (int i = 0; i < body.parts.getNumChildShapes(); ++i) {
        // Needs the solids in the order of the compound's children and a convex shape for each;
        // TakeShape has meshes reshaped for that.
        const PlacedShape& solid = *body.solids[i];
        btTransform place = body.object.getWorldTransform() * body.parts.getChildTransform(i);
        auto hit = around_.Sweep(*solid.Convex(), place, way, gap, layers[solid.layer]);
        if (hit && hit.part < first.part)
            first = hit;
    }
    return first;
}

// As far as nothing is in the way, and along what is.
void Simulation::Advance(SimulatedBody& body, btVector3 way) {
    // One look is enough for all turns, since sliding only shortens the way.
    LookAround(body, way.length());
    // At most four obstacles in one step. Say the way is (1, 0, -1) and a wall with normal (0, 0,
    // 1) stands at half of it: the body goes (0.5, 0, -0.5), loses the rest of z and slides on by
    // (0.5, 0, 0).
    for (int turns = 0; turns < 4 && way.length2() > 1e-10f; ++turns) {
        auto hit = FirstHit(body, way, 0);
        body.object.getWorldTransform().getOrigin() += way * hit.part;
        way *= 1 - hit.part;
        if (!hit)
            break;
        // Comes before the next line takes out the share that goes into the obstacle, since that
        // share is the push.
        Push(body, hit, way);
        way -= hit.normal * hit.normal.dot(way);
    }
}

// Puts what would be deep in a wall after the step, or beyond it, where it touches the wall, so that
// the step sees them meet.
void Simulation::CatchUp(SimulatedBody& body) {
    btVector3 way = body.object.getLinearVelocity() * Clock::FixedStep;
    // What moves less than a tenth of its thinnest part is left to Bullet's own contacts; at a
    // thickness of 0.5 that is less than 0.05 in a step.
    if (way.length() < body.thickness / 10)
        return;
    LookAround(body, way.length());
    constexpr float touching = -0.002f; // two boxes only know each other when they overlap
    // Moves only across the wall; the way along it is left to the step, or it would be made twice.
    // With a way of (4, -2, 0), a level floor and a part of 0.5, the body goes down by 1.
    if (auto hit = FirstHit(body, way, touching))
        body.object.getWorldTransform().getOrigin() +=
            hit.normal * (hit.normal.dot(way) * hit.part);
}

// Gives what it walks into the speed that both would go on with.
void Simulation::Push(SimulatedBody& body, const Surroundings::Hit& hit, const btVector3& way) {
    SimulatedBody* other = hit.shape->body;
    if (!other || !other->MovesByItself())
        return;
    btVector3 arm = hit.point - other->object.getCenterOfMassPosition();
    // How fast the two close in on each other: the rest of the way as a speed, plus the other
    // one's own speed towards the body. At 0 or less it is already getting away.
    float speed = -hit.normal.dot(way) / Clock::FixedStep +
                  hit.normal.dot(other->object.getVelocityInLocalPoint(arm));
    if (speed <= 0)
        return;
    // Masses of 1 and 3 give 0.75. At a speed of 4 that is an impulse of 3, which sends the other
    // one, if hit in line with its centre, off at 1: the speed both would share.
    float mass = 1 / (body.object.getInvMass() + other->object.getInvMass());
    other->object.applyImpulse(hit.normal * -speed * mass, arm);
    other->Wake();
}

void Simulation::ApplyForces(SimulatedBody& body) {
    btRigidBody& object = body.object;
    const RigidBody& owner = body.owner;
    if (!object.isActive())
        return;
    constexpr float step = Clock::FixedStep;
    // If drag times step is 0.1, nine tenths of the speed remain; the limit of 0 keeps a great
    // drag from turning the motion round.
    btVector3 velocity = object.getLinearVelocity() * std::max(1 - owner.drag * step, 0.0f);
    if (owner.usesGravity)
        velocity += ToBullet(gravity) * step;
    object.setLinearVelocity(velocity * object.getLinearFactor());

    // Turns of the frozen axes come back as the others turn.
    const btMatrix3x3& axes = object.getWorldTransform().getBasis();
    // Vector times matrix turns the spin into the body's own axes, in which turns are frozen; the
    // last line turns it back.
    btVector3 spin = object.getAngularVelocity() * axes;
    for (int axis = 0; axis < 3; ++axis)
        if (owner.freezes & (RigidBody::FreezeTurnX << axis))
            spin[axis] = 0;
    spin *= std::max(1 - owner.angularDrag * step, 0.0f);
    if (spin.length() > owner.mostSpin)
        spin *= owner.mostSpin / spin.length();
    object.setAngularVelocity(axes * spin);
}

void Simulation::GivePlaces() {
    moved_.clear();
    for (SimulatedBody* body : bodies_)
        if (body->MovesByItself() && body->object.isActive())
            moved_.push_back(body);
    // What stands higher in the tree first, since it takes along what is below.
    auto depth = [](const SimulatedBody* body) {
        int depth = 0;
        for (Ref<Node> above = body->ThisNode().Parent(); above; above = above->Parent())
            ++depth;
        return depth;
    };
    std::sort(moved_.begin(), moved_.end(), [&](auto* a, auto* b) { return depth(a) < depth(b); });
    for (SimulatedBody* body : moved_) {
        body->before = body->now;
        body->now = body->PoseNow();
        body->ThisNode().SetPosition(body->now.position);
        body->ThisNode().SetRotation(body->now.rotation);
    }
    // Marks these places as the simulation's own: a node that shows another version later was
    // moved by someone else.
    for (SimulatedBody* body : moved_)
        body->placeVersion = body->ThisNode().PlaceVersion();
    colliders_.Follow();
}

// -- Between steps ---------------------------------------------------------------------------------------

void Simulation::ShowBetween(float part) {
    // All are picked before any node moves, since moving one takes along what is below it and may
    // change versions there.
    moved_.clear();
    for (SimulatedBody* body : bodies_)
        if (body->MovesByItself() && body->placeVersion == body->ThisNode().PlaceVersion())
            moved_.push_back(body); // the others were put elsewhere meanwhile and stay there
    for (SimulatedBody* body : moved_)
        if (body->owner.interpolates && body->object.isActive()) {
            const auto &from = body->before, &to = body->now;
            body->ThisNode().SetPosition(Vector3::Lerp(from.position, to.position, part));
            body->ThisNode().SetRotation(Quaternion::Slerp(from.rotation, to.rotation, part));
        }
    // Otherwise the place shown here would pass for a move from outside, both in the next call and
    // in the next step.
    for (SimulatedBody* body : moved_)
        body->placeVersion = body->ThisNode().PlaceVersion();
}

} // namespace engine
