// GameController: takes the avatar along when the user leaves its older editor for the world. Hidden, it waits there
// until somebody fetches it with GetModel.
// Not in use yet: OnGoToGame, LoginCom.
#pragma once

#include "core/Singleton.h"

namespace Protos {
struct UserInfo;
}

class GameController final : public Singleton<GameController> {
    DESCRIBED(GameController)

    void ChangeModule(int index = 0);
    Ref<Node> GetModel(); // shows it; none when nobody came with one
    void OnGoToGame();    // as if the user had come through the first door
    void LoginCom(const Protos::UserInfo&) { LoadOk(); }
    void LoadOk(); // the loading page gives way to the controls

private:
    Ref<Node> Model;
};
