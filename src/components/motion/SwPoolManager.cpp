/*
 * Gives placed elements their part in swimming: OnPlaced picks SetPool or SetAir by the element's
 * kind, and these add SwPool or SwAir to the fitting node. The two swim buttons are joined into
 * one direction for PlayerController: 1, -1 or 0.
 */
#include "components/motion/SwPoolManager.h"

#include "components/framework/SceneElement.h"
#include "components/motion/SwAir.h"
#include "components/motion/SwPool.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/BoxCollider.h"
#include "player/PlayerController.h"
#include "scene/document/ElementData.h"

DESCRIBE(SwPoolManager, CSingletion<SwPoolManager>)

SwPoolManager::SwPoolManager() {
    Watcher::On(MessageTypes::swimUp, {this, &SwPoolManager::OnSwimUpBtnChange});
    Watcher::On(MessageTypes::swimDown, {this, &SwPoolManager::OnSwimDownBtnChange});
}

// When one button is let go, another thumb may still rest on the other.
void SwPoolManager::OnSwimUpBtnChange(bool pressed) {
    up_ = pressed;
    // With both held the last press wins; letting up go while down is held gives -1, not 0.
    PlayerController::GetInstance()->SwimUpDown(pressed ? 1 : down_ ? -1 : 0);
}
void SwPoolManager::OnSwimDownBtnChange(bool pressed) {
    down_ = pressed;
    PlayerController::GetInstance()->SwimUpDown(pressed ? -1 : up_ ? 1 : 0);
}

void SwPoolManager::OnPlaced(SceneElement& element) {
    const auto& entry = element.elementData;
    if (entry && entry->Is("33"))
        Instance()->SetPool(element.ThisNode());
    if (entry && entry->Is("62"))
        Instance()->SetAir(element.ThisNode());
}

void SwPoolManager::SetPool(Node& pool) {
    auto water = pool.FindDeep("water_col");
    if (auto face = water ? water->Find("face") : nullptr) {
        face->GetOrAdd<SwPool>();
        face->SetLayer(engine::Layers::Number("Water"));
    }
    if (auto under = water ? water->Find("under") : nullptr)
        under->SetActive(false);
}

void SwPoolManager::SetAir(Node& pocket) {
    auto box = pocket.GetBelow<engine::BoxCollider>();
    if (!box)
        return;
    // A trigger lets the body in, and SwAir needs that: it measures how much of the body is
    // inside.
    box->SetTrigger(true);
    box->ThisNode().GetOrAdd<SwAir>();
}
