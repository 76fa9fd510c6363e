// AniRoByTime: keys one bone of an avatar on the maker's stage. It stands on a child of the bone, since the next mark
// along an arm is what turns it; only the avatar itself and its hips carry their own.
// Not in use yet: RoChangeFun.
#pragma once

#include "animaker/stage/AniRoPos.h"

#include <map>

class AniManager;

class AniRoByTime final : public Behaviour {
    DESCRIBED(AniRoByTime)

    Ref<AniManager> aniManager;
    std::string boneName;
    bool allBody = false; // its own node is the bone, which moves as well

    void Init(); // with the avatar at rest
    const Ref<Node>& Bone() const { return bone_; }
    AniRoPos Pose() const;            // as the bone is now
    void RoFun(const AniRoPos* pose); // none: at rest
    void DicAdd(int time);            // a key of the bone as it is now
    bool HasMoved(int time) const;    // away from what the keys say

    // -- Keys of its own, from which ready-made moves become clips ------------------------------------------------
    std::map<int, Quaternion> dicRo;
    std::map<int, Vector3> pos;
    void DicClear();
    void KeyRefuse(); // a time that has one of both gets the other
    // At rest after the last key; a key at -1 holds until the next one.
    Quaternion GetQuaternionByTime(int time) const;
    Vector3 GetVectorByTime(int time) const;
    void RoChangeFun(int time); // shows them

private:
    Ref<Node> bone_;
    Quaternion initRo;
    Vector3 initPos;
};
