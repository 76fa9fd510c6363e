// CommonChatSystemController: the chat panel of rooms.
#pragma once

#include "ui/mvc/BaseController.h"

class CommonChatSystemController final : public brask::uikit::BaseController {
    DESCRIBED(CommonChatSystemController)

    static Ref<CommonChatSystemController> GetInstance() { return instance; }

    void SetBottomState(bool isshow); // its lower buttons

private:
    static inline Ref<CommonChatSystemController> instance;
};
