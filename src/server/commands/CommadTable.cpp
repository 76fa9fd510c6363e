/*
 * Tells which command class belongs to which message id, and makes the command from its row.
 * CommadRow::Make looks the class up by its name among the described types. When there is none, it
 * falls back to a command that reads the body by its protobuf description and passes it on to
 * scripts through Watcher. That fallback is open to two ranges of ids only, and an id outside them
 * throws. The row also says whether a message without a body is to be skipped, and Make hands this
 * on to the command.
 */
#include "server/commands/CommadTable.h"

#include "core/events/Watcher.h"
#include "net/socket/NetDispatcher.h"
#include "proto/Descriptor.h"

using Network::Opcode;

// Make() finds a class by the text of its name, and the rows below hold such texts. A name there
// must match its class letter for letter, endings such as Commad and Command included, as the
// compiler doesn't compare them. A name that isn't found leads to ForScripts(), not to a null
// command.
DESCRIBE(ICommads, Record)
DESCRIBE(IgnoredCommad, ICommads)

static constexpr CommadRow rows[] = {
    // Link.
    {Opcode::Connect, "ConnectCommad"},
    {Opcode::SYN, "IgnoredCommad"},
    {Opcode::LoginResponse, "LoginResponseCommad"},
    {Opcode::HeartbeatResponse, "HeartbeatResponeCommad"},
    {Opcode::SetUserResponse, "IgnoredCommad"},
    {Opcode::SetUserPush, "SetUserPushCommad"},
    {Opcode::MsgPush, "MsgPushCommad"},
    // Rooms and room sync.
    {Opcode::RoomJoinResponse, "RoomJoinResponseCommad"},
    {Opcode::RoomJoinPush, "RoomJoinPushCommad"},
    {Opcode::RoomLeaveResponse, "RoomLeaveResponseCommad"},
    {Opcode::RoomLeavePush, "RoomLeavePushCommad"},
    {Opcode::RoomRestoreResponse, "RoomRestoreResponseCommand"},
    {Opcode::RoomOnlinePush, "RoomOnlinePushCommad"},
    {Opcode::RoomOfflinePush, "RoomOfflinePushCommad"},
    {Opcode::RoomRestorePush, "RoomRestorePushCommad"},
    {Opcode::RoomDismissResponse, "RoomDismissResponseCommad"},
    {Opcode::RoomDismissPush, "RoomDismissPushCommad"},
    {Opcode::RoomRestoreCancelResponse, "RoomrRestoreCancelResponseCommad"},
    {Opcode::RoomVehicleRideRequest, "IgnoredCommad"},
    {Opcode::RoomVehicleRideResponse, "RoomVehicleRideResponseCommad"},
    {Opcode::RoomVehicleRidePush, "RoomVehicleRidePushCommad"},
    {Opcode::RoomMusicPlayRequest, "IgnoredCommad"},
    {Opcode::RoomMusicPlayPush, "RoomMusicPlayPushCommand"},
    {Opcode::RoomGiftsSendRequest, "IgnoredCommad"},
    {Opcode::RoomGiftsSendPush, "RoomGiftsSendPushCommad"},
    {Opcode::RoomGameRewardPush, "RoomGameRewardPushCommad"},
    {Opcode::SyncResponse, "IgnoredCommad"},
    {Opcode::SyncPush, "SyncPushCommad"},
    {Opcode::SyncPushByLockstep, "SyncPushByLockstepCommad"},
    // Teams.
    {Opcode::TeamJoinResponse, "TeamJoinResponseCommand"},
    {Opcode::TeamJoinPush, "TeamJoinPushCommand"},
    {Opcode::TeamLeaveResponse, "TeamLeaveResponseCommand"},
    {Opcode::TeamLeavePush, "TeamLeavePushCommand"},
    {Opcode::Team2RoomResponse, "Team2RoomResponseCommand"},
    {Opcode::Team2RoomPush, "Team2RoomPushCommand"},
    {Opcode::TeamBackResponse, "TeamBackResponseCommand"},
    {Opcode::TeamBackPush, "TeamBackPushCommand"},
    {Opcode::TeamDismissPush, "IgnoredCommad"},
    {Opcode::TeamSwitchSceneResponse, "TeamSwitchSceneResponseCommand"},
    {Opcode::TeamSwitchScenePush, "TeamSwitchScenePushCommand"},
    {Opcode::Team2RoomResultPush, "Team2RoomResultPushCommand"},
    {Opcode::TeamTransferMasterResponse, "TeamTransferMasterResponseCommand"},
    {Opcode::TeamTransferMasterPush, "TeamTransferMasterPushCommand"},
    // Werewolf.
    {Opcode::WolfPrepareResponse, "WolfPrepareResponseCommad"},
    {Opcode::WolfPreparePush, "WolfPreparePushCommad"},
    {Opcode::WolfGameStartPush, "WolfGameStartPushCommad"},
    {Opcode::WolfStartVotePush, "WolfStartVotePushCommad"},
    {Opcode::WolfVoteResponse, "WolfVoteResponseCommad"},
    {Opcode::WolfVotePush, "WolfVotePushCommad"},
    {Opcode::WolfVoteResultPush, "WolfVoteResultPushCommad"},
    {Opcode::WolfUserOperationPush, "WolfUserOperationPushCommad"},
    {Opcode::WolfUserOperationResponse, "WolfUserOperationResponseCommad"},
    {Opcode::WolfUserOperationResultPush, "WolfUserOperationResultPushCommad"},
    {Opcode::WolfTalkPush, "WolfTalkPushCommad"},
    {Opcode::WolfEventPush, "WolfEventPushCommad"},
    {Opcode::WolfGameFinishPush, "WolfGameFinishPushCommad"},
    // Who-is-spy.
    {Opcode::UPrepareRequest, "IgnoredCommad"},
    {Opcode::UPrepareResponse, "UPrepareResponseCommand"},
    {Opcode::UPreparePush, "UPreparePushCommand"},
    {Opcode::UGameStartPush, "UGameStartPushCommand"},
    {Opcode::UVoteStartPush, "UVoteStartPushCommand"},
    {Opcode::UVoteRequest, "IgnoredCommad"},
    {Opcode::UVoteResponse, "UVoteResponseCommand"},
    {Opcode::UVotePush, "UVotePushCommand"},
    {Opcode::UVoteResultPush, "UVoteResultPushCommand"},
    {Opcode::UTalkPush, "UTalkPushCommand"},
    {Opcode::UTalkNotify, "IgnoredCommad"},
    {Opcode::UEventPush, "UEventPushCommand"},
    {Opcode::UGameFinishPush, "UGameFinishPushCommand"},
    // Space-wolf.
    {Opcode::SPrepareResponse, "SKPrepareResponseCommad"},
    {Opcode::SPreparePush, "SKPreparePushCommad"},
    {Opcode::SGameStartPush, "SKGameStartPushCommad"},
    {Opcode::SKillResponse, "SKKillResponseCommad"},
    {Opcode::SAlarmResponse, "SKAlarmResponseCommad"},
    {Opcode::SAlarmPush, "IgnoredCommad"},
    {Opcode::SVoteStartPush, "SKVoteStartPushCommad"},
    {Opcode::SVoteResponse, "SKVoteResponseCommad"},
    {Opcode::SVotePush, "IgnoredCommad"},
    {Opcode::SVoteResultPush, "IgnoredCommad"},
    {Opcode::STalkPush, "SKTalkPushCommad"},
    {Opcode::STaskCompleteResponse, "SKTaskCompleteResponseCommad"},
    {Opcode::STaskFlushPush, "SKTaskFlushPushCommad"},
    {Opcode::SEventPush, "SKEventPushCommad"},
    {Opcode::STaskCompleteNumPush, "SKTaskCompleteNumPushCommad"},
    {Opcode::SStagePush, "SKStagePushCommad"},
    {Opcode::SStageFinishPush, "SKStageFinishPushCommad"},
    {Opcode::STaskFlushResponse, "SKTaskFlushResponseCommad"},
    {Opcode::STaskCommitResponse, "SKTaskCommitResponseCommad"},
    {Opcode::SRobotCreatePush, "SKRobotCreatePushCommad"},
    {Opcode::SGameFinishPush, "SKGameFinishPushCommad"},
    // Grab-sing.
    {Opcode::GPrepareResponse, "RobSongPrepareResponse", CommadRow::Ignored},
    {Opcode::GPreparePush, "RobSongPreparePush"},
    {Opcode::GGameStartPush, "RobSongGameStartPush"},
    {Opcode::GrabStartPush, "IgnoredCommad"},
    {Opcode::GrabResponse, "RobSongGrabResponse"},
    {Opcode::GEventPush, "RobSongGEventPush"},
    {Opcode::GGameFinishPush, "RobSongGameFinishPush"},
    // Obstacle race.
    {Opcode::MPrepareResponse, "MPrepareResponseCommand"},
    {Opcode::MPreparePush, "MPreparePushCommand"},
    {Opcode::MGameStartPush, "MGameStartPushCommand"},
    {Opcode::MStageStartPush, "MStageStartPushCommand"},
    {Opcode::MStageCrossResponse, "MStageCrossResponseCommand"},
    {Opcode::MStageCrossPush, "MStageCrossPushCommand"},
    {Opcode::MStageFinishPush, "MStageFinishPushCommand"},
    {Opcode::MRobotCreatePush, "MRobotCreatePushCommand"},
    {Opcode::MGameFinishPush, "MGameFinishPushCommand"},
    // Classroom.
    {Opcode::CPrepareResponse, "CPrepareResponseCommand", CommadRow::Ignored},
    {Opcode::CCourseStartPush, "CCourseStartPushCommand", CommadRow::Ignored},
    {Opcode::CTeacherApplyResultPush, "CTeacherApplyResultPushCommand", CommadRow::Ignored},
    {Opcode::CCourseOverPush, "CCourseOverPushCommand", CommadRow::Ignored},
    {Opcode::CTeacherScoreResultPush, "CTeacherScoreResultPushCommand", CommadRow::Ignored},
    {Opcode::CStudentScoreResultPush, "CStudentScoreResultPushCommand", CommadRow::Ignored},
    {Opcode::CRewardReceivePush, "CRewardReceivePushCommand", CommadRow::Ignored},
    {Opcode::CPreparePush, "CPreparePushCommand", CommadRow::Ignored},
    {Opcode::CStudentScorePush, "CStudentScorePushCommand", CommadRow::Ignored},
    {Opcode::CTeacherScorePush, "CTeacherScorePushCommand", CommadRow::Ignored},
    {Opcode::CGameStartPush, "CGameStartPushCommand", CommadRow::Ignored},
    {Opcode::CLeaveClassroomPush, "CLeaveClassroomPushCommand", CommadRow::Ignored},
    {Opcode::CEnterClassroomPush, "CEnterClassroomPushCommand", CommadRow::Ignored},
    {Opcode::CStudentRaiseHandsPush, "CStudentRaiseHandsPushCommand", CommadRow::Ignored},
    {Opcode::CTeacherApplyPush, "CTeacherApplyPushCommand"},
    {Opcode::CStudentScoreResponse, "CStudentScoreResponseCommand", CommadRow::Ignored},
    {Opcode::CCourseResponse, "CCourseResponseCommand", CommadRow::Ignored},
    {Opcode::CCourseFinishPush, "CCourseFinishPushCommand"},
    // Poker.
    {Opcode::PokerPreparePush, "PokerPreparePushCommand"},
    {Opcode::PokerDrawCardsPush, "PokerDrawCardsPushCommand"},
    {Opcode::PokerPlayCardsPush, "PokerPlayCardsPushCommand"},
    {Opcode::PokerOwnerChangePush, "PokerOwnerChangePushCommand"},
    {Opcode::PokerInfoResponse, "PokerInfoResponseCommand"},
    // Parkour.
    {Opcode::PaokuPrepareResponse, "PaokuPrepareResponseCommand", CommadRow::Ignored},
    {Opcode::PaokuPreparePush, "PaokuPreparePushCommand"},
    {Opcode::PaokuLeavePush, "PaokuLeavePushCommand"},
    {Opcode::PaokuGameStartPush, "PaokuGameStartPushCommand"},
    {Opcode::PaokuPassPush, "PaokuPassPushCommand"},
    {Opcode::PaokuGameFinishPush, "PaokuGameFinishPushCommand"},
    {Opcode::PaokuReviveResponse, "IgnoredCommad"},
};

// The rows are static, so the span stays valid for the whole run and may be kept.
std::span<const CommadRow> CommadTable() { return rows; }

namespace {

// The classroom and the card table are played by scripts, which hear of each message on Watcher, under the
// name that it has on NetDispatcher. It is a table without the fields that are 0 or empty.
class CommadForScripts final : public ICommads {
    // One class serves many messages, so a command of this kind is made with its id. The commands
    // that Make() gets from a described type are made without one.
    DESCRIBED(CommadForScripts)
    explicit CommadForScripts(Opcode id) : id_(id) {}
    // Tells whether scripts may have a message. ForScripts() asks this before it creates a
    // command.
    static bool Takes(Opcode id) {
        // Both ranges include their ends, so PokerInfoResponse still passes. The test goes by the
        // numbers of Opcode: a new id that is numbered between the ends is let in without a change
        // here, and one numbered outside them is refused, whatever its name.
        return (id >= Opcode::CPrepareRequest && id <= Opcode::CCourseFinishPush) ||
               (id >= Opcode::PokerPrepareRequest && id <= Opcode::PokerInfoResponse);
    }
    // The body goes from bytes to a message, from there to text, and from the text to Json, which
    // is what the scripts receive. No message class is named here, so a further message in the
    // ranges needs no code of its own.
    void Execute(const Any& body) override {
        // Only rows marked Ignored stop here, and then scripts hear nothing at all. For a Read row
        // a message without a body goes on to the steps below.
        if (ignoresEmpty && !body)
            return;
        // The name of the enumerator is also the name of the protobuf message: for
        // Opcode::CPreparePush the message CPreparePush is looked up. An id that goes to scripts
        // therefore needs a message spelt just like it.
        auto message = Protos::FindMessage(EnumName(id_))->Make();
        // Bytes that don't fit the message end in an exception before the dispatch, so scripts
        // never get a table that was read halfway.
        if (auto read = message->MergeFrom(body.As<std::string>()); !read)
            throw Error(read.error());
        // The text of the message has to be JSON, as it is parsed again at once. Scripts get the
        // result wrapped in an Any, and have to listen under the name that SocketEvent gives this
        // id.
        Watcher::Dispatch<Any>(SocketEvent::NameOf(id_), *Json::Parse(message->ToText()));
    }

private:
    // Decides both which message the body is read as and under which event it is sent out.
    Opcode id_;
};
DESCRIBE(CommadForScripts, ICommads)

} // namespace

// A described class goes first, and scripts are the fallback. Take the row of PokerInfoResponse:
// if no type is called PokerInfoResponseCommand, the id lies in the second range and the message
// goes to scripts. Describing a class of that name later takes the message away from them, without
// any change to the table.
Shared<ICommads> CommadRow::Make() const {
    const Type* type = Type::Find(commad);
    auto made = type ? type->Make().As<Shared<ICommads>>() : ForScripts(id);
    // Set after the making and for both kinds of command, because it belongs to the row and not to
    // the class. Two rows may name the same class and still treat empty messages differently.
    made->ignoresEmpty = empty == Ignored;
    return made;
}

// Needs only the id, so it also serves a message that has no row. Called directly, it leaves
// ignoresEmpty as the new command has it; only Make() sets that from a row.
Shared<ICommads> CommadRow::ForScripts(Opcode id) {
    // The error gives the id as a number, to be looked up in Opcode. Through Make() this is also
    // how a misspelt class name shows itself when its id lies outside the ranges.
    if (!CommadForScripts::Takes(id))
        throw Error(Format("scripts may not take the message {0}", int(id)));
    return Create<CommadForScripts>(id);
}
