// SKreadyplane: who is ready for the next game on the ship, and the button that takes a seat or gives it back.
#pragma once

#include "games/spacewolf/SKmessages.h"

class SKReadyItem;
namespace engine {
class Label;
}

class SKreadyplane final : public Behaviour {
    DESCRIBED(SKreadyplane)

    void ReadyClick();

protected:
    void Created() override;

private:
    using User = SKmessages::User;
    void Listen();
    void CreateItmes();

    void ShowReadyPlane(bool show);
    void SetRoleCount(const std::string& count); // "5/10"
    void ShowReady(bool isready, const User& user);
    void OnAvatar(const Ref<class Ai>& ai);
    void ShowReadyBtn();

    // From the template.
    Ref<Node> un, leftnode, rightnode, readytrue, readyfalse;
    Ref<SKReadyItem> readyitem;
    Ref<engine::Label> readycount;

    List<Ref<SKReadyItem>> lRSUserItems; // seat 1 first
};
