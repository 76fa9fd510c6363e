// PageDescriptionController: a bubble that explains something on the screen, such as a reward, for two seconds and a half.
//
//   PageDescriptionData about{.moushRect = Icon, .icon = reward->icon, .title = reward->name, .des = reward->desc};
//   SendMessage(GameCustomEvent::OPEN_PageDescription_VIEW, about);
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"

class PageDescriptionView;

struct PageDescriptionData {
    Ref<Node> moushRect; // what it is about
    std::string icon;
    bool mIsIcon = true;
    std::string title, des;
};

class PageDescriptionDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(PageDescriptionDataModel)

    PageDescriptionData mTaskData; // that shows
};

class PageDescriptionController final : public brask::uikit::BaseController {
    DESCRIBED(PageDescriptionController)

    static Ref<PageDescriptionController> GetInstance() { return instance; }

    void Init() override;

private:
    void OnOpenView(const Any& data);
    void OnCloseView();

    static inline Ref<PageDescriptionController> instance;
    Ref<PageDescriptionDataModel> mDataModel;
    Ref<PageDescriptionView> mView;
};
