#include "commerce/gifts/GiftCr.h"

DESCRIBE(GiftCr, Singleton<GiftCr>)

void GiftCr::ClearGiftSystem() { NotYetBuilt(); }
