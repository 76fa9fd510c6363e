// BagToolCtr: the tool from the bag that the user's avatar holds, such as a lantern, or is under the spell of. Meanwhile it
// may walk in its own way.
#pragma once

#include "core/Singleton.h"

class BagToolPrefab;
namespace engine {
struct Clip;
}

class BagToolCtr final : public Singleton<BagToolCtr> {
    DESCRIBED(BagToolCtr)

    // In place of another one, and of whatever else is in the hands. `type` is "1" for a lamp that is on.
    void UseBagTool(const std::string& itemId, const std::string& type);
    void UnUseBagTool();
    void FreeHand();                     // for something else; spells go on
    void EndForRace();                   // if it makes faster
    void CleatList() { UnUseBagTool(); } // the hands are needed, or the room is left
    void ChangeToolType(const std::string& type);
    std::string GetBagId() const; // its row in the table of things; "" for none

    // -- For walking -----------------------------------------------------------------------------------------------
    bool NeedChangeAni() const; // it has clips of its own
    const Shared<engine::Clip>& WalkClip() const { return walkClip; }
    const Shared<engine::Clip>& RunClip() const { return runClip; }
    const Shared<engine::Clip>& IdleClip() const { return idleClip; }
    Shared<engine::Clip> walkClip, runClip, idleClip;

private:
    void Drop();
    static void Tell(const std::string& itemId, const std::string& type);

    Ref<BagToolPrefab> held_;
};
