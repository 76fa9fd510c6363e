// OwnAvatar: the fixture of tests in which the user's avatar stands on a floor, looked at by its camera.
#pragma once

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "engine/templates/Template.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "tests/ui/UiRoots.h"

// Only the avatar. With a `body` of templates/Charactor it has hands.
inline Ref<Player> MakePlayer(const char* body = nullptr) {
    auto node = Create<Node>("Player");
    node->SetLayer(engine::Layers::Number("player"));
    auto figure = body ? engine::BuildTemplate(Format("Charactor/{0}", body), node)
                       : Create<Node>("Body", node);
    figure->GetOrAdd<engine::Animator>()->SetGraph(
        *engine::FindAsset<engine::AnimatorGraph>("person"));
    auto mover = node->Add<engine::CharacterController>();
    mover->SetCentre({0, 0.8f, 0});
    mover->SetSize(0.26f, 1.6f);
    return node->Add<Player>();
}

// The user's, with a floor and the camera.
inline Ref<Player> StandOnFloor(const char* body = nullptr) {
    CameraController::GetInstance()->Init();
    auto floor = Create<Node>("Floor");
    floor->SetPosition({0, -0.5f, 0});
    floor->Add<engine::BoxCollider>()->SetSize({80, 1, 80});
    auto player = MakePlayer(body);
    PlayerController::GetInstance()->SetRole(player);
    CameraController::GetInstance()->SetCharactor(&player->ThisNode());
    Watcher::Dispatch(MessageTypes::camerastartpos);
    return player;
}

class OwnAvatar : public UiRoots {
protected:
    OwnAvatar() {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->userBase->user_id = "7";
        player = StandOnFloor();
    }

    Ref<Player> player;
};
