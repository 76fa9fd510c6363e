// The tour through the page around the user's avatar: they come there from a new show, which then stands among their
// works and opens again.
#include "avatar/stage/AvatarStage.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "media/photo/PhotoGraphForm.h"
#include "social/centre/works/PersonCenterForm.h"
#include "social/friends/FollowButton.h"
#include "tour/TourSignIn.h"
#include "tour/shows/Maker.h"
#include "ugc/create/UgcCreateForm.h"
#include "ui/mvc/GameCustomEvent.h"

// The page is the middle of a round trip: the tour leaves it for the maker, the create view and
// photo mode, and the local Arrive waits for page and avatar after each return. The works are read
// straight from the list's active cells, where "Work" marks a thing made and "More" the cell that
// makes a new one. Nothing is remembered between the steps but a count and a show's id, which
// prove that the new show is listed and opens again.
static const std::string page = "UGUI/UGUIRoot/PersonalCenterView/PersonCenterView/";

// A cell counts if it is active and its part is active too. In a row with one "More" cell, one
// "Work" cell and one hidden cell, both Count("More") and Count("Work") give 1.
static std::vector<Ref<Node>> All(const char* part) { // of the cells that show, in their order
    std::vector<Ref<Node>> all;
    for (const auto& row :
         Node::FindInWorld(page + "inforpan/Works/List")->Get<engine::ListView>()->Rows())
        for (Node* cell : row->ThisNode().Children())
            if (cell->IsActive() && cell->Find(part)->IsActive())
                all.push_back(cell->Find(part));
    return all;
}
static int Count(const char* part) { return int(All(part).size()); }
// Null when no cell shows that part. The scenes below make use of this, since the user may have
// none.
static Ref<Node> First(const char* part) {
    const auto all = All(part);
    return all.empty() ? nullptr : all.front();
}

static void Arrive(Tour& tour) {
    tour.Arrive(page + "inforpan");
    // The inner Avatar is the one that takes time: the form and its stage can be there while it is
    // still null.
    tour.Until([] { return bool(Node::FindBehaviour<PersonCenterForm>()->Avatar()->Avatar()); },
               "the avatar doesn't come");
    tour.Wait(1);
}

static void Choose(Tour& tour, const std::string& kind) {
    tour.Tap(page + "inforpan/Works/Kinds/Viewport/Content/" + kind);
    // Both parts are added up, so a kind without any works passes as long as its "More" cell
    // shows.
    tour.Until([] { return Count("Work") + Count("More") > 0; }, "nothing is listed as " + kind);
    tour.Picture(kind);
}

// Follows a fan back, and lets them go again.
static void FollowSomebodyBack(Tour& tour) {
    // This is the value of Follow() for somebody who follows the user but isn't followed back. If
    // several buttons have it, the loop ends with the last.
    constexpr int fan = 2;
    Ref<FollowButton> button;
    for (const auto& each : Node::FindInWorld(page + "settingpan")->GetAllBelow<FollowButton>())
        if (each->Follow() == fan)
            button = each;
    tour.Expect(bool(button), "the user follows all fans");
    auto number = Node::FindInWorld(page + "inforpan/Who/Follows/Count")->Get<engine::Label>();
    // The text is copied, while number goes on showing the live label. It has to change after the
    // follow and be the same again after the unfollow, so the user's follows end as they began.
    const std::string before = number->Text();
    Maker::Tap(tour, button->ThisNode().Find("NotYet"), "follow");
    tour.Until([=] { return number->Text() != before; }, "the number of follows stays");
    tour.Picture("followed");
    Maker::Tap(tour, button->ThisNode().Find("Followed"), "unfollow");
    tour.Until([=] { return number->Text() == before; }, "the number of follows stays high");
}

void TourCentre(Tour& tour) {
    SignInAsJuno(tour);
    SendMessage(GameCustomEvent::OPEN_PERSONCENTER_VIEW);
    Arrive(tour);
    tour.Picture("centre");
    for (const char* kind : {"Clothes", "Actions"})
        Choose(tour, kind);
    Maker::Tap(tour, First("Work")->Find("Picture"), "a move");
    tour.Picture("moves");

    // A new show leads back here.
    Choose(tour, "Shows");
    // Counted before the maker opens, for the comparison with before + 1 once the tour is back.
    const int before = Count("Work");
    Maker::Tap(tour, First("More"), "a new show");
    tour.Until([] { return Maker::Stage() && Maker::Stage()->aniManager; },
               "the maker stays empty");
    tour.Wait(1.5);
    Maker::AddMove(tour, "其他");
    Maker::Tap(tour, "Panels/Top/SaveBtn");
    // The id stays empty until the show is saved, so it serves as the sign that saving is over.
    tour.Until([] { return !Maker::Stage()->nowShow_id.empty(); }, "the show isn't saved", 200);
    tour.Arrive("UIPostView");
    tour.Tap("UGUI/UILayerPop/UIPostView/PostVideoForm/Top/Back");
    tour.Wait(1);
    // Copied while the stage still exists, because the tour leaves it with the next tap.
    const std::string id = Maker::Stage()->nowShow_id;
    Maker::Tap(tour, "Panels/Top/BackBtn"); // it is saved
    Arrive(tour);
    Choose(tour, "Shows");
    tour.Until([=] { return Count("Work") == before + 1; }, "the show isn't among the works");
    tour.Picture("with-the-show");

    // The new show is expected in front. The id compared below would be another one if an older
    // show came first.
    Maker::Tap(tour, First("Work")->Find("Picture"), "the show");
    // While the show opens there may be no stage yet, so Stage() is asked before its id is read.
    tour.Until([=] { return Maker::Stage() && Maker::Stage()->nowShow_id == id; },
               "the show doesn't open");
    tour.Until([] { return bool(Maker::Stage()->aniManager); }, "nobody comes onto the stage");
    tour.Wait(1.5);
    tour.Picture("opened-again");
    Maker::Tap(tour, "Panels/Top/BackBtn");
    Arrive(tour);

    Choose(tour, "Scenes");
    // Having no scene is fine, and the preview is then skipped. The "More" cell below must be
    // there in any case.
    if (auto scene = First("Work")) {
        Maker::Tap(tour, scene->Find("Picture"), "a scene");
        tour.Picture("scene");
        tour.Tap(page + "Preview/Top/Back");
        tour.Wait(0.5);
    }
    Maker::Tap(tour, First("More"), "a new scene");
    tour.Arrive("UgcCreateView");
    Maker::Tap(tour, UgcCreateForm::instanceview->ThisNode().FindDeep("Close"), "close");
    Arrive(tour);
    tour.Tap(page + "Top/Photo");
    tour.Until([] { return bool(PhotoGraphForm::Instance()); }, "photo mode stays closed");
    tour.Wait(1.5);
    PhotoGraphForm::Instance()->ClickCloseForm();
    Arrive(tour);
    tour.Picture("back-from-photos");

    tour.Tap(page + "inforpan/Who/Fans");
    tour.Wait(1.5);
    tour.Picture("fans");
    FollowSomebodyBack(tour);
    const std::string people = page + "settingpan/Box/Content/People/";
    tour.Tap(people + "Tabs/Follows");
    tour.Tap(people + "Order");
    tour.Picture("orders");
    tour.Tap(people + "Order/List/Viewport/Content/By name");
    tour.Picture("by-name");
    // Pulling the title far down closes the panel, which has to be gone before the page behind it
    // is dragged.
    tour.Drag(people + "Title", {0, -1000});
    tour.Vanish(page + "settingpan");

    tour.Drag(page + "inforpan/Who/Name", {0, 300});
    tour.Picture("pulled-up");
    // The page stands pulled up by now. This drag takes it down again, and the same drag once
    // more, after a pause, leads on to CustomRoleView.
    tour.Drag(page + "inforpan/Who/Name", {0, -400});
    tour.Wait(1);
    tour.Drag(page + "inforpan/Who/Name", {0, -400});
    tour.Arrive("CustomRoleView");
    tour.Wait(2);
    tour.Picture("dressing-up");
    SendMessage(GameCustomEvent::CLOSE_CHARACTER_VIEW);
}
