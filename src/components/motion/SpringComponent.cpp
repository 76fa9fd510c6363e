/*
 * Pushes the player that PlayerGameComponentManager holds. A spring gives one force per touch and
 * a platform one on entry, but the wind sets a continuous force that must be taken back. So each
 * touch refills a frame counter, which PerFrame runs down until Calm clears the force.
 */
#include "components/motion/SpringComponent.h"

#include "player/Player.h"
#include "player/PlayerGameComponentManager.h"

DESCRIBE(SpringComponent, GameObjComponent)
DESCRIBE(WindComponent, GameObjComponent)
DESCRIBE(SpringLitComponent, InterActiveComponent, FIELDS(JumpForce))

namespace ObjComponentConfig {
DESCRIBE(SpringComponentData, ComponentData,
         FIELDS(springpower, getspringdir, springdir, springtype))
DESCRIBE(WindComponentData, ComponentData, FIELDS(windpower, getdir, winddir))
} // namespace ObjComponentConfig

static Ref<Player> User() {
    auto manager = PlayerGameComponentManager::Instance();
    return manager ? manager->mplayer : nullptr;
}
// Room owners write these numbers freely.
static float Power(const Text& text) { return std::clamp(engine::ToFloat(text), -50.f, 50.f); }
static Vector3 Direction(const Text& text) {
    Vector3 way = Vector3::Parse(text).value_or(Vector3());
    // Only longer vectors are cut: "0,20,0" becomes 0,10,0, while "0,2,0" stays and pushes twice
    // as hard as "0,1,0".
    return way.Length() > 10 ? way.Normalised() * 10 : way;
}

void SpringComponent::TriggerGObj(const Ref<Node>& user, const Ref<Collider>&) {
    constexpr float Strength = 1.25f;
    auto player = User();
    auto settings = mdata<ObjComponentConfig::SpringComponentData>();
    if (!player || !settings)
        return;
    // A power of 80 is held to 50 and gives 62.5; a negative one turns the throw round.
    float power = Power(settings->springpower) * Strength;
    if (settings->getspringdir == 1) {
        player->JumpByForce(Direction(settings->springdir) * power);
    } else {
        player->ClearAllForce();
        player->AddForce((user->Position() - ThisNode().Position()).Normalised() * power);
    }
}

void WindComponent::InSideLoopTrigger(const Ref<Node>&, const Ref<Collider>&) {
    auto player = User();
    auto settings = mdata<ObjComponentConfig::WindComponentData>();
    if (!player || !settings)
        return;
    // Lasts one frame without a touch: PerFrame makes it 1, and the next PerFrame, unless it was
    // refilled, calms the wind.
    blows_ = 2;
    player->SetContinueForce(
        (settings->getdir == 1 ? Direction(settings->winddir) : ThisNode().Forward()) *
        Power(settings->windpower));
}

// Ends the wind a moment after the last touch, as nothing tells when the user is out of it.
void WindComponent::PerFrame() {
    if (blows_ == 1)
        Calm();
    blows_ = std::max(blows_ - 1, 0);
}
void WindComponent::Calm() {
    // An idle wind leaves the force alone, as it may come from another component.
    if (auto player = User(); player && std::exchange(blows_, 0) > 0)
        player->SetContinueForce({});
}

void SpringLitComponent::OnPlayerEnterPlatform(const Ref<Player>& player) {
    InterActiveComponent::OnPlayerEnterPlatform(player);
    player->AddForce({0, JumpForce, 0});
}
