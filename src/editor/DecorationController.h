// DecorationController: opens the page of the scene editor, whose work DecorationManager does.
#pragma once

#include "ui/mvc/BaseController.h"

class DecorationController final : public brask::uikit::BaseController {
    DESCRIBED(DecorationController)

    static Ref<DecorationController> GetInstance() { return instance; }

    void Init() override;
    static constexpr bool hasPage =
        false; // until it is built, nobody closes anything on the way there
    void SetOpenUserId(const std::string& userid) {
        mUserId = userid;
    } // whose scene is edited next
    const std::string& OpenUserId() const { return mUserId; }

private:
    void OnOpenDecoration();

    static inline Ref<DecorationController> instance;
    std::string mUserId;
};
