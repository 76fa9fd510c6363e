/*
 * Holds a tab and opens the page with all of its rooms. OnClick first asks for page 1, and both
 * outcomes lead to ShowAll, so the page opens even when the request fails. There LetGo runs before
 * the event is sent, which lets a subclass end its pull first.
 */
#include "hub/rooms/RoomTabBlock.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "hub/HomePageData.h"
#include "hub/MainController.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(RoomTabBlock, Behaviour, FIELDS(tabtext), METHODS(OnClick))

void RoomTabBlock::SetData(const Shared<HomeTabList>& tab) {
    homeTabList1 = tab;
    ShowTitle(*tab);
}

void RoomTabBlock::ShowTitle(const HomeTabList& tab) { ShowTranslated(tabtext, tab.tab_name); }

bool RoomTabBlock::IsGame(int type) {
    if (!homeTabList1 || homeTabList1->room_tab != ToText(type))
        return false;
    OnClick();
    return true;
}

void RoomTabBlock::OnClick() {
    if (!homeTabList1)
        return;
    constexpr int firstPage = 1, count = 24;
    MainController::GetInstance()->GetListData(homeTabList1, firstPage,
                                               {this, &RoomTabBlock::ShowAll}, count, 1, true,
                                               {this, [this] { ShowAll({}); }}); // the known ones
    PalluPlatformSDK::GetInstance()->MainClickDot("首页-" + homeTabList1->tab_name + "-更多");
}

// The rooms passed in aren't read, because the event carries the tab itself.
void RoomTabBlock::ShowAll(const List<Shared<RoomData>>&) {
    LetGo();
    SendMessage(GameCustomEvent::ShowMainMoreInfo, homeTabList1);
}
