// AwaitedAnswer: covers the screen until the game's server has answered, but not for ever: one answer may get lost.
// Then the room's snapshot says who sits where, and what has happened.
//
//   if (answer_.IsAwaited()) // it won't say which question it is for
//       return;
//   answer_.Await();
#pragma once

#include "games/framework/StepTimer.h"
#include "server/NetworkController.h"
#include "ui/stack/UILoading.h"

class AwaitedAnswer {
public:
    void Await() {
        constexpr float Patience = 10; // seconds
        busy_.Set(true);
        patience_.Start(Patience, [this] { AskRoom(); });
    }
    // An answer that isn't here when the game begins may never come.
    void GameBegins() {
        if (IsAwaited())
            AskRoom();
    }
    void End() {
        patience_.Close();
        busy_.Set(false);
    }
    bool IsAwaited() const { return patience_.IsRunning(); }

private:
    void AskRoom() {
        End();
        NetworkController::GetInstance()->RoomRestoreRequest();
    }

    Awaited busy_;
    StepTimer patience_;
};
