// PlayMateManager: the user's team: up to eight people who gather in the hub, talk, and go from room to room
// together. The game server keeps it; this is the user's copy of it.
// Not in use yet: EnterTeamJoinRequest.
#pragma once

#include "core/Singleton.h"
#include "net/socket/Opcode.h"

class PlayMatePopInvite;
namespace Protos {
struct Team2RoomResponse;
struct Team2RoomResultPush;
struct TeamBackPush;
struct TeamBackResponse;
struct TeamInfo;
struct TeamJoinPush;
struct TeamJoinResponse;
struct TeamLeavePush;
struct TeamLeaveResponse;
struct TeamSwitchScenePush;
struct TeamSwitchSceneResponse;
struct TeamTransferMasterPush;
struct TeamTransferMasterResponse;
struct TeamUserInfo;
} // namespace Protos

class PlayMateManager final : public Singleton<PlayMateManager> {
    DESCRIBED(PlayMateManager)

    static constexpr int mPlayMateNum = 8; // the largest team

    // -- The team ----------------------------------------------------------------------------------------------
    const Shared<Protos::TeamInfo>& GetTeamInfo() const {
        return mTeamInfo;
    } // none: the user is in no team
    bool GetIsMaster() const;                          // the user leads it
    std::string GetTeamId() const;                     // "0" without one
    int GetUserIndex(const std::string& userid) const; // -1: not in it
    bool IsIn(std::uint64_t teamId) const;
    Shared<PlayMatePopInvite> Invitation() const; // to the team, as it is now
    // For answers, which may come when the user is in another team, or in none any more: does nothing then.
    Callback<> WhileInThisTeam(const Callback<>& then);

    // -- What the user does --------------------------------------------------------------------------------------
    void CreateTeamJoinRequest(); // a new one, or the one that the user had
    void EnterTeamJoinRequest(
        std::uint64_t teamId, const std::string& roomId, std::uint32_t roomType,
        const std::string& sceneId, const std::string& sceneName,
        const std::string& sceneIcon);            // asks first whether to leave the present one
    void Accept(const PlayMatePopInvite& invite); // the same, from wherever the user is
    void TeamLeaveRequest(const std::string& userId,
                          const Callback<>& action = {}); // somebody else is sent away
    void TeamSwitchSceneRequest(const std::string& roomId, std::uint32_t roomType,
                                const std::string& sceneId, const std::string& sceneName,
                                const std::string& sceneIcon);
    void Team2RoomRequest(); // takes everybody to the chosen room
    void ExitPlayMate();     // forgets the team, as the server has
    void TeamTransferMasterRequest(const std::string& newMaster);

    // The user came back to the hub for something that the team's page would cover. It opens only for who has asked for
    // a team.
    void StayAside() { opensPage_ = bool(asked_.then); }

    // Into a room from anywhere; `room_id_origin` is the one that tells about it. `shut`: nobody gets in there.
    void NewsFeed_RoomJump(const std::string& room_id, const std::string& room_id_origin,
                           std::uint64_t TeamId, const std::string& Jcode,
                           const Callback<>& shut = {});
    // Goes to where somebody is now: pages that show their room stay open for long.
    void JoinPerson(const std::string& userId, const Callback<>& hasLeft = {});

    // What was written to the world, and to the team; see WorldText.
    void WorldChat(const std::string& content);
    void TeamChat(const std::string& content);

    // -- What the server says --------------------------------------------------------------------------------------
    void TeamJoinResponse(const Protos::TeamJoinResponse& response);
    void TeamJoinPush(const Protos::TeamJoinPush& push);
    void TeamLeaveResponse(const Protos::TeamLeaveResponse& response);
    void TeamLeavePush(const Protos::TeamLeavePush& push);
    void TeamBackResponse(const Protos::TeamBackResponse& response);
    void TeamBackPush(const Protos::TeamBackPush& push);
    void TeamSwitchSceneResponse(const Protos::TeamSwitchSceneResponse& response);
    void TeamSwitchScenePush(const Protos::TeamSwitchScenePush& push);
    void Team2RoomResponse(const Protos::Team2RoomResponse& response);
    void Team2RoomResultPush(const Protos::Team2RoomResultPush& push);
    void TeamTransferMasterResponse(const Protos::TeamTransferMasterResponse& response);
    void TeamTransferMasterPush(const Protos::TeamTransferMasterPush& push);

protected:
    void Created() override;

private:
    // Into another team. `room` and `old` are what the user leaves for it, and can go back to if it is full, say.
    void AskToLeaveFor(std::uint64_t teamId, const Callback<>& go);
    void LeaveRoomFor(const Protos::TeamInfo& team);
    void LeaveFor(const Protos::TeamInfo& team, const std::string& room = "");
    void TeamJoinRequest(const Protos::TeamInfo& team, const std::string& room = "",
                         const Shared<Protos::TeamInfo>& old = nullptr);
    void GoBack(const std::string& why, const std::string& room,
                const Shared<Protos::TeamInfo>& old);

    void TeamBackRequest();
    void AskForTeam(bool opensPage);
    void PM_RECONNECT_OK();
    void RemoveUser(const std::string& userId);
    void Show(const Protos::TeamInfo& team, bool opensPage = true); // the user is in it now
    void TakeScene(const Protos::TeamInfo& from);
    void TakeMaster(const std::string& master);
    void OnChoice(Network::Opcode answer, bool isGranted);
    static Protos::TeamUserInfo GetNewTeamUserInfo();

    Shared<Protos::TeamInfo> mTeamInfo;  // as the server has told it
    bool opensPage_ = true;              // whether the page opens when the server tells of a team
    Callback<> mTeamBackRequestBackMain; // what to do at the hub, in place of asking for the team

    // The request for whose answer the user waits. A new one takes its place, and a lost link ends it. `then` runs
    // after a yes; for who wants into a team also after a no, with the reason.
    struct {
        Network::Opcode answer{};
        Callback<std::string> then;
    } asked_;
    Callback<std::string> Answered(Network::Opcode answer); // unset when nobody waits for it
};
