// HorizonMangeScroll: the heads of those helpers of a room who were ticked.
#pragma once

#include "chat/managers/VerctorMangerScroll.h"

class HorizonMangeScroll final : public Behaviour {
    DESCRIBED(HorizonMangeScroll)

    void Show(const std::vector<VerctorMangerScroll::VerticalUserSet>& users);

private:
    Ref<Node> head; // the sample
};
