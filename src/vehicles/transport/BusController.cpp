/*
 * Drives a bus in a straight line between two marks. A key makes PerFrame call SyncPos, which
 * works out speed, direction and time left and puts the bus on its way; SyncMoveFun then moves it
 * on each frame until the time is up, turns the body and has Roll set the wheels.
 */
#include "vehicles/transport/BusController.h"

#include "engine/input/Keys.h"

#include <algorithm>
#include <cmath>

namespace CommonVehicle {

using engine::Key, engine::Keys;

DESCRIBE(BusController, Behaviour,
         FIELDS(mSelfSonTran, mSteerWheel, mPowerWheel, mSteerAngle, mRotateLerp, mStartTime,
                mEndTime, mCurTime, mStartTran, nEndTran, nOtherTran))

void BusController::FirstRun() { carriers_.AddPart("0", &ThisNode()); } // "0": others aren't told

void BusController::PerFrame() {
    if (Keys::WentDown(Key::Q))
        SyncPos(mStartTime, mEndTime, mCurTime, mStartTran, nEndTran);
    else if (Keys::WentDown(Key::W))
        SyncPos(mStartTime, mEndTime, mCurTime, nEndTran, nOtherTran);
    if (mSyncIsUse)
        SyncMoveFun(Clock::FrameTime());
}

void BusController::SyncPos(long long starttime, long long endtime, long long curtime,
                            const Ref<Node>& startpoint, const Ref<Node>& endpoint) {
    // Equal times would divide by zero in the speed below.
    if (!startpoint || !endpoint || endtime <= starttime)
        return;
    Vector3 way = endpoint->Position() - startpoint->Position();
    // Marks 120 apart with times 0 and 60 give a speed of 2. With a `curtime` of 15 the bus starts
    // 30 along the way and has 45 seconds left.
    mSyncMoveSp = way.Length() / float(endtime - starttime);
    mTrafficMoveDir = way.Normalised();
    mSyncEndTime = float(endtime - curtime);
    ThisNode().SetPosition(startpoint->Position() +
                           mTrafficMoveDir * (mSyncMoveSp * float(curtime - starttime)));
    // Marks at the same place give no speed: the bus is put there and doesn't drive.
    mSyncIsUse = mSyncMoveSp > 0;
}

void BusController::SyncMoveFun(float time) {
    mSyncEndTime -= time;
    mSyncIsUse = mSyncEndTime > 0;
    if (!mSyncIsUse)
        return;
    ThisNode().SetPosition(ThisNode().Position() + mTrafficMoveDir * (mSyncMoveSp * time));
    // Kept within one turn, so that the angle doesn't lose precision on a long drive.
    mWheelRotateX = std::fmod(mWheelRotateX + mSyncMoveSp * time / Clock::FixedStep, 360.f);
    if (!mSelfSonTran)
        return Roll(0);
    auto aim = Quaternion::LookAlong(mTrafficMoveDir);
    // The share of the turn grows with the distance covered, so a slow bus turns slowly. Above 1
    // it would be more than the whole turn.
    mSelfSonTran->SetRotation(Quaternion::Slerp(mSelfSonTran->Rotation(), aim,
                                                std::min(mSyncMoveSp * time * mRotateLerp, 1.f)));
    constexpr float sharp = 0.4f;
    float off = 1 - Vector3::Dot(mSelfSonTran->Forward(), mTrafficMoveDir);
    // `off` is 0 straight ahead, 1 at a right angle and 2 backwards. With an angle of 75, an `off`
    // of 0.2 steers by 15.
    float steered = off > sharp ? mSteerAngle : off * mSteerAngle;
    Roll(Vector3::Dot(mSelfSonTran->Right(), mTrafficMoveDir) > 0 ? steered : -steered);
}

void BusController::Roll(float steered) {
    for (const auto& wheel : mPowerWheel)
        if (wheel)
            wheel->SetLocalAngles({mWheelRotateX, 0, 0});
    // This comes second, so a wheel that is in both lists keeps its steering.
    for (const auto& wheel : mSteerWheel)
        if (wheel)
            wheel->SetLocalAngles({mWheelRotateX, steered, 0});
}

} // namespace CommonVehicle
