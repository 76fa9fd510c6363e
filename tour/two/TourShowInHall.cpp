// Juno posts a show in which she dances to a song of the library, and says something to it. Milo finds it in the feed, steps
// inside, hears it, and sees her on the stage and among the audience. When he leaves he is back at the post.
#include "animaker/stage/ShowTexts.h"
#include "avatar/record/WebRequestUtility.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Label.h"
#include "media/shows/DongTaiPTK.h"
#include "net/http/SharedCall.h"
#include "social/feed/CircleData.h"
#include "social/feed/DongTainewList.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"

// Has one player build and post a show entirely through requests, and the other walk through it on
// the screen: feed, hall, and back to the feed. PostShow uses Ask to turn each request into a
// plain call, as every step needs something from an earlier reply. The two texts here are what
// ties the sides together: one is the post's content, the other its comment, and he recognises the
// show by them.
static constexpr const char* Words = "My first show!";
static constexpr const char* Said = "I practised for a week.";

static Ref<DongTaiPTK> Hall() { return Node::FindBehaviour<DongTaiPTK>(); }
static const List<Shared<CircleData>>& Posts() {
    return Node::FindInWorld("dongtainewlist")->Get<DongTainewList>()->Posts();
}
static bool Reads(std::string_view words) {
    for (const auto& label : Node::FindBehaviours<engine::Label>())
        if (label->ThisNode().IsActive() && label->Text().contains(words))
            return true;
    return false;
}

// The handler fills answer, and Expect watches for it to be no longer null. Errors go to Ignore,
// so a request that fails gives itself away by an Expect that isn't met, under the name of its
// path.
static Json Ask(Two& two, const std::string& path, const SharedCall::Form& form) {
    Json answer;
    SharedCall::Ask(path, form, Callback<Json>([&](const Json& reply) { answer = reply; }),
                    &SharedCall::Ignore, Asking::Quiet);
    two.Expect(path, [&] { return !answer.IsNull(); });
    return answer;
}

// She does what Zola does in hers.
static void PostShow(Two& two) {
    std::string look;
    // The look comes through a callback as well, so an empty string means that it isn't there yet.
    VantaClient::WebRequestUtility::UserMouldCurrentData(
        Callback<std::string>([&](const std::string& own) { look = own; }));
    two.Expect("her look", [&] { return !look.empty(); });
    // The request for the show's data takes the author's id beside the show's, and the list of
    // shows is where to find it. If the show isn't listed, author stays empty.
    std::string author;
    for (const Json& post : Ask(two, PROTOCOLS::circleShow, {})["post_list"]["list"].Items())
        if (post["show_id"].AsText() == "rocket-school")
            author = post["master"]["user_id"].AsText();
    const Json model =
        Ask(two, PROTOCOLS::showData, {{"show_id", "rocket-school"}, {"uid", author}})["show"];
    // Of these poses the new show keeps everything up to and including the first '%': from
    // "ab%cd", find gives 2 and substr(0, 3) leaves "ab%".
    const std::string poses = model["show_json"].AsText();
    const Json saved = Ask(two, "show/showSave/",
                           {{"image", "rooms/show-hall.webp"},
                            {"music", ShowTexts::Music("Rocket")},
                            {"mould", Json::Object({{"P1", look}}).Write()},
                            {"show_json", poses.substr(0, poses.find('%') + 1)}});
    const Json post = Ask(two, PROTOCOLS::circlePublish,
                          {{"album_id", saved["album_id"].AsText()},
                           {"content", Words},
                           {"public", "1"},
                           {"img_extra", "rooms/rooftop.webp,"}});
    // Star and comment both need the id of the new post, so they come last.
    const std::string id = post["post_id"].AsText();
    Ask(two, PROTOCOLS::circlecirclePostStar, {{"post_id", id}});
    Ask(two, PROTOCOLS::circlecirclePostComment, {{"post_id", id}, {"content", Said}});
}

void TourShowInHall(Tour& tour) {
    Two two(tour, "playground");
    LeaveRoom(tour);
    two.Live(1);
    if (two.isFirst)
        PostShow(two);
    two.Meet("posted");
    // She has nothing more to do, but still passes "the end", where he arrives much later.
    if (two.isFirst)
        return two.Meet("the end");

    tour.Tap("dongtaiBtn");
    // The order counts: first the list, then that it isn't empty, and only then its first post.
    two.Expect("the post", [] {
        return bool(Node::FindInWorld("dongtainewlist")) && !Posts().empty() &&
               Posts()[0]->content == Words;
    });
    two.Live(1.5);
    tour.Snap("feed");
    tour.Tap("Show");
    // The checks that follow use Hall() and its post without asking again whether they are there.
    two.Expect("the hall", [] { return Hall() && Hall()->Post(); }, 40);
    two.Expect("her show", [] { return Hall()->Post()->content == Words; }, 1);
    // Exactly one dancer, as the show was saved with a single look, "P1".
    two.Expect("she dances",
               [] { return Hall()->aniCtrs.size() == 1 && Hall()->CurrentTime() > 60; });
    two.Expect("her song", [] { return Hall()->Get<engine::SoundSource>()->IsPlaying(); });
    two.Expect("what she says", [] { return Reads(Said); }, 30);
    two.Live(0.7);
    tour.Snap("hall");
    tour.Tap("backBtn");
    // The hall must be gone and the post's words visible again; either alone wouldn't show that he
    // is back at the post.
    two.Expect("the feed again", [] { return !Hall() && Reads(Words); });
    two.Live(1);
    tour.Snap("back-in-the-feed");
    two.Meet("the end");
}
