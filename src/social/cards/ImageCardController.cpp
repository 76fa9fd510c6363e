#include "social/cards/ImageCardController.h"

DESCRIBE(ImageCardController, brask::uikit::BaseController)

void ImageCardController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::ImageCardView, {this, &ImageCardController::OnOpenQBDynamicVIEW});
    BindMsg(GameCustomEvent::IMAGECARD_VIEW_VOICEHOUSE,
            {this, &ImageCardController::OnOpenQBDynamicVIEW_VoiceHouse});
}

// The newer card also takes other numbers of arguments, and would offer buttons that these callers don't handle.
void ImageCardController::OnOpenQBDynamicVIEW(const Any& args) {
    auto number = args.As<std::vector<Any>>().size();
    if (number == 2 || number == 7)
        SendMessage(GameCustomEvent::ImageCard2View, args);
}

void ImageCardController::OnOpenQBDynamicVIEW_VoiceHouse(const Any& args) {
    SendMessage(GameCustomEvent::IMAGECard2_VIEW_VOICEHOUSE, args);
}
