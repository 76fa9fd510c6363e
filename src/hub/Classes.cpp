#include "hub/Classes.h"

#include "hub/HomeController.h"
#include "hub/HomeView.h"
#include "hub/MainController.h"
#include "hub/MainMoreInfo.h"
#include "hub/MainProxy.h"
#include "hub/MainScrollRect.h"
#include "hub/MainView.h"
#include "hub/NewMainController.h"
#include "hub/NewMainView.h"
#include "hub/banners/TopBannerItem.h"
#include "hub/banners/TopBannerNodeonlyMain.h"
#include "hub/entries/HomeGridNode.h"
#include "hub/entries/HomeTiTleItem.h"
#include "hub/entries/HomeTiTleNode.h"
#include "hub/entries/NewMainItem.h"
#include "hub/rooms/RoomTabForAllItem.h"
#include "hub/rooms/RoomTabItem.h"
#include "hub/rooms/RoomTabListFriendItem.h"
#include "hub/rooms/RoomTabListItem.h"
#include "hub/rooms/RoomTabNode.h"

void RegisterHubClasses() {
    engine::RegisterTypes<HomeController, HomeView, MainController, MainProxy, MainView,
                          NewMainController, NewMainView>();
    engine::RegisterTypes<HomeGridNode, HomeTiTleItem, HomeTiTleNode, MainMoreInfo, MainScrollRect,
                          MainScrollRectHorizontal, NewMainItem, TopBannerItem,
                          TopBannerNodeonlyMain>();
    engine::RegisterTypes<RoomTabForAllItem, RoomTabFriendItem, RoomTabItem, RoomTabListFriendItem,
                          RoomTabListItem, RoomTabListItemss, RoomTabNode, RoomTabPartyItem>();
}
