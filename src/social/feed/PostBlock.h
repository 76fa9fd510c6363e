// PostBlock: a post as people see it, in lists and on its own page: who wrote it, what it says and shows, and what one
// can do with it.
#pragma once

#include "social/feed/CircleData.h"

namespace engine {
class ClipPlayer;
class Label;
class Picture;
} // namespace engine

class PostBlock : public Behaviour {
public:
    DESCRIBED(PostBlock)

    // The same post again only brings its author, numbers and marks up to date.
    void InitData(const Shared<CircleData>& roomData, DongTaiType dongTaiType, int index);

    void Disabled() override;

protected:
    virtual bool MayFollow() const { return dongTaiType == DongTaiType::Find; } // the author
    virtual void PinLunClick() = 0; // wants to comment on it
    virtual void ShowClick();       // the picture, large
    void StepInside();              // into the show
    void ToUserInfo();
    void GuanZhuClick();
    void DianZanClick();
    void ShareClick();
    void JubaoClick();

    void TellAnalytics(const std::string& event) const;

    Ref<engine::Picture> resImg;
    Shared<CircleData> roomData;
    DongTaiType dongTaiType = DongTaiType::def;

private:
    void ShowAuthor();
    void ShowMarks();
    void _setTexture(int width, int height);
    void FadeIn();

    // So wide is a picture on a phone. It keeps its proportions between these heights.
    float texmaskWidth = 0;
    float texminHeight = 400, texmaxHeight = 1323;

    Ref<engine::Picture> picon, vip;
    std::vector<std::string> author_; // what shows of the author
    Ref<engine::Label> pname, createtime, content, diannumText, pinlunNum;
    Ref<Node> noguanzhuTip, guanzhuedTip; // ways to follow the author, and to let them go
    Ref<Node> nodianzanTip, dianzanTip; // the heart of those who don't like it, and of those who do
    Ref<engine::ClipPlayer> dianzanani;
    Ref<Node> report;     // of others' posts
    Ref<Node> film, show; // marks on the picture of a film, and of a show that one can step into
};
