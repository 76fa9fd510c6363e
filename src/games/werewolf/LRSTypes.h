// What the werewolf game speaks of: its events and operations, by the server's numbers, and what its panels show.
#pragma once

#include "proto/games/eLRSIdentity.h"

ENUM(eLRSEvent, EventFull = 1, EventStart, EventPoliceApplyStart, EventPoliceApplyDone, EventVote,
     EventTalkStart, EventTalkDone, EventPoliceVoteStart, EventPoliceTransferStart,
     EventPoliceTransferDone, EventNight, EventDayLight, EventWolfStart, EventWolfDone,
     EventGodStart, EventGodDone, EventExileStart, EventExileKilled, EventHuntStart, EventHuntDone,
     EventFinish, EventDayFirst, EventPoliceVoteEnd, def = 10000)

ENUM(eLRSGameStatus, GameStatusPrepare, GameStatusFull, GameStatusStart, GameStatusPoliceApply,
     GameStatusPoliceApplyTalk, GameStatusPoliceVote, GameStatusPoliceTransfer, GameStatusWolf,
     GameStatusNightGod, GameStatusHunt, GameStatusLastWords, GameStatusTalk, GameStatusExile)

ENUM(eLRSOpera, OperationCancel = 0, OperationPoison_nvduyao = 2, OperationRevival_nvjieyao = 3,
     OperationVerify_yuyanjia = 4, OperationHunt = 5, OperationPoliceTransfer = 6, def = 1000)

ENUM(LRSGameResult, GameResultRoundExceeded = 1, GameResultWolfAndGodGone,
     GameResultWolfAndCiviliangGone, GameResultGodGone, GameResultCiviliangGone, GameResultWolfGone,
     GameResultWolfTicketsEnough)

// How somebody went out, in WUser.Killed.
ENUM(LRSKilled, Not, ByWolves, ByWitch, ByHunter, ByVote)

struct eLRSTalk { // a turn's topic
    static constexpr std::string_view TalkTopicPoliceApply = "PoliceApply",
                                      TalkTopicHunted = "Hunted", TalkTopicDaylight = "Daylight",
                                      TalkTopicExiled = "Exiled";
};
struct eLRSVote { // a vote's
    static constexpr std::string_view VOTE_POLICE_APPLY = "POLICE_APPLY", VOTE_POLICE = "POLICE",
                                      VOTE_WOLF = "WOLF", VOTE_EXILE = "EXILE";
};

// -- Panels ----------------------------------------------------------------------------------------------------------

// The mark on a seat: ready or chosen, poison, antidote, the wolves' pick.
ENUM(SelectGouGouType, duihao, duyao, jieyao, langren)
// A tip with a result: a sheriff, the wolves' prey, the hunter's, good and bad cards that the seer saw, the witch's potions.
ENUM(OperaResultPlaneType, police, wolf, lieren, yuyanjiahaoren, yuyanjialangren, nvwudu, nvwujie)
// What people wait for.
ENUM(LRSTipShowText, WaitOtherOpera, WolfKilling, GodOpera, Talk, FangZhuVote, LieRenKill,
     JZTransfer)
// Lids close (BiYan) and open (ZhenYan), wide or for sleep.
ENUM(ZhenYanType, BiYan_Da, ZhenYan_Da, BiYan_Xiao, BiYan_Xiao_loop, ZhenYan_Xiao)
// What is written over somebody's seat.
ENUM(LRSSeatCover, Out = 1, Offline = 2)
