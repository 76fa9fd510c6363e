// DongTaiInewListtem: a post in the feed. A tap opens it.
#pragma once

#include "social/feed/PostBlock.h"

class DongTaiInewListtem final : public PostBlock {
    DESCRIBED(DongTaiInewListtem)

private:
    void BgClick();
    void PinLunClick() override;
};
