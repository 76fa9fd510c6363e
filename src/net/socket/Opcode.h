// Opcode: the ids of the messages that client and game server exchange. A Request is answered by a
// Response, a Notify by nobody; a Push comes unasked. The last of a game's ids ends the game.
#pragma once

namespace Network {

// clang-format off
ENUM(Opcode,
    // The link itself.
    Connect = 0, SYN = 4, LoginRequest = 10, LoginResponse = 11, HeartbeatRequest = 12,
    HeartbeatResponse = 13, SetUserRequest = 14, SetUserResponse = 15, SetUserPush = 16,
    MsgPush = 17, ChatRequest = 18, WorldMsgSend = 18, LogoutRequest = 20, LogoutResponse = 21,

    // Rooms and what their users share.
    RoomJoinRequest = 100, RoomJoinResponse = 101, RoomJoinPush = 102, RoomLeaveRequest = 103,
    RoomLeaveResponse = 104, RoomLeavePush = 105, RoomRestoreRequest = 106,
    RoomRestoreResponse = 107, RoomOnlinePush = 108, RoomOfflinePush = 109, RoomRestorePush = 110,
    RoomDismissRequest = 111, RoomDismissResponse = 112, RoomDismissPush = 113,
    RoomRestoreCancelRequest = 114, RoomRestoreCancelResponse = 115, RoomVehicleRideRequest = 116,
    RoomVehicleRideResponse = 117, RoomVehicleRidePush = 118, RoomMusicPlayRequest = 119,
    RoomMusicPlayPush = 120, RoomGiftsSendRequest = 121, RoomGiftsSendPush = 122,
    RoomGameRewardPush = 123, RoomNpcFollowRequest = 124, SyncRequest = 130, SyncResponse = 131,
    SyncPush = 132, SyncPushByLockstep = 133,

    // Teams.
    TeamJoinRequest = 160, TeamJoinResponse = 161, TeamJoinPush = 162, TeamLeaveRequest = 163,
    TeamLeaveResponse = 164, TeamLeavePush = 165, Team2RoomRequest = 166, Team2RoomResponse = 167,
    Team2RoomPush = 168, TeamBackRequest = 169, TeamBackResponse = 170, TeamBackPush = 171,
    TeamDismissPush = 172, TeamSwitchSceneRequest = 173, TeamSwitchSceneResponse = 174,
    TeamSwitchScenePush = 175, Team2RoomResultPush = 176, TeamTransferMasterRequest = 178,
    TeamTransferMasterResponse = 179, TeamTransferMasterPush = 180,

    // Werewolf.
    WolfPrepareRequest = 200, WolfPrepareResponse = 201, WolfPreparePush = 202,
    WolfGameStartPush = 203, WolfStartVotePush = 204, WolfVoteRequest = 205, WolfVoteResponse = 206,
    WolfVotePush = 207, WolfVoteResultPush = 208, WolfUserOperationPush = 209,
    WolfUserOperationRequest = 210, WolfUserOperationResponse = 211,
    WolfUserOperationResultPush = 212, WolfTalkPush = 213, WolfTalkNotify = 214,
    WolfPoliceTransferPush = 215, WolfEventPush = 216, WolfGameFinishPush = 299,

    // Who is the spy.
    UPrepareRequest = 400, UPrepareResponse = 401, UPreparePush = 402, UGameStartPush = 403,
    UVoteStartPush = 404, UVoteRequest = 405, UVoteResponse = 406, UVotePush = 407,
    UVoteResultPush = 408, UTalkPush = 409, UTalkNotify = 410, UEventPush = 411,
    UGameFinishPush = 499,

    // Space wolf.
    SPrepareRequest = 500, SPrepareResponse = 501, SPreparePush = 502, SGameStartPush = 503,
    SKillRequest = 504, SKillResponse = 505, SAlarmRequest = 506, SAlarmResponse = 507,
    SAlarmPush = 508, SVoteStartPush = 509, SVoteRequest = 510, SVoteResponse = 511,
    SVotePush = 512, SVoteResultPush = 513, STalkPush = 514, STalkNotify = 515,
    STaskCompleteRequest = 516, STaskCompleteResponse = 517, STaskFlushPush = 518, SEventPush = 519,
    STaskCompleteNumPush = 521, SStagePush = 522, SStageNotify = 523, SStageFinishPush = 524,
    STaskFlushRequest = 525, STaskFlushResponse = 526, STaskCommitRequest = 527,
    STaskCommitResponse = 528, SRobotCreatePush = 529, SGameFinishPush = 599,

    // Grab-sing.
    GPrepareRequest = 600, GPrepareResponse = 601, GPreparePush = 602, GGameStartPush = 603,
    GSongLeadSingNotify = 604, GrabStartPush = 605, GrabRequest = 606, GrabResponse = 607,
    GrabResultNotify = 608, GEventPush = 609, GSongDownloadNotify = 610, GGameFinishPush = 699,

    // Obstacle race.
    MPrepareRequest = 700, MPrepareResponse = 701, MPreparePush = 702, MGameStartPush = 703,
    MStageStartPush = 704, MStageCrossRequest = 705, MStageCrossResponse = 706,
    MStageCrossPush = 707, MStageFinishPush = 708, MRobotCreatePush = 709, MGameFinishPush = 799,

    // Classroom.
    CPrepareRequest = 800, CPrepareResponse = 801, CEnterClassroomNotify = 802,
    CLeaveClassroomNotify = 803, CCourseStartPush = 804, CTeacherApplyNotify = 805,
    CTeacherApplyResultPush = 806, CCourseOverPush = 807, CStudentScoreNotify = 808,
    CTeacherScoreNotify = 809, CStudentResultNotify = 810, CTruancyCaughtNotify = 811,
    CTeacherScoreResultPush = 812, CStudentScoreResultPush = 813, CRewardReceivePush = 814,
    CPreparePush = 815, CStudentScorePush = 816, CTeacherScorePush = 817, CGameStartPush = 818,
    CLeaveClassroomPush = 819, CEnterClassroomPush = 820, CStudentRaiseHandsNotify = 821,
    CStudentRaiseHandsPush = 822, CTeacherApplyPush = 823, CStudentScoreRequest = 824,
    CStudentScoreResponse = 825, CCourseRequest = 826, CCourseResponse = 827,
    CCourseFinishPush = 899,

    // Hide and seek.
    DMMPrepareRequest = 900, DMMPrepareResponse = 901, DMMPreparePush = 902, DMMFullPush = 903,
    DMMGameStartPush = 904, DMMDefenderStartPush = 905, DMMAttackerStartPush = 906,
    DMMHideRequest = 907, DMMHideResponse = 908, DMMHidePush = 909, DMMUnhideRequest = 910,
    DMMUnhideResponse = 911, DMMUnhidePush = 912, DMMAtkRequest = 913, DMMAtkResponse = 914,
    DMMAtkPush = 915, DMMGameFinishPush = 916,

    // Poker.
    PokerPrepareRequest = 950, PokerPrepareResponse = 951, PokerPreparePush = 952,
    PokerDrawCardsRequest = 953, PokerDrawCardsResponse = 954, PokerDrawCardsPush = 955,
    PokerPlayCardsRequest = 956, PokerPlayCardsResponse = 957, PokerPlayCardsPush = 958,
    PokerOwnerChangePush = 959, PokerInfoRequest = 960, PokerInfoResponse = 961,

    // Parkour.
    PaokuPrepareRequest = 1000, PaokuPrepareResponse = 1001, PaokuPreparePush = 1002,
    PaokuLeaveNotify = 1003, PaokuLeavePush = 1004, PaokuStartNotify = 1005,
    PaokuGameStartPush = 1006, PaokuPassNotify = 1007, PaokuPassPush = 1008,
    PaokuGameFinishPush = 1009, PaokuReviveRequest = 1010, PaokuReviveResponse = 1011,
    PaokuGameFinishNotify = 1012,

    // Party stages.
    EPrepareRequest = 1050, EPrepareResponse = 1051, EPreparePush = 1052, EGameStartPush = 1053,
    EStageStartPush = 1054, EStageCellOccupyNotify = 1055, EStageCellOccupyPush = 1056,
    EStageCellDropNotify = 1057, EStageCellDropPush = 1058, EStageCrossRequest = 1059,
    EStageCrossResponse = 1060, EStageCrossPush = 1061, EStageOutRequest = 1062,
    EStageOutResponse = 1063, EStageOutPush = 1064, EStageFinishPush = 1065, ERoomLoadPush = 1066,
    ERoomLoadCompleteNotify = 1067, EStageNpcLookBackPush = 1068, EGameFinishPush = 1099)
// clang-format on

} // namespace Network
