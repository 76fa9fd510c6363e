// CookinMgr: the meals that people in the room have just cooked and show to each other.
#pragma once

#include "core/Singleton.h"

class Ai;
struct CFG_Vantor_cookbook;

namespace Cooking {

// What holds a meal, on a bone of who shows it.
class CookingPrefab final : public Behaviour {
    DESCRIBED(CookingPrefab)
};

class CookinMgr final : public Singleton<CookinMgr> {
    DESCRIBED(CookinMgr)

    static void Share();                           // hears what the others cook
    static void PlayClip(const std::string& name); // the user's avatar moves like that once

    // `id` is a recipe's, or "-1": somebody shows nothing any more. The others hear of the user's.
    void Add(const std::string& uid, const std::string& id);
    void AddMine(const std::string& id);
    void AddOther(const std::string& uid, const std::string& id);
    void Remove(const std::string& uid);
    void Clear();
    // The user cooks it and has it in their hand; nobody hears of it.
    void CreateAniFun(const Shared<CFG_Vantor_cookbook>& row);

    // None when there is no such recipe, or the avatar below `tran` has no such bone.
    Ref<CookingPrefab> GetPrefab(const std::string& id, const Ref<Node>& tran);

private:
    static void OnAvatar(const Ref<Ai>& ai);
    static Ref<CookingPrefab> Hang(const CFG_Vantor_cookbook& row, const Ref<Node>& tran);
    void Drop(const std::string& uid);

    Map<std::string, Ref<CookingPrefab>> cookingPrefabsDic; // by the ids of users
};

} // namespace Cooking
