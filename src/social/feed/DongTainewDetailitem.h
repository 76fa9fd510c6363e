// DongTainewDetailitem: the post at the top of its own page.
#pragma once

#include "social/feed/PostBlock.h"

class DongTainewDetailitem final : public PostBlock {
    DESCRIBED(DongTainewDetailitem)

private:
    void PinLunClick() override;
};
