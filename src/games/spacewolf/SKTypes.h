// What the game of wolves on a starship speaks of: its steps and phases, by the server's numbers, and what its panels show.
#pragma once

#include "proto/games/eSKIdentity.h"

ENUM(eSKEvent, EventFull = 1, EventStart, EventRoundStart, EventKill, EventAlarm, EventVote,
     EventTalkStart, EventTalkDone, EventExileStart, EventExileKilled, EventRoundDone, EventFinish)

// What the client shows: one phase at a time.
ENUM(eSKGameStatus, GameStatusPrepare, GameStatusFull, GameStatusRoundStart, GameStatusIdentity,
     GameStatusAlarm, GameStatusTalkStart, GameStatusTalkDone, GameStatusExileStart,
     GameStatusExileDone, GameStatusFinish)

ENUM(SKGameResult, GameResultBaderGone = 1, GameResultTaskComplete, GameResultTaskExceeded,
     GameResultGooderEqBader)

ENUM(SKTaskType, Find = 1, Deliver, Collect, Find1, Deliver1, Collect1, Teacher)

ENUM(SKTIPSHOWTYPE, def, TALK, VOTE)       // what people wait for
ENUM(SKSeatCover, Dead = 1, Offline = 2)   // what is written over somebody's seat
ENUM(SKAlarmType, Body = 1, Emergency = 2) // what a meeting is called for
ENUM(SKWinner, None, Wolves = 1, Crew = 2)

// Why what is known of the game is forgotten. Most only ask whether the user leaves.
struct SKReset {
    enum Why { NextGame, Left, LostLink } why; // the last: the same game is told anew
    operator bool() const { return why == Left; }
};
