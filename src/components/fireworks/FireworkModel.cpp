/*
 * Hangs a FireworkComponent on an avatar and finds it there again, so no list of holders is kept.
 * The bag's questions are answered from the component on the user's own avatar. A message from
 * somebody else is matched to an avatar by user id, gives that avatar the firework it names if
 * need be, and is then passed on to the component.
 */
#include "components/fireworks/FireworkModel.h"

#include "components/fireworks/FireworkComponent.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"

DESCRIBE(FireworkModel, brask::uikit::BaseModel)

using ObjComponentConfig::FireworkSaveData;

Ref<FireworkModel> FireworkModel::GetInstance() {
    return brask::uikit::Emvc::Inst()
        ->ModelMgr()
        ->GetModel(EnumGameModel::FireworkModel)
        .As<FireworkModel>();
}

FireworkModel::FireworkModel() {
    Watcher::On(MessageTypes::SceneQuit, {this, &FireworkModel::SceneQuit});
}
void FireworkModel::SceneQuit() { Destroy(std::exchange(sky_, nullptr)); }
Ref<Node> FireworkModel::Sky() {
    // Made on first use, and again after SceneQuit, which leaves sky_ null.
    if (!sky_)
        sky_ = Create<Node>("Fireworks");
    return sky_;
}

Ref<FireworkComponent> FireworkModel::FireworkInit(const std::string& itemId,
                                                   const std::string& bagId,
                                                   const Ref<RoleBase>& avatar) {
    const auto* row = CfgManager::Instance().dic_vantor_item.Get(itemId);
    auto firework = row ? FireworkSaveData::Read(**row) : Shared<FireworkSaveData>();
    // An unknown id and a row that Read turns down both end here, before anything is added to the
    // avatar.
    if (!firework || !avatar)
        return {};
    auto made = avatar->ThisNode().GetOrAdd<FireworkComponent>(); // it goes with the avatar
    made->InitObject(firework, itemId, bagId);
    return made;
}

Ref<FireworkComponent> FireworkModel::ReturnBinderFirework(const Ref<RoleBase>& avatar) const {
    return avatar ? avatar->Get<FireworkComponent>() : nullptr;
}

// -- For the bag -----------------------------------------------------------------------------------------------------

bool FireworkModel::IsComponentOnUse(const std::string& bagId) const {
    auto own = ReturnBinderFirework(OwnPlayer());
    // The bag id has to match too, so UnUseFirework for another thing leaves the firework in the
    // hand alone.
    return own && own->IsOnUse() && own->BagId() == bagId;
}

void FireworkModel::UnUseFirework(const std::string& bagId) {
    if (IsComponentOnUse(bagId))
        ReturnBinderFirework(OwnPlayer())->FireworkOnClickQuit();
}

// -- The others ------------------------------------------------------------------------------------------------------

void FireworkModel::Share() {
    SharedKeys::Hear<Protos::FireworkSync>("FireworkCompontSyncChange",
                                           &FireworkModel::FireworkSync);
}

void FireworkModel::FireworkSync(const Protos::FireworkSync& message, const SharedBy& by) {
    auto ai = AiController::GetInstance()->GetAi(by.userId);
    if (!ai)
        return;
    auto model = GetInstance();
    auto firework = model->ReturnBinderFirework(ai);
    // With IsFunOn false and no component there is nothing to put away, so none is made. The same
    // item id again keeps the component, so a throw doesn't set it up anew.
    if (message.IsFunOn && (!firework || firework->ItemId() != message.Itemid))
        firework = model->FireworkInit(message.Itemid, "", ai);
    if (firework)
        firework->FireworkSync(message, by.IsOver());
}
