// SKReadyItem: a seat before a game on the ship: free, or whose it is.
#pragma once

#include "games/spacewolf/SKUser.h"

namespace engine {
class Label;
}

class SKReadyItem final : public Behaviour {
    DESCRIBED(SKReadyItem)

    void Init(int sit);
    void SetInfo(const Shared<SKUser>& user); // none: it is free
    void ShowHead();                          // as soon as it is known

private:
    Ref<Node> Face, readygougou; // from the template
    Ref<engine::Label> index, _name;
    Shared<SKUser> user_;
};
