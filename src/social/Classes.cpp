#include "social/Classes.h"

#include "social/feed/DongTaiInewListtem.h"
#include "social/feed/DongTainewList.h"
#include "social/feed/RequestListItem.h"

void RegisterSocialClasses() {
    engine::RegisterTypes<DongTaiInewListtem, DongTainewList, RequestListItem>();
}
