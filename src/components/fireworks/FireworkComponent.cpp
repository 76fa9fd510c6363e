/*
 * Puts a firework into an avatar's hand, throws from it and puts it away, for the user and for
 * others alike. InitObject comes first, as it sets the firework, its ids and the avatar that the
 * other methods use. The user's own component then listens for the buttons and reports each step
 * through FireworkController; on other avatars, FireworkSync carries out what a message says.
 * hasBall_ records that a ball is wanted, even while its model is still loading.
 */
#include "components/fireworks/FireworkComponent.h"

#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoader.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "components/fireworks/FireworkController.h"
#include "components/framework/UseInteractionState.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "proto/clients.pb.h"
#include "ugc/SceneDetailsController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/GameTool.h"

#include <algorithm>

DESCRIBE(FireworkComponent, TypedComponent)

using M = MessageTypes;

Ref<PlayerSet> FireworkComponent::Hands() const {
    // There is no avatar before the first InitObject, which calls OnFunQuit and so gets here
    // before it sets one.
    return compontMt ? compontMt->Get<PlayerSet>() : nullptr;
}

// -- Taking one ------------------------------------------------------------------------------------------------------

void FireworkComponent::InitObject(const Firework& firework, const std::string& itemId,
                                   const std::string& bagId) {
    OnFunQuit(); // puts away the last one
    data = firework;
    _ItemId = itemId;
    _bagId = bagId;
    compontMt = Get<RoleBase>();
    if (std::exchange(isUseOnSelf, compontMt == OwnPlayer()) != isUseOnSelf)
        Listen(isUseOnSelf);
    // On somebody else's avatar nothing happens yet; the ball appears with the first FireworkSync.
    if (isUseOnSelf)
        Play();
}

void FireworkComponent::Listen(bool on) {
    // One list serves both directions, so an event added here is also given up when the component
    // goes.
    Hearing change(this, on);
    using F = FireworkComponent;
    change(M::FireworkThrowClick, &F::FireworkOnClickShow);
    change(M::FireworkOnQuit, &F::FireworkOnClickQuit);
    change(M::SceneQuit, &F::SceneQuit);
    change("TakeRideReconnect", &F::FireworkOnClickQuit); // the link is lost
}

void FireworkComponent::Play() {
    FireworkBallSet();
    Watcher::Dispatch(M::ComponentInteractionState, true, UseInteractionState::FireWork);
    Watcher::Dispatch(M::FireworkOnSet, true);
    FireworkController::FireworkSync(true, _ItemId);
}

void FireworkComponent::FireworkBallSet() {
    // Set before the load begins, so a second call during the load doesn't fetch another ball.
    if (std::exchange(hasBall_, true))
        return;
    auto show = [=, this, ball = data](const std::string& name, const Ref<AssetBundle>& bundle) {
        auto hands = Hands();
        // hasBall_ alone isn't enough: if the ball was put away and another taken during the load,
        // it is true again, and only the comparison with the remembered firework shows that this
        // model is out of date.
        if (!bundle || !hands || !hasBall_ || ball != data)
            return; // it was put away or replaced while it loaded
        Destroy(std::exchange(hands->fireworkBall, nullptr));
        // Any value other than "Hand_L" means the right hand.
        auto hand = data->bonedata == "Hand_L" ? hands->HandLeftRoot() : hands->HandRightRoot();
        auto model = ResourceManager::GetInstance()->LoadPrefabByBundle(name, hand);
        if (!model)
            return;
        model->SetLocalPosition(data->localPosition);
        model->SetLocalAngles(data->localRotate);
        model->SetLocalScale(data->localScale);
        hands->fireworkBall = model;
    };
    auto scene = SceneDetailsController::GetInstance();
    // The pack is used only if the scene comes from it and the file is found there; otherwise the
    // ball is loaded from the CDN.
    bool isPacked = scene && scene->assetSourceFrom == AssetSourceFrom::GooglePack &&
                    !ABLoaderManager::GetInstance()
                         ->GetLocalPath(scene->googlePackName, "prefab/" + data->desc)
                         .empty();
    ABLoader::Start(data->desc, ABLoader::Loaded(this, show),
                    isPacked ? AssetSourceFrom::GooglePack : AssetSourceFrom::CDN,
                    isPacked ? scene->googlePackName : "");
}

// -- With it in the hand ---------------------------------------------------------------------------------------------

void FireworkComponent::FireworkOnClickShow() {
    auto controls = PlayerController::GetInstance();
    auto user = controls->roles();
    if (!IsOnUse() || _bagId.empty() || data->spefts.empty())
        return;
    if (user->isInWater)
        return Toast("水中禁止交互");
    if (user->IsJump() || !controls->IsContorl) // such as on a ladder
        return Toast("当前状态无法进行交互");
    Watcher::Dispatch(M::FireworkShowCountDown, data->cdtime);
    user->StopMove(); // people stand still to throw
    user->SwitchState(animatorStateId::idle);
    // Drawn once and sent along, so that the others show the same effect as the user sees.
    const std::string effect = data->spefts[GameTool::Random(0, int(data->spefts.size()))];
    FireworkController::FireworkSync(true, _ItemId, effect, true);
    SetRolePos(effect);
}

// -- Putting it away -------------------------------------------------------------------------------------------------

void FireworkComponent::FireworkOnClickQuit() {
    if (!IsOnUse())
        return;
    // Sent first, while the firework is still in use; the same check above keeps a second quit
    // from being sent.
    FireworkController::FireworkSync(false, _ItemId);
    OnFunQuit();
}

// Ends with the room, though the avatar may come along to the next one.
void FireworkComponent::SceneQuit() {
    // Needs the avatar and the firework, so it comes before anything is destroyed.
    FireworkOnClickQuit();
    Destroy(spark_);
    Destroy(this);
}

void FireworkComponent::OnFunQuit() {
    // Asked before the ball is taken away, as the answer decides whether anybody hears of it.
    const bool wasOnUse = IsOnUse();
    hasBall_ = false;
    if (auto hands = Hands())
        Destroy(std::exchange(hands->fireworkBall, nullptr));
    // InitObject calls this even when nothing is held, and then no events must go out.
    if (!wasOnUse)
        return;
    Watcher::Dispatch(M::FireworkOnClickQuit);
    Watcher::Dispatch(M::ComponentInteractionState, false, UseInteractionState::None);
}

// Puts it away, too, when the avatar goes.
void FireworkComponent::Destroyed() {
    // Other avatars never listened and have nothing to report; their owners send that themselves.
    if (!isUseOnSelf)
        return;
    Listen(false);
    FireworkOnClickQuit();
}

// -- The others ------------------------------------------------------------------------------------------------------

void FireworkComponent::FireworkSync(const Protos::FireworkSync& message, bool isOver) {
    if (!message.IsFunOn)
        return OnFunQuit();
    FireworkBallSet(); // the ball stays in the hand; who comes late is only told of the last throw
    const auto& own = data->spefts; // others may only choose among these, not name any bundle
    // A throw that is already over isn't repeated, and an effect not on the firework's list is
    // ignored; the ball is shown in both cases.
    if (message.IsTurnToShowFire && !isOver && std::ranges::find(own, message.Speft) != own.end())
        SetRolePos(message.Speft);
}
