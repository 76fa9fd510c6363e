/*
 * Asks the card view, by message, to open the card of another person after flagging that a chat is
 * where the request comes from; the user's own id ends it before either.
 */
#include "chat/panel/PersonCard.h"

#include "config/account/MainAccountData.h"
#include "social/cards/ImageCard2View.h"
#include "ui/mvc/GameCustomEvent.h"

void PersonCard::Open(const std::string& userId) {
    if (userId == OwnId())
        return;
    *ImageCard2View::IsFromChat = true;
    SendMessage(GameCustomEvent::ImageCard2View,
                CardOpening{.uid = userId, .isGuest = false, .role = 4, .theirRole = 4});
}
