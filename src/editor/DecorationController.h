// DecorationController: opens the page of the scene editor, whose work DecorationManager does.
#pragma once

#include "ui/mvc/BaseController.h"

class DecorationController final : public brask::uikit::BaseController {
    DESCRIBED(DecorationController)

    static Ref<DecorationController> GetInstance() { return instance; }

    void Init() override;
    void SetOpenUserId(const std::string& userid); // whose scene is edited next

private:
    void OnOpenDecoration();

    static inline Ref<DecorationController> instance;
};
