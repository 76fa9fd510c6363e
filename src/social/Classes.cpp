#include "social/Classes.h"

#include "social/feed/DongTaiInewListtem.h"
#include "social/feed/DongTainewList.h"
#include "social/feed/RequestListItem.h"
#include "social/messages/ChatController.h"

void RegisterSocialClasses() {
    engine::RegisterTypes<DongTaiInewListtem, DongTainewList, RequestListItem,
                          ChatController>();
}
