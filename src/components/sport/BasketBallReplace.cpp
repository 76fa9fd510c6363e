/*
 * Swaps the two looks of the net: one shows while the other is off.
 */
#include "components/sport/BasketBallReplace.h"

#include "engine/draw/MeshRenderer.h"

DESCRIBE(BasketBallReplace, Behaviour, FIELDS(replaceBasketBall, render))

void BasketBallReplace::Show(bool isHit) {
    replaceBasketBall->SetActive(isHit);
    render->SetEnabled(!isHit);
}
