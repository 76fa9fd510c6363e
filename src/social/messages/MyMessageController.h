// MyMessageController: the inbox: messages, notices and requests.
#pragma once

#include "ui/mvc/BaseController.h"

ENUM(MessagePageType, Messages = 1)

class MyMessageController final : public brask::uikit::BaseController {
    DESCRIBED(MyMessageController)

    static Ref<MyMessageController> GetInstance() { return instance; }

    void Init() override;
    // Asks for a page of a list. `callback` gets the page, or null when it can't be had.
    void RefreshNextPage(int page, int begin, int pageSize, MessagePageType type,
                         const Callback<Json>& callback);

private:
    static inline Ref<MyMessageController> instance;
};
