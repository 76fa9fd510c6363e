#include "chat/Classes.h"

#include "chat/RoomBlackList.h"

void RegisterChatClasses() { engine::RegisterTypes<RoomBlackList>(); }
