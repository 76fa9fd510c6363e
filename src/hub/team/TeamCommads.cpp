/*
 * Turns the game server's team messages into calls on PlayMateManager. TEAM_COMMAND makes a
 * command class per message, whose Handle completes the message through WithResult and passes it
 * to the manager. A further message needs its TEAM_COMMAND line, a manager method of the same name
 * and an entry in RegisterTeamCommads.
 */
#include "hub/team/TeamCommads.h"

#include "hub/team/PlayMateManager.h"
#include "net/socket/ICommads.h"
#include "proto/result.pb.h"
#include "proto/team.pb.h"

// Servers may leave out the result of what went well, and why something didn't.
template <class M>
static M WithResult(M message) {
    // A text from the server stays. An empty one becomes the general failure text even if all went
    // well, so Msg alone doesn't tell success from failure.
    auto explain = [](auto& result) {
        if (result.Msg.empty())
            result.Msg = "操作失败";
    };
    // Chosen at compile time by the fields that the message type has: a nested Result comes before
    // a Msg of its own, and a type with neither passes unchanged.
    if constexpr (requires { message.Result; })
        explain(message.Result.Make());
    else if constexpr (requires { message.Msg; })
        explain(message);
    return message;
}

// Each hands its message to the method of that name.
#define TEAM_COMMAND(Message_)                                                                     \
    class Message_##Command final : public MessageCommad<Protos::Message_> {                       \
        DESCRIBED(Message_##Command)                                                               \
        void Handle(const Protos::Message_& message) override {                                    \
            PlayMateManager::GetInstance()->Message_(WithResult(message));                         \
        }                                                                                          \
    };                                                                                             \
    DESCRIBE(Message_##Command, ICommads)

TEAM_COMMAND(TeamJoinResponse)
TEAM_COMMAND(TeamJoinPush)
TEAM_COMMAND(TeamLeaveResponse)
TEAM_COMMAND(TeamLeavePush)
TEAM_COMMAND(TeamBackResponse)
TEAM_COMMAND(TeamBackPush)
TEAM_COMMAND(TeamSwitchSceneResponse)
TEAM_COMMAND(TeamSwitchScenePush)
TEAM_COMMAND(Team2RoomResponse)
TEAM_COMMAND(Team2RoomResultPush)
TEAM_COMMAND(TeamTransferMasterResponse)
TEAM_COMMAND(TeamTransferMasterPush)

class Team2RoomPushCommand final : public MessageCommad<Protos::Team2RoomPush> {
    // Written out instead of made by the macro, since this message is only logged and calls no
    // method of the manager.
    DESCRIBED(Team2RoomPushCommand)
    void Handle(const Protos::Team2RoomPush&) override { Log::Info("the team sets out"); }
};
DESCRIBE(Team2RoomPushCommand, ICommads)

void RegisterTeamCommads() {
    engine::RegisterTypes<TeamJoinResponseCommand, TeamJoinPushCommand, TeamLeaveResponseCommand,
                          TeamLeavePushCommand, TeamBackResponseCommand, TeamBackPushCommand,
                          TeamSwitchSceneResponseCommand, TeamSwitchScenePushCommand,
                          Team2RoomResponseCommand, Team2RoomPushCommand,
                          Team2RoomResultPushCommand, TeamTransferMasterResponseCommand,
                          TeamTransferMasterPushCommand>();
}
