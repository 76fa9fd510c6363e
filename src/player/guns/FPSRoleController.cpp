/*
 * Poses the spine by copying onto each bone the local pose of a follow node beside it. FirstRun
 * finds the bones by name and pairs them with their nodes, and LateFrame applies the pairs again
 * in each frame. PFSShoot does the like for a single bone, but in world space.
 */
#include "player/guns/FPSRoleController.h"

DESCRIBE(FPSRoleTrans, Record)
DESCRIBE(FPSRoleController, Behaviour)
DESCRIBE(PFSShoot, Behaviour, FIELDS(mDong, mSpine_01))

FPSRoleTrans::FPSRoleTrans(int type, Vector3 pos, Vector3 rot, const Ref<Node>& bodyPoint)
    : mSyncType(type), mBodyPoint(bodyPoint) {
    // A node of this name that is there already wins, and pos and rot then go unused; they only
    // place a new one.
    const std::string name = bodyPoint->Name() + "_FSPFollow";
    mBodyPointFollow = bodyPoint->Parent()->Find(name);
    if (mBodyPointFollow)
        return;
    mBodyPointFollow = Create<Node>(name, bodyPoint->Parent());
    mBodyPointFollow->SetLocalPosition(pos);
    mBodyPointFollow->SetLocalAngles(rot);
}

void FPSRoleTrans::Apply() const {
    if (!mBodyPoint || !mBodyPointFollow)
        return;
    // The type is a set of bits: Both is 3, so this test and the next hold; with 1 only the
    // position is copied.
    if (mSyncType & Position)
        mBodyPoint->SetLocalPosition(mBodyPointFollow->LocalPosition());
    if (mSyncType & Rotation)
        mBodyPoint->SetLocalRotation(mBodyPointFollow->LocalRotation());
}

void FPSRoleController::FirstRun() {
    constexpr int Both = FPSRoleTrans::Both;
    SetFPSRoleTrans(Both, {-0.03684743f, 0, 0.0957185f}, {-90, 0, 86.74f}, "Spine_01");
    SetFPSRoleTrans(Both, {-0.06083687f, 0, 0}, {0, 0, 2.692f}, "Spine_02");
    SetFPSRoleTrans(Both, {-0.09042215f, -0.0001457153f, 0}, {0, 0, 15}, "Spine_03");
    SetFPSRoleTrans(Both, {-0.2208804f, -0.01090613f, 0}, {-15.51f, 4.211f, -26.034f}, "Neck_01");
}

void FPSRoleController::SetFPSRoleTrans(int type, Vector3 pos, Vector3 rot,
                                        const std::string& name) {
    // A skeleton without this bone gets no pair, and the other bones still work.
    if (auto bone = ThisNode().FindDeep(name))
        mAllFPSRoleTrans.push_back(Create<FPSRoleTrans>(type, pos, rot, bone));
}

void FPSRoleController::LateFrame() {
    for (std::size_t i = mAllFPSRoleTrans.size(); i-- > 0;)
        mAllFPSRoleTrans[i]->Apply();
}

void PFSShoot::LateFrame() {
    if (!mDong || !mSpine_01)
        return;
    mSpine_01->SetRotation(mDong->Rotation());
    mSpine_01->SetPosition(mDong->Position());
}
