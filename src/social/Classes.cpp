#include "social/Classes.h"

#include "social/cards/ImageCard2Controller.h"
#include "social/cards/ImageCard2View.h"
#include "social/feed/DongTaiInewListtem.h"
#include "social/feed/DongTainewList.h"
#include "social/feed/RequestListItem.h"
#include "social/friends/FollowButton.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/RoleAvatar.h"
#include "social/messages/ChatController.h"
#include "social/messages/MyMessNewsFeedController.h"
#include "social/messages/UIChatShortcuts.h"
#include "social/plaza/CameraPersonUI.h"
#include "social/settings/OptionController.h"
#include "social/settings/OptionLanguageView.h"
#include "social/settings/OptionPicQView.h"
#include "social/settings/OptionUserView.h"
#include "social/settings/OptionVIew.h"
#include "social/settings/SystemProxy.h"

void RegisterSocialClasses() {
    engine::RegisterTypes<ImageCard2Controller, ImageCard2DataModel, ImageCard2Proxy,
                          ImageCard2View, MakingFriendProxy, FollowButton, RoleAvatar>();
    engine::RegisterTypes<DongTaiInewListtem, DongTainewList, RequestListItem, ChatController,
                          MyMessNewsFeedController, UIChatShortcuts, CameraPersonUI>();
    engine::RegisterTypes<OptionLanguageView, OptionPicQView, OptionUserView, OptionVIew,
                          SystemProxy, UIOptionCtr, UIOptionLanguageCtr, UIOptionLanguageView,
                          UIOptionNewView, UIOptionPicCtr, UIOptionUserCtr, UIOptionUserView,
                          UiOptionPicQView>();
}
