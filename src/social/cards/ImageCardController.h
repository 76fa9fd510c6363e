// ImageCardController: the messages by which scripts and older rooms open somebody's card. It is ImageCard2Controller's,
// which takes the same arguments.
#pragma once

#include "ui/mvc/BaseController.h"

class ImageCardController final : public brask::uikit::BaseController {
    DESCRIBED(ImageCardController)

    void Init() override;

private:
    void OnOpenQBDynamicVIEW(const Any& args);
    void OnOpenQBDynamicVIEW_VoiceHouse(const Any& args);
};
