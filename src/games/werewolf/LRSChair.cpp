/*
 * Senses the user's avatar at one seat and tells the rest of the game through LRSTriggerChair. The
 * seat number comes from the node's name when the chair is created, and ishavebody compares it
 * with the seats in LRSDataCtr.
 */
#include "games/werewolf/LRSChair.h"

#include "games/werewolf/LRSDataCtr.h"
#include "player/PlayerController.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>

DESCRIBE(LRSChair, GameChair)

void LRSChair::Created() {
    GameChair::Created();
    _collider = Get<engine::Collider>();
    auto parts = engine::Split(ThisNode().Name(), "r");
    Index = parts.size() > 1 ? engine::ToInt(parts[1]) : 0;
}

bool LRSChair::ishavebody() const {
    return std::ranges::any_of(LRSDataCtr::Instance()->userDic,
                               [this](const auto& one) { return one.second->sit == Index; });
}

void LRSChair::SetLrsChairEnable(bool isenable) {
    // Switching the collider off also forgets the avatar; switching it on leaves the flag as it
    // was, so only Feel can set it.
    iscomeing = iscomeing && isenable;
    if (_collider)
        _collider->SetEnabled(isenable);
}

void LRSChair::Reset() {
    GetUp();
    iscomeing = false;
    SetLrsChairEnable(true);
}

void LRSChair::Feel(const Ref<engine::Collider>& other, bool comes) {
    auto player = OwnPlayer();
    // Other people's avatars touch the collider too and are dropped here.
    if (!player || !other || other->Get<Player>() != player)
        return;
    iscomeing = comes;
    Log::Info(other->ThisNode().Name());
    SendMessage(GameCustomEvent::LRSTriggerChair, Ref<LRSChair>(this));
}
