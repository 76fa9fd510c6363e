#include "social/Classes.h"

#include "social/cards/ImageCard2Controller.h"
#include "social/cards/ImageCard2View.h"
#include "social/feed/DongTaiInewListtem.h"
#include "social/feed/DongTainewList.h"
#include "social/feed/RequestListItem.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/messages/ChatController.h"
#include "social/messages/MyMessNewsFeedController.h"
#include "social/messages/UIChatShortcuts.h"
#include "social/plaza/CameraPersonUI.h"

void RegisterSocialClasses() {
    engine::RegisterTypes<ImageCard2Controller, ImageCard2DataModel, ImageCard2Proxy,
                          ImageCard2View, MakingFriendProxy>();
    engine::RegisterTypes<DongTaiInewListtem, DongTainewList, RequestListItem, ChatController,
                          MyMessNewsFeedController, UIChatShortcuts, CameraPersonUI>();
}
