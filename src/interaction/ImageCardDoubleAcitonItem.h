// ImageCardDoubleAcitonItem: something to do together, on somebody's card. A tap asks them.
#pragma once

#include "interaction/DoubleAction.h"

class ImageCardDoubleAcitonItem final : public Behaviour {
    DESCRIBED(ImageCardDoubleAcitonItem)

    DoubleAction enumDouble = DoubleAction::ClapHand;
    void Ask();
};
