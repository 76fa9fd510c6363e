// Milo finds a post on Juno's page, likes it and says something. She sees that on her own page, and dislikes it.
#include "config/account/MainAccountData.h"
#include "engine/files/Content.h"
#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"
#include "player/others/Ai.h"
#include "social/homepage/FriendsHomePageController.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "ui/mvc/GameCustomEvent.h"

// Plays one post through from both sides: the first player publishes it, the second likes and
// comments on it, the first dislikes the comment, and the second finds that dislike. Each hands
// over at a Meet, after its change has had time to reach the server. Both go through the same
// helpers, which work on node paths, so the path returned by OpenPosts is what later taps and
// checks are built on.
static const std::string Sheet = "UGUI/UILayerPop/UIPinLunView/PinLun/";
// Built from Sheet, which therefore has to stand above it.
static const std::string Said = Sheet + "Box/List/Viewport/Content/item(Clone)/Texts/";

// Two requests in a row: the picture is uploaded first, and the album id in its reply goes into
// the post. The callbacks write to a local, so the function must stay until they have run. A
// refused post is ignored there and shows only as the expectation that is not met.
static void Publish(Two& two) {
    bool isThere = false;
    auto publish = [&](const Json& reply) {
        SharedCall::Ask(PROTOCOLS::circlePublish,
                        {{"album_id", reply["upload_info"]["album_id"].AsText()},
                         {"content", "My new lamp."},
                         {"source", "2"},
                         {"public", "1"}},
                        Callback<Json>([&](const Json&) { isThere = true; }), &SharedCall::Ignore);
    };
    WebManager::GetInstance()->UploadFileImage(
        PROTOCOLS::uploaduploadAlbum, "pic.png",
        engine::Content::Read("pictures/rooms/moon-garden.webp").value(), Callback<Json>(publish),
        {}, "image");
    two.Expect("a post", [&] { return isThere; });
}

// Node and text are copied into the check, so it can be made from a joined string that is gone by
// the time it runs. A missing node is false, and the text must match exactly.
static auto Reads(std::string node, std::string text) {
    return [=] {
        auto label = Node::FindInWorld(node);
        return label && label->Get<engine::Label>()->Text() == text;
    };
}

// The page is somebody's or one's own.
static std::string OpenPosts(Tour& tour, Two& two, const std::string& page) {
    const std::string content = page + "List/Viewport/Content/";
    const std::string item = content + "Below/Sections/Dynamic/List/item(Clone)";
    two.Expect("the page", Arrives(content + "Tabs/Labels/Posts"));
    two.Live(1);
    tour.Tap(content + "Tabs/Labels/Posts");
    two.Expect("her post", Arrives(item));
    two.Live(1);
    // The list is moved and left to settle before the caller taps anything in the post.
    tour.Drag(page + "List", {0, 900});
    two.Live(1.5);
    return item;
}

static void OpenComments(Tour& tour, Two& two, const std::string& post) {
    tour.Tap(post + "/Actions/Comment");
    two.Expect("the sheet", Arrives(Sheet + "Say"));
}

void TourOwnPosts(Tour& tour) {
    Two two(tour, "playground");
    // Both sides need the same id: the first has it as her own, the second takes it from the other
    // player before leaving the room.
    const std::string juno = two.isFirst ? OwnId() : std::string(two.Other()->AiUserId);
    LeaveRoom(tour);
    two.Live(1);
    if (two.isFirst)
        Publish(two);
    two.Meet("posted");
    // Kept outside the branches, because the second player opens the comments of the same post
    // again later.
    std::string post;
    if (!two.isFirst) {
        FriendsHomePageController::GetInstance()->OpenPageUI(juno, {}, false);
        post = OpenPosts(tour, two, "UGUI/UGUIRoot/FriendsHomePageView/UIFriendsHomePage/");
        tour.Tap(post + "/Actions/Like");
        OpenComments(tour, two, post);
        tour.Tap(Sheet + "Say/Bar/Words/Field");
        tour.Type("It hums.");
        tour.Tap(Sheet + "Say/Bar/Send");
        // He waits for his words in the list before he meets her, so she does not look too early.
        two.Expect("what he said", Reads(Said + "content", "It hums."));
        two.Live(0.5);
        tour.Snap("said");
    }
    two.Meet("he has said it");
    if (two.isFirst) {
        SendMessage(GameCustomEvent::OPEN_MYCENTER_VIEW);
        post = OpenPosts(tour, two, "UGUI/UGUIRoot/UIMyCenterView/MyCenter/");
        // The counts are exactly 1 because the post is new and only he has touched it.
        two.Expect("his like", Reads(post + "/Actions/Like/Count", "1"));
        two.Expect("his comment", Reads(post + "/Actions/Comment/Count", "1"));
        tour.Snap("own-post");
        OpenComments(tour, two, post);
        two.Expect("what he said", Reads(Said + "content", "It hums."));
        tour.Tap(Said + "Top/Dislike");
        two.Live(1);
        tour.Snap("disliked");
    }
    two.Meet("she has read it");
    // On both sides the sheet is still open here, his since the comment and hers since she read
    // it.
    tour.Tap(Sheet + "Box/Head/Close");
    two.Live(0.5);
    if (!two.isFirst) {
        // His sheet was filled before her dislike, so he opens it anew to see the count.
        OpenComments(tour, two, post);
        two.Expect("her dislike", Reads(Said + "Top/Dislike/Count", "1"));
        tour.Tap(Sheet + "Box/Head/Close");
    }
    two.Meet("the end");
    if (two.isFirst)
        SendMessage(GameCustomEvent::CLOSE_MYCENTER_VIEW, true);
    else
        FriendsHomePageController::GetInstance()->ClosePageUI();
}
