/*
 * Hangs meals on the avatars' bones, one for each user, and shares the user's own with the room.
 * Ids arrive from the shared key, from a newly made avatar or from the local user, and Add sends
 * them the right way. GetPrefab finds the recipe and Hang builds the holder on the bone. The map
 * from user to holder is what the methods share, so an old meal is dropped before a new one is
 * entered.
 */
#include "games/cooking/CookinMgr.h"

#include "assets/download/Fetch.h"
#include "avatar/body/CustomRoleController.h"
#include "config/tables/rows/ThingRows.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Clip.h"
#include "games/cooking/Recipe.h"
#include "player/Belongings.h"
#include "player/StillFree.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "server/commands/Sharing.h"

namespace Cooking {

DESCRIBE(CookingPrefab, Behaviour)
DESCRIBE(CookinMgr, Singleton<CookinMgr>)

constexpr const char *Key = "CookingPrefabShowSync", *NoFood = "-1";

// -- The others ------------------------------------------------------------------------------------------------------

void CookinMgr::Share() {
    SharedKeys::Hear<Protos::CookingPrefabShowSync>(
        Key, [](const Protos::CookingPrefabShowSync& meal, const SharedBy& by) {
            // The user's own entry is passed over: Add would lead to AddMine, which shares it once
            // more.
            if (by.userId != OwnId())
                GetInstance()->Add(by.userId, meal.Foodid);
        });
    Watcher::On(MessageTypes::AiCreatSure, {&CookinMgr::OnAvatar});
}

// An avatar comes after what its owner shares.
void CookinMgr::OnAvatar(const Ref<Ai>& ai) {
    auto meal = Protos::CookingPrefabShowSync::Parse(
        AiController::GetInstance()->StateOf(ai->AiUserId, Key));
    // "-1" gets through as well, and ends in Remove.
    if (meal && !meal->Foodid.empty())
        GetInstance()->Add(ai->AiUserId, meal->Foodid);
}

void CookinMgr::AddOther(const std::string& uid, const std::string& id) {
    // The old meal goes first, even if the avatar is absent or the new recipe unknown, so no
    // outdated one stays in the hand.
    Remove(uid);
    auto ai = AiController::GetInstance()->GetAi(uid);
    if (auto food = ai ? GetPrefab(id, &ai->ThisNode()) : Ref<CookingPrefab>())
        cookingPrefabsDic[uid] = food;
}

// -- The user --------------------------------------------------------------------------------------------------------

static void Tell(const std::string& id) {
    Protos::CookingPrefabShowSync meal;
    meal.Foodid = id;
    Sharing::SetMine(Key, meal);
}

void CookinMgr::AddMine(const std::string& id) {
    // Remove shares "-1", and Tell then shares the new id. Without an avatar only the "-1" goes
    // out, so the others see no meal.
    Remove(OwnId());
    auto player = OwnPlayer();
    if (!player)
        return;
    Tell(id);
    if (auto food = GetPrefab(id, &player->ThisNode()))
        cookingPrefabsDic[OwnId()] = food;
}

void CookinMgr::CreateAniFun(const Shared<CFG_Vantor_cookbook>& row) {
    auto player = OwnPlayer();
    if (!player)
        return;
    // Drop and not Remove, which would share "-1" with the room.
    Drop(OwnId());
    if (auto food = Hang(*row, &player->ThisNode()))
        cookingPrefabsDic[OwnId()] = food;
    PlayClip(Recipe(*row).Name("aniName"));
}

void CookinMgr::PlayClip(const std::string& name) {
    // The check is made now and asked when the clip arrives, so a slow download does not move an
    // avatar whose user is no longer free.
    auto play = [still = StillFree()](const Shared<engine::Clip>& clip) {
        if (clip && still())
            PlayerController::GetInstance()->PlayerReserved(clip);
    };
    if (!name.empty())
        FetchClip(name, play);
}

// -- All of them -----------------------------------------------------------------------------------------------------

void CookinMgr::Add(const std::string& uid, const std::string& id) {
    if (id == NoFood)
        Remove(uid);
    else if (uid == OwnId())
        AddMine(id);
    else
        AddOther(uid, id);
}

void CookinMgr::Remove(const std::string& uid) {
    if (uid == OwnId())
        Tell(NoFood);
    Drop(uid);
}

void CookinMgr::Drop(const std::string& uid) {
    // The reference is tested as well as the entry, since the holder can have gone together with
    // its avatar. Destroying the node takes the model below it along.
    if (const auto* food = cookingPrefabsDic.Get(uid); food && *food)
        Destroy(&(*food)->ThisNode());
    cookingPrefabsDic.erase(uid);
}

void CookinMgr::Clear() {
    for (const auto& [uid, food] : cookingPrefabsDic)
        if (food)
            Destroy(&food->ThisNode());
}

Ref<CookingPrefab> CookinMgr::GetPrefab(const std::string& id, const Ref<Node>& tran) {
    auto row = Recipe::Find(id);
    return row ? Hang(*row, tran) : Ref<CookingPrefab>();
}

Ref<CookingPrefab> CookinMgr::Hang(const CFG_Vantor_cookbook& row, const Ref<Node>& tran) {
    // Bodies that are switched off count too, so a hidden avatar can still be given its meal.
    auto body = tran->GetBelow<VantaClient::CustomRoleController>(Inactive::Include);
    if (!body)
        return {};
    const Recipe recipe(row);
    auto bone = body->GetBonePos(recipe.Name("boneName"));
    if (!bone)
        return {};
    auto holder = Create<Node>("CookPrefab", bone);
    holder->SetLocalPosition(recipe.Vector("localPos"));
    holder->SetLocalAngles(recipe.Vector("localRo"));
    holder->SetLocalScale(recipe.Vector("localScale"));
    auto food = holder->Add<CookingPrefab>();
    const std::string name = recipe.Name("prefabName");
    auto show = [](const Ref<Node>& model) {
        if (model)
            Belongings::Keep(model);
    };
    // The holder is returned without waiting for the model, which may still be loading. Without a
    // prefab name it simply stays empty.
    if (!name.empty())
        FetchCopy(name, DownType::SceneDef, {food, show}, holder);
    return food;
}

} // namespace Cooking
