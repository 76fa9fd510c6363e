// DongTaiInewListtem: a post in the feed.
#pragma once

#include "social/feed/CircleData.h"

namespace engine {
class ClipPlayer;
class Label;
class Picture;
} // namespace engine

class DongTaiInewListtem final : public Behaviour {
    DESCRIBED(DongTaiInewListtem)

    // The same post again only brings its numbers and marks up to date.
    void InitData(const Shared<CircleData>& roomData, DongTaiType dongTaiType, int index);

    void Disabled() override;

private:
    void BgClick();
    void ResImgClick();
    void UserinfoClick();
    void GuanzhuClick();
    void DianzanClick();
    void PinlunClick();
    void ShareClick();
    void JubaoClick();

    void ShowMarks();
    void FadeIn();
    void TellAnalytics(const std::string& event) const;

    Ref<engine::Picture> resImg, picon, vip;
    Ref<engine::Label> pname, createtime, content, diannumText, pinlunNum;
    Ref<Node> noguanzhuTip, guanzhuedTip; // ways to follow the author, and not to any more
    Ref<Node> nodianzanTip, dianzanTip; // the heart of those who don't like it, and of those who do
    Ref<engine::ClipPlayer> dianzanani;

    Shared<CircleData> roomData;
    DongTaiType dongTaiType = DongTaiType::def;
};
