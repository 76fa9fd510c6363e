#include "tour/Parts.h"

TourParts ShopParts() { return {}; }
