// UIWISFinishPanel: everybody's card after the game, the commons left and the spies right.
#pragma once

#include "games/whoisspy/WISRoomInfo.h"

namespace engine {
class Label;
}

class UIWISFinishPanel final : public Behaviour {
    DESCRIBED(UIWISFinishPanel)

    void Show(WISGameResult result, const std::vector<Protos::UUser>& users);
    void Hide();

    // -- For the template ----------------------------------------------------------------------------------------------
    void Back(); // home
    void Next(); // the next game

private:
    void RenderHead(const Ref<Node>& card, const Protos::UUser& user);

    Ref<engine::Label> GoodImg, BadImg; // from the template: how it went for them
    Ref<Node> GoodRect, BadRect, ResultHead;
};
