// MessageController: opens and closes the page of message boards, which MessageView owns.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class MessageForm;

class MessageView final : public brask::uikit::BaseView {
    DESCRIBED(MessageView)

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    Ref<MessageForm> mview;
};

class MessageController final : public brask::uikit::BaseController {
    DESCRIBED(MessageController)

    void Init() override;

private:
    void OnOpen();
    void OnClose();

    Ref<MessageView> mview;
};
