// Private messages that somebody writes in the chat panel of a room, on a poor line.
#include "chat/panel/ChatFriends.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Toggle.h"
#include "tests/SignedIn.h"

// Pushes two private messages one right after the other and checks that the second guest hears
// them in that order. The constructor must first bring both into one room, wait for the panel and
// choose Mia.
class QuickWordsTest : public SignedIn {
protected:
    QuickWordsTest() {
        Enter("moon-garden");
        mia->Enter("moon-garden");
        Await([] { return bool(CommonChatSystemController::GetInstance()->commonChatSystemView); });
        panel = CommonChatSystemController::GetInstance()->commonChatSystemView;
        panel->friends->OnChooseItem(mia->id);
        panel->Frame()->FindDeep("btn_friend")->Get<engine::Toggle>()->SetOn(true);
        Run(0.3);
    }

    Ref<Guest> mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    Ref<CommonChatSystemView> panel;
};

TEST_F(QuickWordsTest, ArriveInTheirOrder) {
    server->Make("message/messagePrivateSend", "delay=1&times=1");
    panel->PushChatContent("Shall we marry?");
    panel->PushChatContent("Only joking");
    // Both must have come before the comparison: find gives npos, the greatest value, for a
    // missing word, so a lost "joking" would pass as a later one.
    Await([&] { return mia->heard.contains("marry") && mia->heard.contains("joking"); });
    EXPECT_LT(mia->heard.find("marry"), mia->heard.find("joking")) << mia->heard;
}
