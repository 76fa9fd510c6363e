/*
 * Opens the post's page on a tap; PinLunClick does the same after telling analytics.
 */
#include "social/feed/DongTaiInewListtem.h"

#include "social/feed/DongTaiNewController.h"

DESCRIBE(DongTaiInewListtem, PostBlock, METHODS(BgClick))

void DongTaiInewListtem::PinLunClick() {
    TellAnalytics("click_pl_dt");
    BgClick();
}

void DongTaiInewListtem::BgClick() {
    DongTaiNewController::GetInstance()->OpenPost(roomData, dongTaiType);
}
