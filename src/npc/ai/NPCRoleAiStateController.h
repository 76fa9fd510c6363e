// NPCRoleAiStateController: somebody who walks through their day by the server's clock, so that all in the room see them
// at the same place. When the user comes before them they stop, turn round and greet; the others are told, and see it
// too. Once the user has gone they walk on from there.
#pragma once

#include "engine/physics/ContactHandler.h"
#include "npc/ai/NPCRoute.h"
#include "room/SyncPositionBase.h"

class FigureClip;

class NPCRoleAiStateController final : public SyncPositionBase, public engine::ContactHandler {
    DESCRIBED(NPCRoleAiStateController)
    using Settings = ObjComponentConfig::NPCRoleAiStateComponentData;

    static void UpdateNPCRoleAiList(std::uint64_t nowTime); // the server's time, for all there are

    // `npc` is who walks; people are met around `follow`, which goes with them.
    void InitCont(const Shared<Settings>& settings, const Ref<Node>& npc, const Ref<Node>& follow);
    void SetCalibration(bool asks) { mIsCalibration = asks; } // the others, with the next heartbeat
    const std::string& LookAtPlayerId() const { return mLookAtPlayerId; } // "0": nobody
    const Ref<Node>& Person() const { return mRoleAi; }
    Vector3 Place() const { return mRoleAi->Position(); }

    // -- What others tell ---------------------------------------------------------------------------------------------
    void SetSyncPosition(const Protos::SyncVehicle& record);
    void NPCRoleAiState_TriggerPlayer(const std::string& userId, const std::string& animation);
    void NPCRoleAiState_CalibrationRequest(const std::string& startTime);
    void NPCRoleAiState_CalibrationPush(const std::string& startTime, const std::string& record);
    void LetGoOfWhoLeft();

    Protos::SyncVehicle GetSyncVehicle() override;
    void OnTriggerStay(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

protected:
    void PerFrame() override;
    void Destroyed() override;

private:
    bool IsHeld() const { return mLookAtPlayerId != "0"; }
    bool IsMine() const;
    bool IsShared() const { return !mData->mIsPrivate && !keyvalue.empty(); }
    bool Sees(const Node& person) const;
    std::string AnyGreeting() const;
    void Greet();
    void Release();
    bool GivesWayTo(const std::string& userId);
    void Hold(const std::string& userId, const std::string& greeting);
    void GoOn(double second);
    void Walk();
    void FaceHolder();
    double Time() const;
    float StartTime() const;
    void BeginDay();
    void UpdateServerTime();
    std::string TextOf(const std::string& userId, const std::string& animation) const;
    void SyncRequest(const std::string& key, const std::string& value) const;

    Shared<Settings> mData;
    NPCRoute mRoute;
    Ref<Node> mRoleAi, mFollow;
    Ref<FigureClip> mClip;
    std::string mLookAtPlayerId = "0";
    std::string mGreeting; // as long as somebody holds them
    std::string mLastAni;  // the clip before the greeting
    float mStartTime = 0;  // when a round began: the second of the day
    double mHeldAt = 0;    // which second of the round it is as long as somebody holds them
    double mLastTime = 0;
    bool mIsCalibration = false;
};
