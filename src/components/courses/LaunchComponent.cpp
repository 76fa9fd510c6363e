/*
 * Shoots copies of a hidden bullet node at the beat of the shared course time. OnInit prepares the
 * template and starts LoopShoot, which calls Shoot for each bullet; that hands the launcher's
 * bulletdata to the copy and sends it off. From then on the bullet looks after itself: contacts
 * and PerFrame decide when Boom or Clear ends it. The launcher keeps references so that it can
 * clear what still flies when it is cleared itself.
 */
#include "components/courses/LaunchComponent.h"

#include "components/courses/CourseTime.h"
#include "components/framework/ComponentColliderMain.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/Resting.h"
#include "engine/templates/Template.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "util/UtilTool.h"

DESCRIBE(LaunchComponent, GameObjComponent)
DESCRIBE(LaunchBulletComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(LaunchBulletComponentData, ComponentData,
         FIELDS(bulletg, isboom, playertriggerboom, boomtype, boomdelay, boomrange, boompower))
DESCRIBE(LaunchComponentData, ComponentData,
         FIELDS(launchpower, launchrate, getdir, launchdir, launchpos, bulletdata))
} // namespace ObjComponentConfig

using ObjComponentConfig::LaunchBulletComponentData;
using ObjComponentConfig::LaunchComponentData;

enum BoomType { ByImpact, AfterDelay };

// -- The launcher -------------------------------------------------------------------------------------------------

void LaunchComponent::OnInit() {
    auto settings = mdata<LaunchComponentData>();
    if (!settings->bulletdata)
        settings->bulletdata = Create<LaunchBulletComponentData>();
    for (const auto& collider : UtilTool::HGetColliders(this))
        collider->ThisNode().SetLayer(engine::Layers::Number("launcher"));
    template_ = ThisNode().FindDeep("bullet");
    if (!template_)
        template_ = engine::BuildTemplate("Model/Component_Model/bullet", &ThisNode());
    template_->SetActive(false);
    // A rate of 50 is cut to 20, a pause of 0.05 seconds. At 0 or below no loop starts, so nothing
    // is divided by 0.
    constexpr float Fastest = 20;
    if (settings->launchrate > 0)
        StartRoutine(engine::Resting(LoopShoot(1 / std::min(settings->launchrate, Fastest))));
}

Routine LaunchComponent::LoopShoot(double pause) {
    for (;;) {
        // Asked anew for every shot, so that delays don't add up. With a pause of 2 at time 7.5,
        // 0.5 is left; that is less than half the pause, so it waits 2.5 and shoots at 10.
        co_await engine::Seconds(CourseTime::UntilNext(pause));
        Shoot();
    }
}

void LaunchComponent::Shoot() {
    auto settings = mdata<LaunchComponentData>();
    auto node = template_->CopyAs("bullet", nullptr);
    node->SetPosition(ThisNode().Position() + settings->launchpos);
    node->SetActive(true);
    auto bullet = node->Add<LaunchBulletComponent>();
    // Shoot needs the bulletrig that OnInit sets, so the settings go in first.
    bullet->Init(settings->bulletdata);
    bullet->Shoot(settings->launchdir + ThisNode().Angles(), settings->launchpower);
    // Bullets that ended by themselves leave empty references; without this the list would grow
    // with each shot.
    std::erase_if(mbullets, [](const auto& other) { return !other; });
    mbullets.push_back(bullet);
}

void LaunchComponent::OnClear() { ClearBullet(); }
void LaunchComponent::ClearBullet() {
    for (const auto& bullet : std::exchange(mbullets, {}))
        if (bullet)
            bullet->Clear();
}

// -- A bullet -----------------------------------------------------------------------------------------------------

void LaunchBulletComponent::OnInit() {
    SetEnabled(true); // it counts its seconds, even if its settings switch it off
    bulletrig = ThisNode().GetOrAdd<engine::RigidBody>();
    bulletrig->SetKinematic(true);
    bulletrig->mass = std::max(mdata<LaunchBulletComponentData>()->bulletg, 0.01f);
    for (const auto& collider : UtilTool::HGetColliders(this)) {
        collider->ThisNode().SetLayer(engine::Layers::Number("bullet"));
        ComponentColliderMain::SetGobj(this, collider);
    }
}

void LaunchBulletComponent::Shoot(Vector3 shootdir, float shootpower) {
    constexpr float Fastest = 200;
    ThisNode().SetAngles(shootdir);
    bulletrig->SetKinematic(false);
    // A negative power shoots backwards, within the same limit.
    bulletrig->SetVelocity(ThisNode().Forward() * std::clamp(shootpower, -Fastest, Fastest));
    lifecount = 0;
}

void LaunchBulletComponent::PerFrame() {
    constexpr float Longest = 20; // what never meets anybody would fly for ever
    auto settings = mdata<LaunchBulletComponentData>();
    lifecount += Clock::FrameTime();
    // The delay ends the bullet whether or not it hits. A boomdelay of 30 is never reached: after
    // 20 seconds the branch below clears the bullet without a hit.
    if (settings->boomtype == AfterDelay && lifecount > settings->boomdelay) {
        auto player = OwnPlayer();
        Boom(player && settings->isboom == 1 &&
             (player->ThisNode().Position() - ThisNode().Position()).Length() <
                 settings->boomrange);
    } else if (lifecount > Longest) {
        Clear();
    }
}

void LaunchBulletComponent::OnContactEnter(const engine::Contact& contact) {
    auto settings = mdata<LaunchBulletComponentData>();
    NodeOf player = OwnPlayer();
    bool isUser = player && contact.node == player;
    // With isboom 0 contacts change nothing. By impact a wall ends the bullet too, but then isUser
    // is false and the player isn't told.
    if (settings->isboom == 1 &&
        (settings->boomtype == ByImpact || (isUser && settings->playertriggerboom == 1)))
        Boom(isUser);
}

void LaunchBulletComponent::Boom(bool hits) {
    // More contacts may come in before the node is gone; the player must not be told twice.
    if (clear)
        return;
    if (auto player = OwnPlayer(); hits && player)
        player->TriggerGameComponent(MoxEventType::GameComponentTrigger::TriggerBullet, mdata());
    Clear();
}
