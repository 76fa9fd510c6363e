#include "chat/panel/CoversPeople.h"

#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"

DESCRIBE(CoversPeople, Behaviour)

// One may come before the other goes: a present is chosen from somebody's card.
static void Change(int by) {
    static PerWorld<int> shown;
    *shown += by;
    auto chats = CommonChatSystemController::GetInstance();
    if (chats && chats->commonChatSystemView)
        chats->commonChatSystemView->people->CoverPeople(*shown > 0);
}

void CoversPeople::Enabled() { Change(1); }
void CoversPeople::Disabled() { Change(-1); }
