// VideoDyController: the feed of films, one at a time over the whole screen:
//
//   SendMessage(GameCustomEvent::OpenVideoDyView);
//
// Likes, comments and follows go through DongTaiNewController, as everywhere.
#pragma once

#include "social/feed/CircleData.h"
#include "ui/mvc/BaseController.h"

class VideoDyView;

class VideoDyController final : public brask::uikit::BaseController {
    DESCRIBED(VideoDyController)

    enum Tab { Recommended = 1, Followed };

    static Ref<VideoDyController> GetInstance() { return instance; }

    void Init() override;
    void GetVideoDyData(Tab tab, int page, const Callback<Shared<CircleList>>& came,
                        const Callback<>& refused);
    void JumpToScene(const std::string& scene_id); // into a room that shows it

private:
    void OnOpenView();
    void CloseDongTai();

    static inline Ref<VideoDyController> instance;
    Ref<VideoDyView> dyView;
};
