// SceneDetailsController: the page of a room, and the way into it.
#pragma once

#include "ui/mvc/BaseController.h"

class SceneDetailsController final : public brask::uikit::BaseController {
    DESCRIBED(SceneDetailsController)

    static Ref<SceneDetailsController> GetInstance() { return instance; }

    void Init() override;

    int FromType = 1; // from where the last room was entered
    static inline std::string Onlineroom_id; // the very room that the user chose there, if any

private:
    static inline Ref<SceneDetailsController> instance;
};
