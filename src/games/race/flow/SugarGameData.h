// SugarGameData: a running obstacle race as the server has told it: its courses, who runs, and who has crossed which finish.
// Not in use yet: LastRoundState.
#pragma once

#include "net/Begun.h"

class RoleBase;
namespace Protos {
struct MStage;
struct MStageFinishPush;
struct MUser;
struct SugarManInfo;
} // namespace Protos

// The names of the race's settings. Only the first counts in the client.
struct SugarSettingDefine {
    static constexpr const char* MaxPlayer = "Player";
    static constexpr const char* MaxStage = "StageMax";
    static constexpr const char* ManyPass = "ManyPass";
    static constexpr const char* DurationStageLimit = "DurationStageLimit";
    static constexpr const char* DurationFirstPass = "DurationFirstPass";
    static constexpr const char* DurationManyPass = "DurationManyPass";
    static constexpr const char* DurationStageFinish = "DurationStageFinish";
    static constexpr const char* Roomer = "Roomer";
};

// Somebody who runs.
class SugarUserData final : public Record {
    DESCRIBED(SugarUserData)
    explicit SugarUserData(const Protos::MUser& user);
    SugarUserData(const std::string& userid, unsigned sit);

    struct StageCrossState {
        bool IsCross = false;
        unsigned CrossIndex = 0; // the place, from 1 on
        unsigned CrossTime = 0;
    };
    void StageCross(unsigned round, bool result, unsigned crossIndex, unsigned crossTime);
    const StageCrossState* GetState(unsigned round) const; // none before the first stage
    bool HasCrossed(unsigned round) const;
    // Of the first stage that isn't crossed, or of the third.
    const StageCrossState& LastRoundState() const;

    std::string UserId;
    unsigned Sit = 0;
    unsigned Status = 0;  // 1: out
    unsigned Offline = 0; // the server's
    std::vector<unsigned> StageRank;
    Map<unsigned, StageCrossState> StageCrossDic; // by stage, from 1 on: at least three
};

// The stage that was run when the user came.
class SugarStageData final : public Record {
    DESCRIBED(SugarStageData)
    SugarStageData() = default;
    explicit SugarStageData(const Protos::MStage& stage);

    unsigned StageIndex = 0;
    std::string StageRoomId;
    unsigned StageStatus = 0; // 0: the race has yet to begin
    unsigned StageLeftTime = 0;
    std::vector<std::string> StageUsers;
    Map<std::string, unsigned> StageCrossUsers;
};

class SugarStageRoomData final : public Record {
    DESCRIBED(SugarStageRoomData)
    std::string RoomId; // of the scene
};

// For the page that shows while a course loads.
class SugarLoadData final : public Record {
    DESCRIBED(SugarLoadData)
    std::string roomName, checkPoint; // the room's number, the course's name
    int round = 1;
    bool isComplete = false;
    std::string mainbgpath; // the picture behind it
};

class SugarGameData final : public Record {
    DESCRIBED(SugarGameData)
    explicit SugarGameData(const Protos::SugarManInfo& info);

    Shared<SugarStageRoomData> CurStage() const; // none after the last one
    Shared<SugarUserData> GetSelf() const;
    Shared<SugarUserData> GetUser(const std::string& userId) const;
    Shared<SugarUserData> GetUser(unsigned sit) const;
    void AddUser(const Shared<SugarUserData>& user);
    void RemoveUser(const std::string& userId);
    unsigned GetSetting(const std::string& key) const; // 0 without it
    void UserStageCross(const std::string& userId, unsigned round, bool isCross,
                        unsigned crossIndex, unsigned crossTime);
    void StageCross(const Protos::MStageFinishPush& push); // the next stage is the current one

    // -- How the others look, for the result: they may have left by then ---------------------------------------------------
    void CopyAllOtherModel();
    void ClearAllOtherModel();
    // Standing still, and only to be seen by the result's camera.
    static Ref<Node> CopyGo(const RoleBase& racer);
    Ref<Node> GetUserModel(const std::string& userId) const;
    List<std::string> GetRandomUser() const; // up to three who can be shown, by their ids

    unsigned Status = 0;
    unsigned Round = 0;                    // the stage that runs, from 1 on; 0 before the first
    static constexpr int StageLasts = 300; // seconds
    Begun StageBegan = Begun::JustNow();   // for all others
    int Missed = 0;                        // seconds of it, while this client came or loaded
    Map<std::string, unsigned> Setting;
    List<Shared<SugarUserData>> Users;    // as they came
    List<Shared<SugarUserData>> CurUsers; // the ones who aren't out
    Shared<SugarStageData> Stage;
    List<Shared<SugarStageRoomData>> StageRoom; // the courses, in their order
    int CurSceneIndex = 0;                      // of the course that is run or loaded
    Map<std::string, Ref<Node>> UserModel;
};
