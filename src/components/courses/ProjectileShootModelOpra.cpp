/*
 * Carries one thrown thing from Enter to its return to the pool. A physical one gets a velocity
 * and is left to the engine, another is moved along the given points. A contact, the delay, the
 * end of the way or the time limit leads to Exit. A set item_ means that it is flying, an empty
 * one that it lies about or waits in the pool.
 */
#include "components/courses/ProjectileShootModelOpra.h"

#include "assets/download/Fetch.h"
#include "components/courses/ProjectileShootComponent.h"
#include "engine/physics/RigidBody.h"

DESCRIBE(ProjectileShootModelOpra, Behaviour)

void ProjectileShootModelOpra::Created() { rigbody = ThisNode().GetOrAdd<engine::RigidBody>(); }

void ProjectileShootModelOpra::Enter(const Ref<ProjectileShootComponent>& thrower, const Item& item,
                                     Vector3 velocity, const std::vector<Vector3>& way) {
    thrower_ = thrower;
    item_ = item;
    flown_ = 0;
    // Has to be set at each throw: a reused thing may have flown the other way before, and Exit
    // leaves it falling.
    rigbody->SetKinematic(!item->isPhysical);
    rigbody->mass = std::max(item->mass, 0.01f);
    if (item->isPhysical)
        return rigbody->SetVelocity(velocity);
    tweenmove = engine::MoveAlong(&ThisNode(), way, item->arriveTime, engine::Corners::Sharp);
    tweenmove.SetEase(engine::Ease::Linear).OnComplete({this, [this] {
                                                            Exit(item_ && item_->isexplode);
                                                        }});
}

void ProjectileShootModelOpra::PerFrame() {
    constexpr float Longest = 50, Lies = 20;
    if (!thrower_)
        return Destroy(&ThisNode());
    flown_ += Clock::FrameTime();
    // flown_ began again at Exit, so here it counts the seconds of lying.
    if (!item_ && flown_ >= Lies)
        return thrower_->EnterToPool(this);
    if (!item_)
        return;
    // Recycles even what should stay: with a delayExplodeTime of 60 the flight still ends at 50.
    if (flown_ >= Longest)
        Exit(true);
    else if (item_->explodeType == 1 && flown_ >= item_->delayExplodeTime)
        Exit(item_->isexplode);
}

void ProjectileShootModelOpra::OnContactEnter(const engine::Contact& contact) {
    if (!item_ || !thrower_ ||
        contact.collider->ThisNode().GetAbove<ProjectileShootComponent>() == thrower_ ||
        (!item_->isPlayerExplode && contact.node->Layer() == engine::Layers::Number("player")))
        return;
    // With explodeType 1 a physical thing bounces on until its delay; one on a fixed way can't
    // bounce and ends here.
    if (item_->explodeType == 0 || !item_->isPhysical)
        Exit(item_->isexplode);
}

// Ends the flight, once. With `isrecycle` false the thing falls, and lies there for a while.
void ProjectileShootModelOpra::Exit(bool isrecycle) {
    // Emptied first, so that a further contact or the end of the move finds nothing left to do.
    auto item = std::exchange(item_, nullptr);
    if (!item)
        return;
    flown_ = 0;
    tweenmove.Kill();
    rigbody->SetKinematic(false);
    if (!item->fxDesc.empty())
        ShowEffect(item->fxDesc, ThisNode().Position());
    if (isrecycle && thrower_)
        thrower_->EnterToPool(this);
}

void ProjectileShootModelOpra::ShowEffect(const std::string& name, Vector3 place) {
    // Keeps copies of what it needs, as the effect may arrive when the thing is already back in
    // the pool or gone.
    auto show = [=](const Ref<Node>& effect) {
        constexpr float Seconds = 5;
        if (!effect)
            return;
        effect->SetPosition(place);
        engine::CallLater(effect, Seconds, [effect] { Destroy(effect); });
    };
    FetchCopy(name, DownType::Fx, Callback<Ref<Node>>(show));
}
