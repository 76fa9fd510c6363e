/*
 * Flies pooled darts and leaves pooled marks where they hit. Take lends a dart, the caller places
 * it, and Launch sets it going. PerFrame then casts a ray along each step, and OnHit decides
 * whether the dart ends there. Darts and marks go back to the same pool, a mark after its time is
 * up.
 */
#include "player/guns/ProjectileBullet.h"

#include "engine/physics/RigidBody.h"
#include "engine/templates/Template.h"
#include "player/Player.h"
#include "player/guns/MoxPoolManager.h"
#include "player/others/Ai.h"
#include "server/NetworkController.h"

DESCRIBE(ProjectileBullet, Behaviour)
DESCRIBE(BulletHole, Behaviour, FIELDS(timeToDestroy))

using engine::Physics, Mox_HL::MoxPoolManager;

// Each room has its own, which goes with it.
static MoxPoolManager& Pool() {
    static PerWorld<Ref<MoxPoolManager>> pool;
    if (!*pool)
        *pool = Create<Node>("darts")->Add<MoxPoolManager>();
    return **pool;
}

// The template is built on first use and kept hidden below the pool, under the name that its
// copies are filed by. A reused copy already has its T, hence GetOrAdd.
template <class T>
static Ref<T> TakeOne(const std::string& name) {
    auto model = Pool().ThisNode().Find("models/" + name);
    if (!model) {
        auto models = Pool().ThisNode().Find("models");
        if (!models)
            models = Create<Node>("models", &Pool().ThisNode());
        model = engine::BuildTemplate("Model/bullets/" + name, models);
        model->SetName(name);
        model->SetActive(false);
    }
    return Pool().GetGameObject(model)->template GetOrAdd<T>();
}

// -- In flight -------------------------------------------------------------------------------------------------------

Ref<ProjectileBullet> ProjectileBullet::Take() { return TakeOne<ProjectileBullet>("Projectile"); }

// Needed after each Take, since a reused dart still has its last values and rests until timeRe is
// above zero. A speed of 30 reaches 150 units at most.
void ProjectileBullet::Launch(float newSpeed, bool isOthers, float newHarm) {
    constexpr float Longest = 5;
    speed = newSpeed;
    isai = isOthers;
    harm = newHarm;
    timeRe = Longest;
}

void ProjectileBullet::PerFrame() {
    float time = Clock::FrameTime();
    if (timeRe <= 0)
        return;
    Vector3 from = ThisNode().Position(), way = ThisNode().Forward() * (speed * time);
    int layers = Physics::RayLayers & ~engine::Layers::Mask({"bullet"});
    auto hit =
        Physics::CastRay(from, way.Normalised(), way.Length(), layers, engine::Triggers::Skip);
    // Moved before OnHit, which may set the dart further on.
    ThisNode().SetPosition(hit ? hit->point : from + way);
    timeRe -= time;
    if ((hit && OnHit(*hit)) || timeRe <= 0)
        EnterPool();
}

// Returns whether the dart ends here.
bool ProjectileBullet::OnHit(const engine::PhysicsHit& hit) {
    Node& node = hit.collider->ThisNode();
    if (node.GetAbove<Player>()) { // the shooter's client tells what it does to the user
        if (!isai)
            // The user's own dart passes through their body.
            ThisNode().SetPosition(hit.point + ThisNode().Forward() * 0.6f);
        return isai;
    }
    if (auto ai = node.GetAbove<Ai>()) {
        // Somebody else's dart stops here too, but does no harm.
        if (!isai)
            HarmValue(*ai);
        return true;
    }
    BulletHole::Show(hit.point, hit.normal);
    if (auto body = hit.Body())
        body->AddForceAt(ThisNode().Forward() * 10, hit.point, engine::ForceMode::Impulse);
    return true;
}

void ProjectileBullet::HarmValue(Ai& ai) const {
    ai.BulletHarm(harm);
    NetworkController::GetInstance()->FpsBulletBloom(harm, ai.AiUserId);
}

// With timeRe at zero, PerFrame does nothing until the next Launch.
void ProjectileBullet::EnterPool() {
    timeRe = 0;
    Pool().RecoverGameObject(&ThisNode(), false);
}

// -- Its mark --------------------------------------------------------------------------------------------------------

void BulletHole::Show(Vector3 place, Vector3 normal) {
    auto hole = TakeOne<BulletHole>("bulletHole");
    hole->ThisNode().SetPosition(place);
    hole->ThisNode().SetRotation(Quaternion::LookAlong(normal));
    hole->Enter();
}

void BulletHole::Enter() { StartRoutine(IEEnd()); }
Routine BulletHole::IEEnd() {
    co_await Seconds(timeToDestroy);
    // Kept for the next hit instead of destroyed, so Show has to place it anew each time.
    Pool().RecoverGameObject(&ThisNode(), false);
}
