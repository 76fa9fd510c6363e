// Juno posts a photo, and another one only for herself. Milo finds the first, likes it and says something; her notice
// leads to that very comment. She answers, and his notice leads there, too.
#include "config/account/MainAccountData.h"
#include "engine/files/Content.h"
#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"
#include "player/others/Ai.h"
#include "social/feed/DongTainewList.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "ui/mvc/GameCustomEvent.h"

// Takes two players through the feed at the same time: one publishes a public and a private photo,
// the other likes and comments on the public one, and each follows a notice to the post. Both run
// the same function and part at two.isFirst, so the Meet names have to come in the same order on
// both sides. Publish chains two requests, while Reads gives Write and OpenNotice a condition to
// wait for.
static const std::string page = "UGUI/UGUIRoot/DongTainewView/UIDongTainew/";

// The picture goes up first, because the post is made from the album_id in the reply to the
// upload. Only the answer to the second request sets isThere.
static void Publish(Two& two, const char* picture, const char* words, const char* isPublic) {
    bool isThere = false;
    auto publish = [=, &isThere](const Json& reply) {
        SharedCall::Ask(PROTOCOLS::circlePublish,
                        {{"album_id", reply["upload_info"]["album_id"].AsText()},
                         {"content", words},
                         {"source", "2"},
                         {"public", isPublic}},
                        Callback<Json>([&](const Json&) { isThere = true; }), &SharedCall::Ignore);
    };
    WebManager::GetInstance()->UploadFileImage(PROTOCOLS::uploaduploadAlbum, "pic.png",
                                               engine::Content::Read(picture).value(),
                                               Callback<Json>(publish), {}, "image");
    two.Expect(words, [&] { return isThere; });
}

static const List<Shared<CircleData>>& Posts() {
    return Node::FindInWorld("dongtainewlist")->Get<DongTainewList>()->Posts();
}
// Gives back a condition, not an answer, so the labels are looked up afresh at each call. Part of
// a label's text is enough, but a hidden label doesn't count.
static auto Reads(const char* words) {
    return [=] {
        for (const auto& label : Node::FindBehaviours<engine::Label>())
            if (label->ThisNode().IsActive() && label->Text().contains(words))
                return true;
        return false;
    };
}
static void Write(Tour& tour, Two& two, const char* words) {
    tour.Tap(page + "InputNode/Bar/Words/Field");
    tour.Type(words);
    tour.Tap("fasongBtn");
    two.Expect("it stands there", Reads(words));
    two.Live(1);
}
// Looks for the same words twice: first in the notice, then, once the post is open, among what was
// said there.
static void OpenNotice(Tour& tour, Two& two, const char* words) {
    tour.Tap("messageBtn");
    two.Expect("a notice", Reads(words));
    two.Live(1);
    tour.Snap("notices");
    tour.Tap("Deed");
    two.Expect("the post", Arrives("dongtaidetailNode"));
    two.Expect("what was said", Reads(words));
    two.Live(1);
    tour.Snap("where-it-leads");
}

void TourPhotoInFeed(Tour& tour) {
    Two two(tour, "playground");
    LeaveRoom(tour);
    two.Live(1);
    if (two.isFirst) {
        Publish(two, "pictures/rooms/lantern-lake.webp", "Nobody else was there.", "1");
        Publish(two, "pictures/goods/cake.png", "All mine.", "0");
    }
    two.Meet("posted");
    tour.Tap("dongtaiBtn");
    // The list is looked for first, since Posts() goes straight through it, and it mustn't be
    // empty, since the first post is read below.
    two.Expect("posts",
               [] { return bool(Node::FindInWorld("dongtainewlist")) && !Posts().empty(); });
    two.Live(1.5);
    tour.Snap("feed");
    // The private post was published last, so it heads Juno's own list. Milo's must begin with the
    // public one; if "0" had no effect, he would find "All mine." there instead.
    const char* first = two.isFirst ? "All mine." : "Nobody else was there.";
    two.Expect(first, [=] { return Posts()[0]->content == first; }, 1);

    if (!two.isFirst) {
        tour.Tap("Like");
        tour.Tap("Comment");
        two.Live(1);
        Write(tour, two, "I was behind the tree.");
        tour.Snap("said");
    }
    two.Meet("he has said it");
    if (two.isFirst) {
        OpenNotice(tour, two, "I was behind the tree.");
        tour.Tap("createtime"); // of the comment: answers it
        Write(tour, two, "Then wave next time!");
        tour.Snap("answered");
    }
    two.Meet("she has answered");
    if (!two.isFirst) {
        // He still has the post open from his own comment.
        tour.Tap(page + "dongtaidetailNode/Top/Back");
        two.Live(0.5);
        OpenNotice(tour, two, "Then wave next time!");
    }
    two.Meet("the end");
    // OpenNotice has left both of them in a post, so one way back serves for both.
    tour.Tap(page + "dongtaidetailNode/Top/Back");
    two.Live(0.5);
}
