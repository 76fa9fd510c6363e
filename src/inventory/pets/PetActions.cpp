// What the user can do with their pet at home. The clips and the places on the bones belong together:
// content/models/scripts/petting.py makes both.
#include "inventory/pets/PetModel.h"

using Kind = EnumPetActionType;

static Shared<PetActionTypeUIData> Tab(Kind type, const char* name, const char* icon) {
    auto tab = Create<PetActionTypeUIData>();
    tab->type = type;
    tab->name = name;
    tab->icon = icon;
    return tab;
}

// What isn't set here keeps the defaults of PetActionData: empty clips, zero offsets and zero
// times.
static Shared<PetActionData> Action(Kind type, PetActionData::Id id, const char* name,
                                    const char* icon) {
    auto action = Create<PetActionData>();
    action->type = type;
    action->id = id;
    action->name = name;
    action->icon = icon;
    return action;
}

// What the actions with lifting share. It writes over the fields that it sets, so callers must
// change single values after it, not before.
static void Lifts(PetActionData& action, const std::string& start, const std::string& end) {
    action.startAniName = "PickUp_Cat";
    action.endAniName = "PutDown_Cat";
    action.masterStartAni = start;
    action.masterEndAni = end;
    action.startOffset = {0, 0, 0.5f};
    action.followOffset = {0, -0.278f, 0.113f};
    action.startTime = action.endTime = 1.333f;
    // The pet stays on the ground for the first 0.66 of 1.333 seconds and is in the hands for the
    // other 0.673. When it is put down, it leaves them after 0.6.
    action.startNodeTime = 0.66f;
    action.endNodeTime = 0.6f;
}

void PetModel::InitActionType() {
    PetActionTypes = {Tab(Kind::Touch, "爱抚", "hand"), Tab(Kind::Follow, "跟随", "run"),
                      Tab(Kind::Feed, "投喂", "bowl"), Tab(Kind::DressUp, "装扮", "shirt")};

    // There is no startNodeTime, so the pet never gets into the hands: it is placed before the
    // avatar, turned crosswise by 90 degrees.
    auto stroke = Action(Kind::Touch, PetActionData::Stroke, "抚摸猫背", "hand");
    stroke->startAniName = "GetDown_Cat";
    stroke->doingAniName = "Caress_Cat";
    stroke->endAniName = "StandUp_Cat";
    stroke->masterStartAni = "GetDown";
    stroke->masterDoingAni = "Caress";
    stroke->masterEndAni = "StandUp";
    stroke->startOffset = {0.016f, 0, 0.406f};
    stroke->startRotOffset = {0, 90, 0};
    stroke->startTime = stroke->endTime = 0.6f;

    // It has no clip for the time between; PetController::PlayAni passes over empty names, so the
    // pet keeps the clip that it has.
    auto pickUp = Action(Kind::Touch, PetActionData::PickUp, "抱起猫咪", "up");
    Lifts(*pickUp, "PickUp", "PutDown");

    auto cuddle = Action(Kind::Touch, PetActionData::Cuddle, "抱起吸猫", "like");
    Lifts(*cuddle, "Kiss_PickUp", "Kiss_PutDown");
    // From here on the values of Lifts are replaced where the cuddle differs; endNodeTime stays at
    // 0.6.
    cuddle->startAniName = "Kiss_PickUp_Cat";
    cuddle->endAniName = "Kiss_PutDown_Cat";
    cuddle->startOffset = {0, 0, 0.7f};
    cuddle->followOffset = {0, -0.24f, 0.255f};
    cuddle->startTime = cuddle->endTime = 1.233f;
    cuddle->startNodeTime = 0.616f;

    // Nothing is taken or put down, so clips and times stay empty. The id alone makes
    // FollowMasterInteractiveAction switch the following on.
    auto along = Action(Kind::Follow, PetActionData::Along, "普通跟随", "run");

    auto onHead = Action(Kind::Follow, PetActionData::OnHead, "放在头顶", "crown");
    Lifts(*onHead, "PickUp_Move", "PutDown_Move");
    onHead->doingAniName = "HeadLoop_Cat";
    // The only action here with a step in between: within 0.66 seconds the pet gets 0.3 higher,
    // before the bone carries it.
    onHead->startExtraAni = "OnHead_Cat";
    onHead->masterStartExtraAni = "OnHead";
    onHead->startExtraNodeTime = 0.66f;
    onHead->startExtraOffset = {0, 0.3f, 0};
    onHead->followPointName = "Head";
    onHead->followLocalPos = {0, 0.365f, -0.02f};

    // The id also makes FollowMasterInteractiveAction put the user's arms around the pet.
    auto carry = Action(Kind::Follow, PetActionData::Carry, "抱起移动", "bag");
    Lifts(*carry, "PickUp_Move", "PutDown_Move");
    carry->followPointName = "Hand_L";
    carry->followLocalPos = {-0.063f, 0.176f, -0.262f};
    carry->followLocalEular = {-77.4f, 19, 152.7f};

    // Ids must differ across both lists, since PetActionCell knows the running action by its id
    // alone.
    PetActionDic[Kind::Touch] = {stroke, pickUp, cuddle};
    PetActionDic[Kind::Follow] = {along, onHead, carry};
}
