// ChairBar: the button over a seat that one can take: MoxEventType::ClickSitChair tells of a tap on it.
#pragma once

#include "editor/tools/FollowBar.h"

class ChairBar final : public FollowBar {
    DESCRIBED(ChairBar)

    void OnClickSit();
};
