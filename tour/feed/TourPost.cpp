// The tour through one post: what people say about it, answers to them, and a comment that is refused and sent again.
// Then somebody answers, and a notice leads there.
#include "net/http/PROTOCOLS.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// Returns the id the server gave to the comment, because Answer needs it to reply to that comment.
static std::string Say(const Ref<Guest>& who, const std::string& post, const std::string& text) {
    return who
        ->Ask(PROTOCOLS::circlecirclePostComment,
              {{"post_id", post}, {"content", text}})["comment"]["comment_id"]
        .AsText();
}
static void Answer(const Ref<Guest>& who, const std::string& post, const std::string& comment,
                   const std::string& text) {
    who->Ask(PROTOCOLS::circlecirclePostCommentReply,
             {{"post_id", post}, {"comment_id", comment}, {"content", text}});
}

static const std::string page = "UGUI/UGUIRoot/DongTainewView/UIDongTainew/";

// Serves for comments and for replies, as both are typed into the same bar; what is open at the
// time decides which it becomes.
static void Write(Tour& tour, const std::string& text) {
    tour.Tap(page + "InputNode/Bar/Words/Field");
    tour.Type(text);
    tour.Tap("fasongBtn");
    tour.Wait(1);
}

void TourPost(Tour& tour) {
    SignInAsJuno(tour);
    // The guests talk to the server directly, while Juno is the one who uses the app.
    auto ada = Create<Guest>(*PROTOCOLS::URL, "Ada"), nico = Create<Guest>(*PROTOCOLS::URL, "Nico");
    // The walk later taps Comment in the feed and expects this very post there. If another one
    // opened, these comments would be missing, and so would Juno's when Ada looks for it.
    const std::string post =
        ada->Ask(PROTOCOLS::circlecircleNear)["post_list"]["list"][0]["post_id"].AsText();
    const std::string first = Say(ada, post, "There was a clock?");
    Say(nico, post, "My hands are all wrinkly. Worth it!");
    // All of them go under the first comment; moreBtn opens the replies later, so they have to
    // exist before the post is opened.
    for (const char* text :
         {"It's under the towels.", "Then I am late as well.", "Save me a dry one, please."})
        Answer(nico, post, first, text);

    tour.Arrive("dongtaiBtn"); // whatever tab is open
    tour.Tap("dongtaiBtn");
    tour.Arrive("NewDongTaiItem(Clone)");
    tour.Tap("Comment");
    tour.Arrive("dongtaidetailNode");
    tour.Picture("post");
    tour.Wait(2);
    tour.Picture("comments");

    // Refuses one comment. The tap on fasongBtn below sends again without typing, so the words
    // must have been kept.
    MakeTrouble(PROTOCOLS::circlecirclePostComment, "refuse=1&times=1");
    Write(tour, "I was the clock.");
    tour.Picture("refused-and-kept");
    tour.Tap("fasongBtn");
    tour.Wait(1.5);
    tour.Picture("said");

    tour.Tap("moreBtn");
    tour.Arrive("dongtaihuifuNode");
    tour.Picture("all-replies");
    tour.Tap(page + "InputNode/Bar/Words/Smile");
    tour.Picture("above-the-emoji");
    Write(tour, "You are always late.");
    tour.Picture("answered");
    tour.Tap(page + "dongtaihuifuNode/Box/Close");
    tour.Tap(page + "dongtaidetailNode/Top/Back");
    tour.Wait(0.5);

    // Ada asks the server, so this tells what was stored and not just what the app shows. The
    // newest comment has to come first: after "There was a clock?" and "My hands are all wrinkly",
    // Juno's must be at index 0.
    Json mine =
        ada->Ask(PROTOCOLS::circlecirclePostCommentList, {{"post_id", post}})["comment"]["list"][0];
    tour.Expect(mine["content"] == "I was the clock.", "what was said isn't there");
    // This answer is what the notice is about, so it has to be sent before the messages are
    // opened.
    Answer(ada, post, mine["comment_id"].AsText(), "Tick tock.");
    tour.Tap("messageBtn");
    tour.Arrive("Deed");
    tour.Picture("notices");
    tour.Tap("Deed");
    tour.Arrive("dongtaidetailNode");
    tour.Wait(1.5);
    tour.Picture("where-it-leads");
    tour.Tap(page + "dongtaidetailNode/Top/Back");
    tour.Tap("homeBtn");
}
