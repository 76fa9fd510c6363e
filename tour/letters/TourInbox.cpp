// The tour through the inbox: its two lists, what a row opens, its menu, and the banners that tell of news.
#include "chat/messages/JsonChatDataList.h"
#include "engine/input/Touch.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "social/inbox/MyMessageController.h"
#include "social/inbox/MyMessageDataModel.h"
#include "social/inbox/MyMessageOperateController.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/letters/Banners.h"
#include "ui/mvc/GameCustomEvent.h"

// Ends with a slash, so that the paths of parts can be put right behind it.
static const char* page = "UGUI/UGUIRoot/MyMessageView/UIMyMessage/";

static bool IsOpen(const char* view) { return bool(Node::FindInWorld(view)); }

void TourInbox(Tour& tour) {
    const std::string lists = std::string(page) + "Lists/";
    SignInAsJuno(tour);
    tour.Picture("hub");
    tour.Tap("xiaoxiBtn");
    tour.Arrive("MyMessageView");
    tour.Picture("messages");

    tour.Hold(lists + "Messages/List/Viewport/Content/item(Clone)");
    tour.Arrive("MyMessageOperateView");
    tour.Release();
    tour.Picture("menu");
    tour.Tap("UGUI/UILayerPop/MyMessageOperateView/UIMyMessageOperate/Menu/Box/Content/Pin");
    tour.Picture("pinned");

    tour.Tap(std::string(page) + "Tabs/Notices/Tab");
    tour.Picture("notices");
    auto inbox = MyMessageController::GetInstance();
    // Counted before the row is opened. One row needn't hold all that is unread, so the count only
    // has to fall: from 5 to 3 is enough, while a count that begins at 0 can't pass.
    const int unread = inbox->mDataModel->Noread(MessagePageType::Notifications);
    tour.Tap(lists + "Notices/List/Viewport/Content/item(Clone)");
    // Followers or visitors, whichever is the newest, so either list will do.
    tour.Until([] { return IsOpen("MyMessFenSiView") || IsOpen("MyMessLaiFangView"); },
               "the newest notices don't open");
    // Nobody noted which of the two has opened, so both are told to close.
    SendMessage(GameCustomEvent::CLOSE_MyMessFenSi_VIEW);
    SendMessage(GameCustomEvent::CLOSE_MyMessLaiFang_VIEW);
    tour.Wait(0.5);
    tour.Expect(inbox->mDataModel->Noread(MessagePageType::Notifications) < unread,
                "the notices that were read still count");

    // Over somebody's page the inbox makes room, and comes back.
    tour.Tap(std::string(page) + "Tabs/Messages/Tab");
    tour.Tap(lists + "Messages/List/Viewport/Content/item(Clone)/Head");
    tour.Arrive("FriendsHomePageView");
    tour.Until([&] { return !inbox->getViewUIIsShow(); }, "the inbox lies over the page");
    tour.Picture("their-page");
    SendMessage(GameCustomEvent::CLOSE_FriendsHomePage_VIEW);
    tour.Until([&] { return inbox->getViewUIIsShow(); }, "the inbox doesn't come back");
    tour.Picture("back");

    // While one chat is open, news of somebody else lead to theirs.
    const auto& rows = inbox->mDataModel->Rows(MessagePageType::Messages);
    // They have to be two people: with a single row the chat would be the right one before the
    // banner is touched.
    const auto first = rows.front(), last = rows.back();
    using Ways = MyMessNewsFeedController;
    // Asks the model whom the chat is with. That a chat is open would say nothing, since one is
    // open before the banner comes.
    auto isWith = [](const auto& whom) {
        return ChatController::GetInstance()->mDataModel->GetOriginUserId(ChatDataModel::Private) ==
               std::string(whom->user_id);
    };
    tour.Tap(lists + "Messages/List/Viewport/Content/item(Clone)/Texts");
    tour.Until([&] { return isWith(first); }, "the row's chat doesn't open");
    // The function takes the place of a plain tap, so that the picture is taken while the banner
    // is still there. What it returns is whether the touch worked.
    TouchBanner(tour, News(Ways::Friend, int(ChatType::normal), *last, "See you at the pier!"),
                [&](const Ref<Node>& banner) {
                    tour.Picture("banner");
                    return TapBanner(banner);
                });
    tour.Until([&] { return isWith(last); }, "the banner doesn't lead to its chat");
    tour.Picture("other-chat");

    // Lives outside the function below, to tell after the push whether that very banner is gone.
    Ref<Node> pushed;
    TouchBanner(tour, News(Ways::News, int(MyMessNewsFeedType::GuanZhu), *last, "follows you"),
                [&](const Ref<Node>& banner) {
                    tour.Picture("follower");
                    pushed = banner;
                    return engine::Touch::Drag(banner->Find("Card/Texts"), Vector2{0, 60});
                });
    tour.Wait(0.7);
    tour.Expect(!pushed, "the banner can't be pushed away");

    SendMessage(GameCustomEvent::CLOSE_MyMessHaoYou_VIEW);
}

// At the end, since other walks need the chats.
void TourEmptyInbox(Tour& tour) {
    SignInAsJuno(tour);
    tour.Tap("xiaoxiBtn");
    tour.Arrive("MyMessageView");
    // The rows need time to come. An empty list would skip the loop and seem to be a success.
    tour.Wait(1);
    auto inbox = MyMessageController::GetInstance();
    // A reference, since the loop watches the list shrink. A copy would keep its size, and the
    // first wait would fail.
    const auto& rows = inbox->mDataModel->Rows(MessagePageType::Messages);
    while (!rows.empty()) {
        const auto count = rows.size();
        // Opened without holding the row, so the last one needn't be in sight.
        MyMessageOperateController::GetInstance()->Open(rows.back());
        tour.Tap("UGUI/UILayerPop/MyMessageOperateView/UIMyMessageOperate/Menu/Box/Content/Delete");
        // Each row has to be gone before the next one is opened. With three rows the waits end at
        // 2, 1 and 0, and then the loop does.
        tour.Until([&] { return rows.size() < count; }, "a row can't be deleted");
    }
    tour.Picture("nobody");
    // Unread lines must go with their rows, or the inbox would go on counting what nobody can
    // open.
    tour.Expect(inbox->mDataModel->Noread(MessagePageType::Messages) == 0, "what is gone counts");
}
