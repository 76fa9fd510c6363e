#include "chat/messages/BannerAdvertisingBoard.h"

DESCRIBE(BannerAdvertisingBoard, Behaviour)

void BannerAdvertisingBoard::ChatMsg(const std::string&) { NotYetBuilt(); }
