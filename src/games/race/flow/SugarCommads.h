// Commands for what the server says in the obstacle race. The race that runs in the room hears it.
#pragma once

#include "proto/sugarman.pb.h"
#include "room/GameCommad.h"

// Pairs a message type with the GameBase method that takes it, both as template arguments, so the
// class needs no code of its own. The classes below follow the same pattern.
class MPrepareResponseCommand final
    : public GameCommad<Protos::MPrepareResponse, &GameBase::ReadyResponse> {
    DESCRIBED(MPrepareResponseCommand)
};
class MPreparePushCommand final : public GameCommad<Protos::MPreparePush, &GameBase::ReadyPush> {
    DESCRIBED(MPreparePushCommand)
};
// SugarGame does not override StartPush; its stages begin with StageStart instead.
class MGameStartPushCommand final
    : public GameCommad<Protos::MGameStartPush, &GameBase::StartPush> {
    DESCRIBED(MGameStartPushCommand)
};
class MStageStartPushCommand final
    : public GameCommad<Protos::MStageStartPush, &GameBase::StageStart> {
    DESCRIBED(MStageStartPushCommand)
};
class MStageCrossResponseCommand final
    : public GameCommad<Protos::MStageCrossResponse, &GameBase::StageCrossResponse> {
    DESCRIBED(MStageCrossResponseCommand)
};
// Tells of the user as well as of others, so it can settle a finish whose own response was lost.
class MStageCrossPushCommand final
    : public GameCommad<Protos::MStageCrossPush, &GameBase::StageCrossPush> {
    DESCRIBED(MStageCrossPushCommand)
};
class MStageFinishPushCommand final
    : public GameCommad<Protos::MStageFinishPush, &GameBase::StageEndPush> {
    DESCRIBED(MStageFinishPushCommand)
};
class MRobotCreatePushCommand final
    : public GameCommad<Protos::MRobotCreatePush, &GameBase::AddRobot> {
    DESCRIBED(MRobotCreatePushCommand)
};
// SugarGame reads nothing from this message and just shows the end.
class MGameFinishPushCommand final
    : public GameCommad<Protos::MGameFinishPush, &GameBase::FinishPush> {
    DESCRIBED(MGameFinishPushCommand)
};
