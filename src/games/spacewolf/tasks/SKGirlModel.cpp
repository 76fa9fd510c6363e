/*
 * Makes its node's collider a trigger and has SKTaskCtr start the user's tasks when a player walks
 * into it.
 */
#include "games/spacewolf/tasks/SKGirlModel.h"

#include "config/GameDefine.h"
#include "engine/physics/BoxCollider.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "player/Player.h"

DESCRIBE(SKGirlModel, Behaviour)

void SKGirlModel::FirstRun() {
    auto box = Get<engine::BoxCollider>();
    // A box that the model brings keeps its size; otherwise one of 2.3 along each side is added.
    if (!box) {
        box = ThisNode().Add<engine::BoxCollider>();
        box->SetSize(Vector3::One * 2.3f);
    }
    box->SetTrigger(true);
}

void SKGirlModel::OnTriggerEnter(const Ref<engine::Collider>& other) {
    const Node& who = other->ThisNode();
    if (who.Layer() != engine::Layers::Number(GameDefine::Layers::Player) || !who.Get<Player>())
        return;
    Log::Info("OnTriggerEnter");
    SKTaskCtr::Instance()->SetPlayerTaskStart();
}
