// The tour through what people say about a room: with emoji, disliked, and reported.
#include "engine/input/Touch.h"
#include "net/http/PROTOCOLS.h"
#include "social/homepage/FriendsHomePageController.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/report/AccusationController.h"
#include "ui/mvc/Emvc.h"

// Plays a user who comments on a room with emoji, dislikes a comment, reads on while a second user
// writes more, and then reports in two places. All steps share one world of nodes, so each relies
// on the page that the step before it left open. ReadWhileOthersWrite therefore closes the room's
// page and opens it afresh, and ReportFromHomePage closes its own page before the last report
// begins. TapIn taps a path below a named node without waiting for that node, so it must be there
// already.
static void TapIn(Tour& tour, const char* node, const char* path) {
    tour.Tap(Node::FindInWorld(node)->Find(path));
}

static void OpenPage(Tour& tour) { OpenRoomPage(tour, "lantern-lake"); }

// Mia says more while one scrolls, so that older comments come on later pages.
static void ReadWhileOthersWrite(Tour& tour) {
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    auto say = [&](const std::string& text) {
        mia->Ask(PROTOCOLS::sceneComment, {{"scene_id", "lantern-lake"}, {"content", text}});
    };
    // These 25, the line of emoji below and the one comment that TourComments sent before make the
    // 27 that are counted at the end.
    for (int i = 1; i <= 25; ++i)
        say("Nice " + ToText(i));
    say("<size=900>\U0001F600 \u2764 <sprite=12><sprite=999>");
    SceneDetailsController::GetInstance()->CloseScene();
    tour.Wait(0.2);
    OpenPage(tour);
    // These three come after the page was opened. If they pushed older comments onto a later page
    // and those were added twice, the count would go beyond 27.
    for (int i = 26; i <= 28; ++i)
        say("Nice " + ToText(i));
    // Each drag is given 0.7 seconds for further rows, and six drags have to reach the oldest
    // comment, or the count falls short.
    for (int i = 0; i < 6; ++i) {
        tour.Drag("parcontent", {0, 900});
        tour.Wait(0.7);
        if (i == 1)
            tour.Picture("others");
    }
    tour.Picture("last");
    // One child isn't counted as a comment, so 28 children make 27 rows.
    auto rows = Node::FindInWorld("Comments")->ChildCount() - 1;
    tour.Expect(rows == 27, ToText(rows) + " comments of 27 that there were");
}

static void ReportFromHomePage(Tour& tour) {
    FriendsHomePageController::GetInstance()->OpenPageUI("103", {}, false);
    tour.Arrive("UIFriendsHomePage");
    tour.Wait(1);
    tour.Tap("OpenMore");
    tour.Picture("more");
    tour.Tap("Report");
    tour.Arrive("img_choose");
    tour.Picture("report-somebody");
    // The form is left without sending anything, to see that the home page still lies beneath it.
    tour.Tap("btn_back");
    tour.Picture("home-page-again");
    FriendsHomePageController::GetInstance()->ClosePageUI();
    tour.Wait(0.5);
}

void TourComments(Tour& tour) {
    SignInAsJuno(tour);
    OpenPage(tour);
    tour.Drag("parcontent", {0, 900});
    tour.Tap("Smile");
    tour.Picture("emoji");
    TapIn(tour, "EmojiItem1(Clone)", "4");
    TapIn(tour, "EmojiItem1(Clone)", "6");
    tour.Picture("picked");
    tour.Tap("fasongBtn");
    tour.Arrive("Comment(Clone)");
    tour.Picture("said");
    TapIn(tour, "Comment(Clone)", "Texts/Top/Dislike");
    // The mark may turn on some time after the tap, so it is asked for repeatedly.
    tour.Until(
        [] {
            return Node::FindInWorld("Comment(Clone)")->Find("Texts/Top/Dislike/Full")->IsActive();
        },
        "it isn't disliked");
    tour.Picture("disliked");
    ReadWhileOthersWrite(tour);
    SceneDetailsController::GetInstance()->CloseScene();
    ReportFromHomePage(tour);

    // This second report starts from a broadcast that carries what is accused, not from a button
    // on a page.
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::ON_OPEN_MORE,
                                                      Any(Accusation::Of("3", "1")));
    tour.Arrive("btn_accusation");
    tour.Tap("btn_accusation");
    tour.Arrive("img_choose");
    tour.Tap("img_choose");
    tour.Picture("reasons");
    tour.Tap("btn_done");
    tour.Picture("report");
    tour.Tap("btn_report");
    tour.Picture("sure");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Vanish("btn_report");
    tour.Picture("reported");
}
