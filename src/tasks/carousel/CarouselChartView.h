// CarouselChartView: slides that explain something: pictures or clips, one at a time, with a line of text each.
#pragma once

#include "chat/panel/RoomSilence.h"

namespace engine {
class ItemStops;
class Label;
class PageDots;
class Picture;
} // namespace engine

class CarouslChatData final : public Record {
    DESCRIBED(CarouslChatData)

    Text pic; // a picture of the content server, or the address of a clip
    Text str; // what stands below it
};

class CarouselChartView final : public Behaviour {
    DESCRIBED(CarouselChartView)

    static constexpr const char *Pictures = "0", *Videos = "1";
    void SetData(const std::string& slides, const std::string& guideType); // JSON
    void SetAct(const Callback<>& action) { closeAct = action; }           // when it closes

    void LeftFun();
    void RightFun();
    void CloseFun();
    void OnBeginDrag();
    void OnEndDrag(int step); // -1 to the page before, 0 back to this one, 1 to the next

protected:
    void Created() override;
    void Destroyed() override;

private:
    void ShowBanner();
    void ShowPage(const int& index);
    void PlayClip(int index);
    void StopClip();

    std::string guide_type;
    List<Shared<CarouslChatData>> guideData;
    Callback<> closeAct;
    bool isPlaying_ = false;
    int page_ = 0;              // when the finger came
    Ref<engine::Picture> film_; // where it plays
    RoomSilence silence_;

    // From the template.
    Ref<Node> bannerGrid, bannerobj; // the second is copied for each slide
    Ref<engine::ItemStops> scrollRect;
    Ref<engine::PageDots> dianGrid;
    Ref<Node> btn_finish, tran_close, btn_left, btn_right;
    Ref<engine::Label> txt_desc;
};
