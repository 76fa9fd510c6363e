/*
 * Asks the avatar of whoever's card is open to do enumDouble together, and closes that card.
 */
#include "interaction/ImageCardDoubleAcitonItem.h"

#include "interaction/DoubleInteraction.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "social/cards/ImageCard2Controller.h"
#include "social/cards/ImageCard2View.h"

DESCRIBE(ImageCardDoubleAcitonItem, Behaviour, FIELDS(enumDouble), METHODS(Ask))

void ImageCardDoubleAcitonItem::Ask() {
    auto card = ImageCard2Controller::Instance()->imageCard2View;
    // The uid is read while the card is still up; without an avatar the card closes and nobody is
    // asked.
    auto other = card ? AiController::GetInstance()->GetAi(card->Uid()) : nullptr;
    if (card)
        card->Leave();
    if (other)
        DoubleInteraction::GetInstance()->SendAction(enumDouble, other);
}
