// BusController: a bus that the author of a scene puts there: at a key it drives from one mark to another. Only this
// client sees who rides on it.
#pragma once

#include "components/rides/Carriers.h"

namespace CommonVehicle {

class BusController final : public Behaviour {
    DESCRIBED(BusController)

    // Seconds; at `curtime` it is where it would be by then.
    void SyncPos(long long starttime, long long endtime, long long curtime,
                 const Ref<Node>& startpoint, const Ref<Node>& endpoint);

    Ref<Node> mSelfSonTran; // its body, which turns
    List<Ref<Node>> mSteerWheel, mPowerWheel;
    float mSteerAngle = 75, mRotateLerp = 0.1f;
    long long mStartTime = 0, mEndTime = 60, mCurTime = 0;
    // Q drives from the first to the second, W on to the third.
    Ref<Node> mStartTran, nEndTran, nOtherTran;

protected:
    void FirstRun() override;
    void PerFrame() override;
    void Destroyed() override { carriers_.Clear(); }

private:
    void SyncMoveFun(float time);
    void Roll(float steered);

    Carriers carriers_;
    bool mSyncIsUse = false; // it drives
    float mSyncMoveSp = 0, mSyncEndTime = 0, mWheelRotateX = 0;
    Vector3 mTrafficMoveDir;
};

} // namespace CommonVehicle
