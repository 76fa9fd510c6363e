// Milo writes from a room to Juno in the hub: first as a stranger, then as a friend, while she reads, and while she is
// elsewhere. Everywhere the same is unread. Her answer finds him in his room, and leaves him there.
#include "chat/messages/JsonChatDataList.h"
#include "engine/ui/Label.h"
#include "player/others/Ai.h"
#include "room/RoomSync.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/inbox/MyMessageController.h"
#include "social/inbox/MyMessageDataModel.h"
#include "social/messages/ChatController.h"
#include "social/messages/MyMessHaoYouController.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "ui/mvc/GameCustomEvent.h"

using enum MessagePageType;

// Two scripts run side by side and take turns through Meet, which both call with the same names in
// the same order. One side writes with this function, and the other compares the counters, the
// rows and the banners with a fixed number of unread letters. Each message is sent only after the
// Meet that puts the reader in the right place, so the expected counts depend on that order.
static void Write(const std::string& to, const std::string& words) {
    ChatController::GetInstance()->ChatSend(
        to, int(ChatType::normal), words, "", 1, [](const Json&) {},
        [words](const Json&) { Log::Error("refused: " + words); });
}

// A badge that is hidden or missing counts as 0, the same as nothing unread.
static int Badge(const char* node) {
    auto badge = Node::FindInWorld(node); // the active ones
    return badge ? engine::ToInt(badge->GetBelow<engine::Label>()->Text()) : 0;
}
// In the rows, on the tabs and in the hub.
static bool IsUnread(int messages) {
    // Three counts must agree: the sum over the rows, the model's own total, and the badge, which
    // includes notifications. With 4 messages and 2 notifications the badge has to show 6.
    auto model = MyMessageController::GetInstance()->mDataModel;
    int inRows = 0;
    for (const auto& row : model->Rows(Messages))
        inRows += row->noread;
    return inRows == messages && model->Noread(Messages) == messages &&
           Badge("tishiImg") == messages + model->Noread(Notifications);
}
static bool IsOnTop(const std::string& user) {
    const auto& rows = MyMessageController::GetInstance()->mDataModel->Rows(Messages);
    return !rows.empty() && rows[0]->user_id == user;
}
static bool IsChattingWith(const std::string& user) {
    return MyMessHaoYouController::GetInstance()->IsChattingWith(user);
}
// The last one, which lies on top.
static const std::string banners = "UGUI/UILayerGuide/MyMessNewsFeedView/UIMyMessNewsFeed";
// The returned check keeps only the pointer to the words, so they must outlive it, as a literal
// does.
static auto HasBanner(const char* words) {
    return [=] {
        auto all = Node::FindInWorld(banners);
        auto banner = all ? all->Child(all->ChildCount() - 1)->FindDeep("Words") : nullptr;
        return banner && banner->Get<engine::Label>()->Text() == words;
    };
}

static void Read(Tour& tour, Two& two, const std::string& other) {
    constexpr int letters = 3; // that wait for Juno from the start
    LeaveRoom(tour);
    tour.Tap("xiaoxiBtn");
    tour.Arrive("MyMessageView");
    two.Expect("her letters", [] { return IsUnread(letters); });
    two.Meet("she reads");
    two.Expect("a stranger's words", [] { return IsUnread(letters + 1); });
    two.Live(1);
    tour.Snap("stranger");
    // Asked again after a second, so a counter that is right at first and then drifts is noticed.
    two.Expect("all alike", [] { return IsUnread(letters + 1); });

    MakingFriendProxy::ConcernFriend(other, MakingFriendProxy::None);
    two.Live(1);
    two.Meet("they are friends");
    // 3 from the start, the stranger's one and the friend's one make 5. His row must be on top
    // before the tap below, which names no user.
    two.Expect("his row is the first", [&] { return IsOnTop(other) && IsUnread(letters + 2); });
    two.Live(1);
    tour.Snap("friend");
    two.Expect("all alike again", [] { return IsUnread(letters + 2); });
    tour.Tap(
        "UGUI/UGUIRoot/MyMessageView/UIMyMessage/Lists/Messages/List/Viewport/Content/item(Clone)");
    // Opening the chat reads both of his messages, so 5 falls back to 3.
    two.Expect("his chat", [&] { return IsChattingWith(other) && IsUnread(letters); });
    SendMessage(GameCustomEvent::CLOSE_MyMessHaoYou_VIEW);
    two.Live(0.3);

    tour.Tap("homeBtn");
    two.Live(1);
    two.Meet("she is elsewhere");
    two.Expect("a banner", HasBanner("Two"));
    two.Live(1.5);
    tour.Snap("banner");
    two.Expect("two more", [] { return Badge("tishiImg") > 0 && IsUnread(letters + 2); });
    // With a single banner left, the tap on the clone can only hit "Two".
    two.Expect("the other one is gone",
               [] { return Node::FindInWorld(banners)->ChildCount() == 2; }); // and the template
    tour.Tap(banners + "/Item(Clone)/Card/Action");
    two.Expect("his chat opens", [&] { return IsChattingWith(other); });
    two.Live(1);
    tour.Snap("chat");
    // She answers while his chat is open, and closes it before the count, which must be back at 3.
    Write(other, "On my way!");
    SendMessage(GameCustomEvent::CLOSE_MyMessHaoYou_VIEW);
    two.Live(1);
    two.Expect("nothing new of his", [] { return IsUnread(letters); });
    tour.Snap("read");
}

void TourNews(Tour& tour) {
    Two two(tour, "playground");
    // Read leaves the room at once, so the id is taken while the other one is still here.
    const std::string other = two.Other()->AiUserId;
    if (two.isFirst) {
        Read(tour, two, other);
        two.Meet("the end");
        return;
    }
    two.Meet("she reads");
    Write(other, "Who are you?");
    two.Meet("they are friends");
    Write(other, "Come to the pier");
    two.Meet("she is elsewhere");
    Write(other, "One");
    two.Live(2);
    Write(other, "Two");
    two.Expect("her answer", HasBanner("On my way!"), 30);
    two.Live(1.5);
    tour.Snap("in-a-room");
    // He taps the card itself and not its Action, which is what Juno taps to open the chat.
    tour.Tap(banners + "/Item(Clone)/Card");
    two.Live(1);
    two.Expect("he is still there", [] { return bool(RoomSync::GetInstance()->GetRoomData()); });
    two.Meet("the end");
}
