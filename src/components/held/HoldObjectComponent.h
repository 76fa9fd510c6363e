// HoldObjectComponent: a thing that people pick up. It stays where it is; whoever takes it has a copy in a hand, on
// the back or on the head, one at each place.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

class Ai;
class RoleBase;
struct SharedBy;
namespace Protos {
struct HoldComponentSync;
}

namespace ObjComponentConfig {

class HoldObjectSaveData final : public ComponentData {
    DESCRIBED(HoldObjectSaveData)

    int holdPosiiton = 0; // hands 0 and 1, feet 2 and 3, back 4, head 5; odd ones right
    Vector3 LocalPosition, LocalRotate, LocalScale;
};

} // namespace ObjComponentConfig

class HoldObjectComponent final : public ComponentUniBase<ObjComponentConfig::HoldObjectSaveData> {
    DESCRIBED(HoldObjectComponent)

    static bool InitObject(const SavedComponent& saved);
    static void Share();                                           // hears what the others hold
    static Ref<Node> BoneOf(const Node& avatar, int holdPosiiton); // none without one there

    void InitComplete() override;
    void Play() override; // the user picks it up
    void Stop() override;

protected:
    void Destroyed() override;

private:
    static void NetSync(const Protos::HoldComponentSync& message, const SharedBy& by);
    static void OnAvatar(const Ref<Ai>& ai);
    static List<std::string> HeldBy(const std::string& userId);
    void TellAgain();
    void ShowOnAll();
    void ShowOn(const std::string& userId, bool holds);
    Ref<Node> MakeCopy(const RoleBase& avatar) const;

    Ref<Node> m_Instanceparent;          // the user's copy
    Map<std::string, Ref<Node>> aiGames; // those of the others, by their ids
};
