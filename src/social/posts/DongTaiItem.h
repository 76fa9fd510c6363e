// DongTaiItem: a post on people's pages. Its film also plays in its place, one at a time.
#pragma once

#include "social/feed/PostBlock.h"

class FilmScreen;

class DongTaiItem final : public PostBlock {
    DESCRIBED(DongTaiItem)

    void InitData(const Shared<CircleData>& roomData, DongTaiType dongTaiType, int index);

    void StartAutoPlay();
    void StopAutoPlay();

private:
    bool MayFollow() const override { return true; }
    void BgClick(); // opens it
    void PinLunClick() override;
    void ShowClick() override;
    void ShowStill(const CircleData& post);
    void PaiHangClick(); // who else leads that ranking
    void HePaiBtnClcik();
    void BuySameBtnClick();

    Ref<Node> paihangBtn;
    Ref<FilmScreen> screen;
};
