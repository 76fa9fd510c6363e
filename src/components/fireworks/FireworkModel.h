// FireworkModel: who in the room has a firework in the hand. The bag gives them to the user:
//
//   FireworkModel::GetInstance()->FireworkInit(thing->item_id, thing->bag_id, player);
#pragma once

#include "ui/mvc/BaseModel.h"

class FireworkComponent;
class RoleBase;
struct SharedBy;
namespace Protos {
struct FireworkSync;
}

class FireworkModel final : public brask::uikit::BaseModel {
    DESCRIBED(FireworkModel)

    static Ref<FireworkModel> GetInstance();
    static void Share(); // hears what the others do with theirs
    FireworkModel();

    // In place of the avatar's last one. None for what is no firework.
    Ref<FireworkComponent> FireworkInit(const std::string& itemId, const std::string& bagId,
                                        const Ref<RoleBase>& avatar);
    Ref<FireworkComponent> ReturnBinderFirework(const Ref<RoleBase>& avatar) const;
    Ref<Node> Sky(); // holds what went up, until the room is left

    // -- For the bag -----------------------------------------------------------------------------------------------
    bool IsComponentOnUse(const std::string& bagId) const;
    void UnUseFirework(const std::string& bagId);

private:
    void SceneQuit();
    static void FireworkSync(const Protos::FireworkSync& message, const SharedBy& by);

    Ref<Node> sky_;
};
