// GameCommad: hands a message of the server to the game that runs in the room:
//
//   class UPreparePushCommand final : public GameCommad<Protos::UPreparePush, &GameBase::ReadyPush> {
//       DESCRIBED(UPreparePushCommand)
//   };
#pragma once

#include "net/socket/ICommads.h"
#include "room/GameBase.h"
#include "room/GameProcedure.h"

template <class M, void (GameBase::*Slot)(const Any&)>
class GameCommad : public MessageCommad<M> {
public:
    void Handle(const M& message) final {
        if (Ref<GameBase> game = GameProcedure::GetInstance()->RunningGame();
            game && game->IsInit && !game->GameOver)
            (game.Get()->*Slot)(message);
    }
};
