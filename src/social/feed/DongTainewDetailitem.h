// DongTainewDetailitem: the post at the top of its own page. Its picture keeps its proportions.
#pragma once

#include "social/feed/PostBlock.h"

class DongTainewDetailitem final : public PostBlock {
    DESCRIBED(DongTainewDetailitem)

    void InitData(const Shared<CircleData>& roomData, DongTaiType dongTaiType, int index);

private:
    void PictureCame() override;
    void PinLunClick() override;
    void _setTexture(int width, int height);

    // The picture's frame; what is higher is cut.
    float texmaskWidth = 984;
    float texminHeight = 400, texmaxHeight = 1323;
};
