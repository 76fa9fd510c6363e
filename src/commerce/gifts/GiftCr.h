// GiftCr: the gifts that people give each other in a room, and their effects on the screen.
#pragma once

#include "core/Singleton.h"

class GiftCr final : public Singleton<GiftCr> {
    DESCRIBED(GiftCr)

    void ClearGiftSystem(); // the room is left
};
