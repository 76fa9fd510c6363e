// Juno writes to Milo: words, emoji and a photo. He reads her on a banner and answers. One of her lines is refused and
// sent again. Then somebody else writes to her, and she answers them instead.
#include "config/account/MainAccountData.h"
#include "engine/files/Content.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "player/others/Ai.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/UIChatItem.h"
#include "social/messages/UIChatShow.h"
#include "tour/Guest.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"

// Plays a private chat from both ends, with two.Meet keeping the two roles in step. Say writes
// into whichever chat is open, and CountOf and Reads look at the lines shown there, so sender and
// receiver can be checked with the same predicate. RefuseNext arranges a failure on the server
// before the line that is to meet it. At the end a Guest on the same server takes the part of a
// third person, and both roles check where the last answer went. The path below is the common
// start of the tap targets in the chat.
static const std::string page = "UGUI/UILayerPop/MyMessHaoYouView/UIMyMessHaoYou/";

static void Say(Tour& tour, const std::string& text) {
    tour.Tap(page + "Write/Bar/Words/Field");
    tour.Type(text);
    tour.Tap(page + "Write/Bar/Send");
}

// How often a line with these words is in the open chat.
static int CountOf(const std::string& text) {
    int count = 0;
    // Looks through every chat view there is. A line counts once even if the words are in it
    // twice, and words inside a longer line count too.
    for (const auto& chat : Node::FindBehaviours<UIChatShow>())
        for (const auto& line : chat->Lines())
            count += UIChatItem::TextOf(*line->message).contains(text);
    return count;
}
// Exactly one: a line that is missing (0) and a line that came twice (2) both fail.
static auto Reads(const std::string& text) {
    return [=] { return CountOf(text) == 1; };
}
static bool IsActive(const std::string& node) {
    auto found = Node::FindInWorld(node);
    return found && found->IsActive();
}

// Posts to the server's own address with /api/ turned into /trouble/, followed by the path of the
// call that is to be refused. It waits for the answer, so the refusal is arranged before the next
// line goes out.
static void RefuseNext() {
    engine::WebRequest::Make("POST",
                             engine::Replace(*PROTOCOLS::URL, "/api/", "/trouble/") +
                                 PROTOCOLS::message_messagePrivateSend,
                             "refuse=1&times=1", "application/x-www-form-urlencoded")
        ->SendAndWait();
}

// Uploads a picture first and opens the album only after the server has confirmed it, so that
// there is a Photo1 to pick.
static void SendPhoto(Tour& tour, Two& two) {
    bool isThere = false;
    WebManager::GetInstance()->UploadFileImage(
        PROTOCOLS::uploaduploadAlbum, "lantern-lake",
        engine::Content::Read("pictures/rooms/lantern-lake.webp").value(),
        [&](const Json&) { isThere = true; }, {}, "image");
    two.Expect("a photo in the album", [&] { return isThere; });
    tour.Tap(page + "Write/Bar/Add");
    two.Expect("the album", [] { return IsActive("PhotoVideoView") && IsActive("Photo1"); });
    two.Live(0.5);
    tour.Tap("Photo1");
    tour.Tap("UGUI/UILayerPop/PhotoVideoView/UIPhotoVideo/Foot/Done");
}

void TourLetters(Tour& tour) {
    Two two(tour, "playground");
    // Copied before the room is left, as the other one can be looked up only while both are in the
    // same room.
    const std::string other = two.Other()->AiUserId;
    LeaveRoom(tour);
    two.Live(1);
    two.Meet("in the hub");

    if (two.isFirst) {
        ChatController::Open(other, ChatDataModel::FromFriends, "");
        tour.Arrive("MyMessHaoYouView");
        two.Live(1);
        Say(tour, "Can you see me?");
    } else if (two.Expect("a banner", [] { return IsActive("MyMessNewsFeedView"); }, 20)) {
        two.Live(1.5);
        tour.Snap("banner");
        tour.Tap("Action");
        two.Expect("Juno's chat", [] { return IsActive("MyMessHaoYouView"); });
        two.Expect("her line", Reads("Can you see me?"));
    }
    two.Meet("he reads it");
    if (!two.isFirst)
        Say(tour, "Clear as day!");
    // Both roles check this, so his own view must not show his answer twice either.
    two.Expect("his answer", Reads("Clear as day!"));

    if (two.isFirst) {
        tour.Tap(page + "Write/Bar/Words/Smile");
        two.Live(0.5);
        tour.Tap("<sprite=11>");
        tour.Tap(page + "Write/Bar/Send");
        SendPhoto(tour, two);
        // Comes after the photo and right before the line, so that the line is what gets refused.
        RefuseNext();
        Say(tour, "On my way!");
        two.Expect("it is marked", [] { return IsActive("Why"); });
        two.Live(1);
        tour.Snap("refused");
        // Both meet while the line is still marked. Tapping the mark afterwards sends it again.
        two.Meet("refused");
        tour.Tap("Why");
    } else {
        two.Expect(
            "a photo",
            [] {
                // Rows that are not active are passed over, so a photo in a hidden row does not
                // count.
                for (const auto& item : Node::FindBehaviours<UIChatItem>())
                    if (item->ThisNode().IsActive() && item->HasPhoto())
                        return true;
                return false;
            },
            30);
        two.Live(1);
        tour.Snap("photo");
        two.Meet("refused");
        two.Live(1);
    }
    // Holds for both: sending again must leave one line, neither none nor two.
    two.Expect("it arrives once", Reads("On my way!"));
    two.Live(1);
    tour.Snap("they-talk");
    two.Meet("they have talked");

    if (two.isFirst) {
        // Cleo is a guest run from Juno's side against the same server, so no third player is
        // needed.
        auto cleo = Create<Guest>(*PROTOCOLS::URL, "Cleo");
        cleo->Ask("message/messagePrivateSend",
                  {{"uid", OwnId()}, {"sub_type", "10"}, {"extend", R"({"count": 50})"}});
        two.Expect("a banner", [] { return IsActive("MyMessNewsFeedView") && IsActive("Action"); });
        two.Live(1.5);
        tour.Snap("somebody-else");
        tour.Tap("Action");
        two.Live(1.5);
        // Milo's chat was open until the banner was tapped. The words go to Cleo only if that tap
        // has changed the chat, which the checks below look at from her side and from his.
        Say(tour, "For you, Cleo");
        two.Live(1);
        tour.Snap("their-chat");
        // Hides the path of the same name for the rest of this block. The list is asked for once,
        // after the line has had time to arrive, so the check below works on a fixed answer.
        Json page =
            cleo->Ask("message/messagePrivateList",
                      {{"uid", OwnId()}, {"source", "1"}, {"page", "1"}, {"pageSize", "20"}});
        two.Expect("Cleo has it", [&] { return page.Write().contains("For you, Cleo"); }, 1);
    }
    two.Meet("the end");
    if (!two.isFirst)
        two.Expect("nothing for Milo", [] { return CountOf("Cleo") == 0; }, 1);
}
