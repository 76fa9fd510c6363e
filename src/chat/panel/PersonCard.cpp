#include "chat/panel/PersonCard.h"

#include "config/account/MainAccountData.h"
#include "social/cards/ImageCard2View.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

void PersonCard::Open(const std::string& userId) {
    if (userId == std::string(MainAccountData::Instance()->userBase->user_id))
        return;
    *ImageCard2View::IsFromChat = true;
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
        brask::events::GameCustomEvent::ImageCard2View,
        std::vector<Any>{userId, false, 4, 4, {}, {}, {}});
}
