/*
 * Gives the tour its shop walks; wishes is the one marked ForTwo.
 */
#include "tour/Parts.h"

void TourCart(Tour& tour);
void TourGoods(Tour& tour);
void TourShop(Tour& tour);
void TourWishes(Tour& tour);

TourParts ShopParts() {
    return {{"shop", &TourShop},
            {"goods", &TourGoods},
            {"cart", &TourCart},
            {"wishes", &TourWishes, TourPart::ForTwo}};
}
