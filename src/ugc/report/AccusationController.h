// AccusationController: opens the page on which people report what somebody does, and the sheet below a post that
// leads there.
//
//   SendMessage(GameCustomEvent::ON_OPEN_REPORT_OTHER, Accusation::Of(userId, postId));
#pragma once

#include "ui/mvc/BaseController.h"

class AccusationView;
class MoreView;

class Accusation : public Record {
    DESCRIBED(Accusation)

    static Shared<Accusation> Of(const std::string& user_id, const std::string& post_id = "");

    Text user_id, post_id; // no post: it is about them
    Text reason;
};

class AccusationController final : public brask::uikit::BaseController {
    DESCRIBED(AccusationController)

    void Init() override;

private:
    void OnOpen(const Any& accusation);
    void OnCloseView();
    void OnOpenMore(const Any& accusation);
    void OnCloseMore();

    Ref<AccusationView> view;
    Ref<MoreView> mView;
};
