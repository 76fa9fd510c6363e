#include "chat/panel/CommonChatMono.h"

DESCRIBE(CommonChatMono, Behaviour)

void CommonChatMono::OpenRoomInfo(bool) { NotYetBuilt(); }
