/*
 * Loads the pet of the user's home, hands it to a behaviour tree and runs what the user does with
 * it. The page's events arrive at the handlers registered in Created. An action sits in PetAction
 * while it goes on and moves to BeforeAction when it ends, where LateFrame still updates it.
 * CreatePet begins with ClearPet, so one pet at most is here at a time. PerFrame keeps the pet's
 * master and the trail behind the user up to date.
 */
#include "inventory/pets/PetManager.h"

#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoader.h"
#include "components/CLoadComponent.h"
#include "components/framework/UseInteractionState.h"
#include "config/tables/CfgManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/behaviour/BehaviourTree.h"
#include "engine/draw/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Assets.h"
#include "inventory/pets/BaseMasterInterAction.h"
#include "inventory/pets/PetController.h"
#include "inventory/pets/PetModel.h"
#include "inventory/pets/PetProxy.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"

DESCRIBE(PetManager, Singleton<PetManager>)

using brask::events::GameCustomEvent;

void PetManager::Created() {
    Singleton::Created();
    Hearing hears(this);
    hears(GameCustomEvent::PET_ACTION_DOING_START, &PetManager::PetActionStart);
    hears(GameCustomEvent::SWITCH_PET_ACTIONTYPE, &PetManager::SwitchPetActionType);
    hears(GameCustomEvent::SWITCH_PET_INTERACTIVE, &PetManager::SwitchPetInterActive);
    hears(MessageTypes::ComponentInteractionState, &PetManager::OnInteraction);
}

Ref<Node> PetManager::Pet() const { return mPet ? Ref<Node>(&mPet->ThisNode()) : nullptr; }

// -- It comes and goes --------------------------------------------------------------------------------------------------

void PetManager::CreatePet(const Callback<Ref<Node>>& made, const std::string& id) {
    // Comes before the id is looked up: an id without a row in the table still puts the old pet
    // away, and then made is not called.
    ClearPet();
    const auto* row = CfgManager::Instance().dic_vantor_pets.Get(id);
    if (!row)
        return;
    petId = id;
    const std::string model = (*row)->pets_prefab;
    // ClearPet calls model_.Next(), so a load begun for an earlier pet is no longer wanted when it
    // ends.
    ABLoader::WhenThere(model, model_.IfWanted([=, this] { OnLoaded(model, made); }));
}

void PetManager::OnLoaded(const std::string& model, const Callback<Ref<Node>>& made) {
    constexpr Vector3 Beside{0.7f, 0, 0.3f};
    auto pet = ResourceManager::GetInstance()->LoadPrefabByBundle(model, &ThisNode());
    auto player = OwnPlayer();
    // The avatar can be gone by the time the bundle is there; the new model goes too then, and
    // made is not called.
    if (!pet || !player)
        return Destroy(pet);
    for (const auto& collider : pet->GetAllBelow<engine::Collider>(Inactive::Include))
        Destroy(collider); // or the user would stumble over it
    // Beside is in the player's own axes: 0.7 aside and 0.3 ahead, whichever way they face. The
    // trail is emptied next, or the pet would set off after points from before it came.
    pet->SetPosition(player->ThisNode().PointToWorld(Beside));
    pet->SetAngles(player->ThisNode().Angles());
    PetModel::Instance()->ResetPath();
    auto tree = pet->Add<engine::BehaviourTree>();
    tree->restartWhenComplete = true;
    if (auto file = engine::FindAsset<engine::TreeFile>("pet"))
        tree->file = *file;
    // The controller is added before the tree starts, so the first tasks already find it on the
    // node.
    mPet = pet->Add<::PetController>();
    tree->Start();
    PetProxy::GetPetData(petId);
    SendMessage(GameCustomEvent::OPEN_PET_VIEW);
    made(pet);
}

void PetManager::ClearPet() {
    model_.Next();
    PetModel::Instance()->told.End();
    petId.clear();
    // Has to come before mPet is emptied, because the actions are released while the pet they work
    // on still exists.
    PutDown();
    if (auto pet = std::exchange(mPet, nullptr))
        Destroy(&pet->ThisNode());
    // Comes last: SwitchPetInterActive then finds no pet and does no more than free the camera.
    if (isInteracting_)
        SendMessage(GameCustomEvent::SWITCH_PET_INTERACTIVE, false);
}

// -- What the user does with it -----------------------------------------------------------------------------------------

void PetManager::FreeCamera() {
    // A tween still running on the camera's node would go on moving it after it was given back.
    if (auto camera = CameraController::GetInstance()->GetCamera())
        engine::KillTweens(&camera->ThisNode());
    camera_.GiveBack();
}

void PetManager::SwitchPetActionType(const Any& chosen) {
    auto tab = chosen.As<Shared<PetActionTypeUIData>>();
    if (!tab)
        return;
    // The camera is held on the Touch tab alone; another tab frees it and has it sent back to its
    // start.
    if (tab->type == EnumPetActionType::Touch)
        return camera_.Hold();
    FreeCamera();
    Watcher::Dispatch(MessageTypes::camerastartpos);
}

void PetManager::SwitchPetInterActive(const Any& on) {
    isInteracting_ = on.As<bool>();
    if (!isInteracting_)
        FreeCamera();
    else if (PetModel::Instance()->curSelectType == EnumPetActionType::Touch)
        camera_.Hold();
    if (!mPet)
        return;
    if (isInteracting_) {
        mPet->SetInMasterControl(true);
        // Closing the page ends the action and returns the pet to its tree. A Follow action is the
        // exception: it goes on with the page closed, and the pet stays under the user's control.
        PetProxy::GetPetData(petId); // it grows hungry with time
    } else if (!PetAction || PetAction->Data()->type != EnumPetActionType::Follow) {
        ClearCurPetAction();
        mPet->SetInMasterControl(false);
    }
}

// Closes the page when somebody takes the user along: the camera has to follow them.
void PetManager::OnInteraction(bool busy, UseInteractionState) {
    if (busy && isInteracting_)
        SendMessage(GameCustomEvent::SWITCH_PET_INTERACTIVE, false);
}

// Decides both whose start empties the user's hands and what FreeArms ends, so a new action that
// uses the arms must be added here.
static bool NeedsArms(const PetActionData& action) {
    return action.id == PetActionData::PickUp || action.id == PetActionData::Cuddle ||
           action.id == PetActionData::Carry;
}

void PetManager::PetActionStart(const Any& chosen) {
    auto data = chosen.As<Shared<PetActionData>>();
    // While the last action is still ending, a tap does nothing, or two actions would move the
    // same pet.
    if (!mPet || !data || (BeforeAction && BeforeAction->State() == EnumPetMasterState::Ending))
        return;
    if (!PetAction)
        Watcher::Dispatch(MessageTypes::FireworkOnQuit);    // or the user counts as busy
    if (CLoadComponent::GetInstance()->IsInteraction_ing()) // in a vehicle one keeps it
        return CustomUtils::BobAlter("现在不能使用");
    if (PetAction) {
        ClearCurPetAction(); // a tap ends it, and the next one begins another
    } else {
        if (!OwnPlayer() || !PlayerController::GetInstance()->IsContorl) // such as on a seat
            return CustomUtils::BobAlter("现在不能使用");
        if (NeedsArms(*data))
            PlayerSet::FreeHands();
        PetAction = BaseMasterInterAction::CreateAction(data, mPet);
        // No action came of it: curAction stays empty and the page isn't told of a change.
        if (!PetAction)
            return;
        PetModel::Instance()->curAction = data;
        PetAction->OnStart();
    }
    SendMessage(GameCustomEvent::PET_UI_CHANGE);
}

void PetManager::ClearCurPetAction() {
    if (!PetAction)
        return;
    PetModel::Instance()->curAction = nullptr;
    // One ending action is kept at most. If A is still in BeforeAction when B ends, A is destroyed
    // and B takes its place.
    Destroy(BeforeAction);
    BeforeAction = std::exchange(PetAction, nullptr);
    BeforeAction->OnEnd();
}

void PetManager::PutDown() {
    PetModel::Instance()->curAction = nullptr;
    // Goes by pointer to empty the fields themselves, and does so before Release, so whatever that
    // calls finds no action here. Unlike ClearCurPetAction it leaves nothing behind to finish.
    for (auto* action : {&PetAction, &BeforeAction})
        if (auto last = std::exchange(*action, nullptr)) {
            last->Release();
            Destroy(last);
        }
    // With the page open the user keeps control; closing it gives the pet back.
    if (mPet && !isInteracting_)
        mPet->SetInMasterControl(false);
    SendMessage(GameCustomEvent::PET_UI_CHANGE);
}

void PetManager::FreeArms() {
    if (PetAction && NeedsArms(*PetAction->Data()))
        PutDown();
}

void PetManager::RotateMaster(float x) {
    if (PetAction)
        PetAction->RotateMaster(x);
}

// -- In each frame ------------------------------------------------------------------------------------------------------

void PetManager::PerFrame() {
    auto player = OwnPlayer();
    // Stands before the check for a player, since the avatar may be missing in the same frame and
    // the action must still be released.
    if (!mPet && PetAction) // the pet ended with the avatar that carried it
        return ClearPet();
    if (!player || !mPet)
        return;
    mPet->SetMaster(&player->ThisNode()); // a new look may have made a new avatar
    // Points are taken on the ground only, so a jump leaves none in the air for the pet to walk
    // to.
    if (player->isOnGround)
        PetModel::Instance()->AddPath(player->ThisNode().Position());
    if (PetAction && PetAction->Data()->type == EnumPetActionType::Touch && player->IsMoving()) {
        ClearCurPetAction(); // touching needs the user to stand still
        SendMessage(GameCustomEvent::PET_UI_CHANGE);
    }
}

void PetManager::LateFrame() {
    // The list holds copies of both references, so an update may swap or empty the fields while
    // the loop runs.
    for (const auto& action : {PetAction, BeforeAction})
        if (action)
            action->OnUpdate();
}
