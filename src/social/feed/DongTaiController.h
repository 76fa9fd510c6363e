// DongTaiController: the feed's posts, one by one.
#pragma once

#include "ui/mvc/BaseController.h"

class DongTaiController final : public brask::uikit::BaseController {
    DESCRIBED(DongTaiController)

    static Ref<DongTaiController> GetInstance() { return instance; }

    void Init() override;
    void JumpToDongTai(const Json& circle); // opens this post

private:
    static inline Ref<DongTaiController> instance;
};
