// The tour through photo mode: somebody poses before a backdrop, with a filter and stickers, and posts the photo. The
// server refuses it twice; what was written stays, and it stands in the feed once.
#include "config/language/MultipleLanguageManager.h"
#include "engine/input/Touch.h"
#include "media/ShowModelScene.h"
#include "media/photo/PhotoGraphForm.h"
#include "media/photo/PhotoGraphItem.h"
#include "media/publish/RelasePhotoForm.h"
#include "net/http/SharedCall.h"
#include "social/feed/CircleData.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ugc/create/UgcCreateForm.h"
#include "ui/mvc/GameCustomEvent.h"

// Looks for the node below `list` alone, so a node of the same name elsewhere can't be tapped by
// mistake. A path that leads nowhere ends the tour with an error that names it.
static void TapIn(Tour& tour, Node& list, const std::string& path) {
    auto node = list.FindDeep(path);
    if (!node)
        throw Error("there is no " + path);
    tour.Tap(node);
}

// Holds just while photo mode is open: without the form there is no instance to take the node
// from.
static Node& Studio() { return PhotoGraphForm::Instance()->ThisNode(); }

// The first one takes away what is there, or is the user's own photo.
static void Choose(Tour& tour, const std::string& kind, int index) {
    TapIn(tour, Studio(), Translated(kind)); // `kind` is the name in the tables
    // The list is found through one of its items, after the tab was tapped, since the items belong
    // to the chosen kind.
    auto list = Studio().FindDeep("Item")->Parent();
    // `index` is counted past the child at 0: index 1 taps the child at 2, so the list must hold
    // at least three children before it is touched.
    tour.Until([&] { return list->ChildCount() > index + 1; }, kind + " don't come");
    tour.Wait(0.3);
    auto item = list->Child(index + 1);
    if (kind == "贴图" || kind == "文字") // they can be put once their picture is there
        tour.Until([&] { return bool(item->Get<PhotoGraphItem>()->Shown()); },
                   kind + " show nothing");
    tour.Tap(item->Find("Choose"));
    tour.Wait(0.5);
}

static void OpenPhotoMode(Tour& tour) {
    tour.Tap("ugcBtn");
    tour.Arrive("UgcCreateView");
    TapIn(tour, UgcCreateForm::instanceview->ThisNode(), "Photos");
    tour.Arrive("PhotoGraphView");
    // The view opens before the figure stands on the stage, and a picture taken earlier would show
    // nobody.
    tour.Until([] { return bool(ShowModelScene::instance()->showrole); }, "nobody poses");
    tour.Wait(0.3);
}

// Counts how often the text occurs in the first 20 of the user's own posts, and waits for the
// answer. The reply is searched as written JSON, so the text must not hold quotes or other
// characters that JSON escapes. A failed request gives -1, which no expected count matches.
static int PostsThatSay(Tour& tour, const std::string& text) {
    std::optional<int> found;
    // The callbacks write into a local variable by reference, so the function has to stay until
    // one of them has run.
    SharedCall::Ask(PROTOCOLS::circlecircleMine, {{"page", 1}, {"pageSize", 20}, {"type", 1}},
                    Callback<Json>([&](const Json& reply) {
                        std::string all = reply.Write();
                        found = 0;
                        for (auto at = all.find(text); at != all.npos; at = all.find(text, at + 1))
                            ++*found;
                    }),
                    [&](const Json&) { found = -1; });
    tour.Until([&] { return found.has_value(); }, "one's posts don't come");
    return *found;
}

void TourPhotoMode(Tour& tour) {
    SignInAsJuno(tour);
    OpenPhotoMode(tour);
    tour.Picture("alone");
    Choose(tour, "图案", 1);
    tour.Picture("before-a-pattern");
    Choose(tour, "地点", 2);
    Choose(tour, "日常", 2);
    tour.Picture("pose");
    Choose(tour, "滤镜", 3);
    tour.Picture("filter");
    Choose(tour, "贴图", 1);
    tour.Picture("sticker");
    tour.Arrive("rotbar");
    // The sticker has to be put first: its handle and its frame are what the two drags take hold
    // of.
    tour.Drag("rotbar", {120, -60});
    tour.Drag("frame", {-250, 500});
    tour.Picture("sticker-larger");
    Choose(tour, "文字", 1);
    tour.Arrive("minput");
    tour.Tap("minput");
    tour.Type("First day here!");
    tour.Picture("words");

    tour.Tap("Take");
    tour.Arrive("RelasePhotoView");
    tour.Picture("new-post");
    tour.Tap("photodesc");
    tour.Type("Sunglasses indoors?");
    // Each trouble strikes once, at a different step. The first Post fails at the upload, the
    // second gets past it and fails at publishing, and the third goes through.
    MakeTrouble("upload/uploadAlbum", "refuse=1&times=1");
    MakeTrouble("circle/circlePublish", "refuse=1&times=1");
    for (const char* refused : {"upload", "post"}) {
        tour.Tap("Post");
        tour.Picture(std::string("refused-") + refused);
        // After a refusal the form must still be open, or there would be nothing left to post
        // again.
        tour.Expect(bool(RelasePhotoForm::Instance()), "the photo is lost");
    }
    tour.Tap("Post");
    tour.Until([] { return !RelasePhotoForm::Instance(); }, "it isn't posted");
    tour.Picture("posted");
    tour.Expect(!ShowModelScene::instance(), "the stage still stands");
    // Two would mean that a refused try was posted after all, 0 that the post is missing, and -1
    // that the server didn't answer the question.
    tour.Expect(PostsThatSay(tour, "Sunglasses indoors?") == 1, "it doesn't stand there once");
    SendMessage(GameCustomEvent::OPEN_DONGTAI_VIEW, DongTaiType::Find);
    tour.Arrive("DongTainewView");
    tour.Picture("in-the-feed");

    SignInAsJuno(tour);
    // Photo mode is left open on purpose here: going to a room must close it without a tap on its
    // own button.
    OpenPhotoMode(tour);
    GoTo(tour, "night-pier"); // as a friend's invitation leads there
    tour.Arrive("UIRefreshScene");
    tour.Picture("in-a-room");
    tour.Expect(!PhotoGraphForm::Instance(), "photo mode lies over the room");
    LeaveRoom(tour);
}
