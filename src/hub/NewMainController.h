// NewMainController: the hub's newer home page, on which the user's avatar stands.
#pragma once

#include "ui/mvc/BaseController.h"

class NewMainController final : public brask::uikit::BaseController {
    DESCRIBED(NewMainController)

    static Ref<NewMainController> GetInstance() { return instance; }

    void Init() override;
    void ToRay(); // opens the avatar editor when the avatar is under the pointer

private:
    static inline Ref<NewMainController> instance;
};
