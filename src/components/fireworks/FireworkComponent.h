// FireworkComponent: the firework that an avatar has in its hand: a ball, and what goes up wherever it is thrown. That of
// the user answers the buttons of the room; those of the others do what they tell. FireworkModel hands them out.
#pragma once

#include "components/fireworks/FireworkSaveData.h"
#include "components/framework/ComponentUniBase.h"

class PlayerSet;
class RoleBase;
namespace engine {
struct Clip;
}
namespace Protos {
struct FireworkSync;
}

class FireworkComponent final : public ComponentUniBase<ObjComponentConfig::FireworkSaveData> {
    DESCRIBED(FireworkComponent)
    using Firework = Shared<ObjComponentConfig::FireworkSaveData>;

    // Also in place of another one. Only the user's are from a bag.
    void InitObject(const Firework& firework, const std::string& itemId, const std::string& bagId);
    void Play() override; // the user takes it into the hand
    void FireworkSync(const Protos::FireworkSync& message, bool isOver);
    void FireworkOnClickQuit(); // the user puts it away

    bool IsOnUse() const { return isUseOnSelf && hasBall_; } // the user has it in the hand
    const std::string& ItemId() const { return _ItemId; }
    const std::string& BagId() const { return _bagId; }

protected:
    void Destroyed() override;

private:
    void Listen(bool on);
    Ref<PlayerSet> Hands() const;
    void FireworkBallSet();
    void OnFunQuit();
    void FireworkOnClickShow();
    void SceneQuit();

    // -- The show (FireworkShow.cpp): a throw, a spark in the air, and what goes up where it lands --------------------
    void SetRolePos(const std::string& effect);
    void Throw(const Shared<engine::Clip>& clip, const std::string& effect);
    void OnActFinished(const std::string& effect);
    void ShowFirework(const Ref<Node>& spark, const std::string& effect);

    std::string _bagId, _ItemId;
    bool isUseOnSelf = false; // the user's
    bool hasBall_ = false;    // in the hand, or on its way there
    double thrownAt_ = -1;
    Ref<RoleBase> compontMt; // who holds it
    Ref<Node> spark_;        // on its way through the air
};
