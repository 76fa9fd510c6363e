/*
 * Passes two messages on under their ImageCard2 names with the arguments untouched, so senders
 * have to supply a CardOpening, which is what ImageCard2Controller's handlers read.
 */
#include "social/cards/ImageCardController.h"

DESCRIBE(ImageCardController, brask::uikit::BaseController)

void ImageCardController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::ImageCardView, {this, &ImageCardController::OnOpenQBDynamicVIEW});
    BindMsg(GameCustomEvent::IMAGECARD_VIEW_VOICEHOUSE,
            {this, &ImageCardController::OnOpenQBDynamicVIEW_VoiceHouse});
}

void ImageCardController::OnOpenQBDynamicVIEW(const Any& args) {
    SendMessage(GameCustomEvent::ImageCard2View, args);
}

void ImageCardController::OnOpenQBDynamicVIEW_VoiceHouse(const Any& args) {
    SendMessage(GameCustomEvent::IMAGECard2_VIEW_VOICEHOUSE, args);
}
