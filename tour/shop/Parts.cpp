/*
 * Lists the walks through the shop, each with its name and its function; "wishes" is the one
 * marked ForTwo.
 */
#include "tour/Parts.h"

void TourBuying(Tour& tour);
void TourCart(Tour& tour);
void TourGoods(Tour& tour);
void TourShop(Tour& tour);
void TourShopDoors(Tour& tour);
void TourWishes(Tour& tour);

TourParts ShopParts() {
    return {{"shop", &TourShop},   {"doors-shop", &TourShopDoors},
            {"goods", &TourGoods}, {"buying", &TourBuying},
            {"cart", &TourCart},   {"wishes", &TourWishes, TourPart::ForTwo}};
}
