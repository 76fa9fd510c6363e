// MessageController: opens and closes the page of message boards, which MessageView owns.
#pragma once

#include "ui/mvc/FormPages.h"

class MessageView final : public FormView {
    DESCRIBED(MessageView)
    MessageView()
        : FormView({.mPrefabPath = "PersonCenter/MessageView", .mRootNodeLayer = UILayer::System}) {
    }
};

class MessageController final : public PageController {
    DESCRIBED(MessageController)
    MessageController()
        : PageController({EnumUIView::MessageView, GameCustomEvent::OPEN_MESSAGE_VIEW,
                          GameCustomEvent::CLOSE_MESSAGE_VIEW}) {}
};
