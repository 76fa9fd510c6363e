// An hour of buying, furnishing, painting, dressing and filming with a server that loses every tenth answer and falls over
// twice. Whoever taps again when they read that something didn't work has everything once, and has paid for it once.
#include "avatar/CustomManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/UICharacterController.h"
#include "commerce/shop/ShopModel.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Label.h"
#include "home/manager/SceneHomeManager.h"
#include "net/http/SharedCall.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/Words.h"
#include "tour/avatar/Cells.h"
#include "tour/building/HomeLooks.h"
#include "tour/building/HomeVisit.h"
#include "tour/hub/ClothWalk.h"
#include "tour/shows/Maker.h"

#include <unistd.h>

using engine::Touch;

// Set anew after each outage, and lifted with an empty rule before the things are counted at the
// end.
static void LoseAnswers() { MakeTrouble("any", "lose=1&every=10"); }

// The tour's own time goes faster than a server's.
static void Live(Tour& tour, double seconds) {
    tour.Wait(0);
    // Each round sleeps 10 ms of real time and runs a frame of 15 ms, so half a second takes at
    // most about 50 rounds and the tour's time runs ahead of the clock.
    for (double end = Clock::SinceStart() + seconds; Clock::SinceStart() < end; ::usleep(10000))
        engine::RunFrame(0.015);
}

// -- A patient user ----------------------------------------------------------------------------------------------------

static bool IsLinked() { return !Node::FindInWorld("ReconnetView"); }

// Taps until isDone holds, and looks at isDone before the first tap too, so a deed that is done
// already isn't tapped at all. The deed must be one that can be tapped again from the page where a
// failure leaves the user.
static void Insist(Tour& tour, const std::string& deed, const std::function<void()>& tap,
                   const std::function<bool()>& isDone) {
    constexpr int Patience = 5;
    for (int tries = 1; !isDone(); ++tries) {
        // After a fifth tap without success tries is 6, and the tour fails here instead of tapping
        // on.
        tour.Expect(tries <= Patience, deed + " never works");
        // Old words must be gone before the tap, or the wait after it would end at once with the
        // toast of the try before.
        tour.Until([] { return Words::OfToast().empty() && IsLinked(); },
                   "the words or a lost link stay", 30);
        tap();
        // Either the deed or a toast ends this wait. A toast alone doesn't count as failure: the
        // loop's condition decides whether there is another try.
        tour.Until([&] { return isDone() || !Words::OfToast().empty(); },
                   "nobody says what became of " + deed, 60);
        Log::Info(Format("{0}, {1}: {2}", deed, tries, Words::OfToast()));
        tour.Wait(1);
    }
}

// Makes a waiting call out of one with two callbacks. Both fill the answer, so the caller gets the
// reply whichever of them is called and has to judge it by its content.
static Json Ask(Tour& tour, const std::string& path, const SharedCall::Form& form = {}) {
    std::optional<Json> answer;
    SharedCall::Ask(path, form, Callback<Json>([&](const Json& reply) { answer = reply; }),
                    Callback<Json>([&](const Json& reply) { answer = reply; }));
    tour.Until([&] { return answer.has_value(); }, "no answer from " + path);
    return *answer;
}

// The first time, the server falls over before it has done it.
static void InsistInOutage(Tour& tour, const std::string& deed, const std::string& path,
                           const std::function<void()>& tap, const std::function<bool()>& isDone) {
    // The delay holds the request for four seconds. The first tap lets half a second pass before
    // it hits the server, so the deed is still pending then.
    MakeTrouble(path, "delay=4&times=1");
    bool isFirst = true;
    auto tapFirst = [&] {
        tap();
        // std::exchange gives the old value: true at the first tap, which goes on to the outage,
        // and false at each later one, which stays a plain tap.
        if (!std::exchange(isFirst, false))
            return;
        Live(tour, 0.5);
        MakeTrouble("server", "delay=1");
    };
    Insist(tour, deed, tapFirst, isDone);
    // Insist looks at the link only before a tap, so it can still be lost when the deed is done.
    tour.Until(&IsLinked, "the link stays lost", 30);
    LoseAnswers(); // it has forgotten that it does
}

// -- The hour --------------------------------------------------------------------------------------------------------

static int Money() {
    // Both amounts are added up, so a price shows in the sum whichever of them it is taken from.
    const auto& purse = *MainAccountData::Instance()->userBase;
    return purse.jb + purse.zs;
}

static void Buy(Tour& tour) {
    const std::string shelf = "UGUI/UILayerPop/ShopView/UIShop/Sheet/Centre/Main/Shelves/List/"
                              "Viewport/Content/Rows/item(Clone)/Goods/Viewport/Content/",
                      page = "UGUI/UILayerPop/ShopDetailView/UIShopDetail/Parts/",
                      got = "UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Close";
    tour.Tap("shangchengBtn");
    tour.Arrive(shelf + "3");
    tour.Wait(0.7);
    for (const char* cell : {"1", "2", "3"}) {
        auto about = [&] { return Node::FindInWorld(shelf + cell + "/About"); };
        // The shelf can still be moving or covered after the round before, so the cell is looked
        // up and tested anew until a finger gets to it.
        tour.Until([&] { return Touch::CanReach(about()).has_value(); }, "the shelf stays away");
        tour.Tap(shelf + cell + "/About");
        tour.Arrive(page + "Foot/BuyIt");
        auto buy = Node::FindInWorld(page + "Foot/BuyIt")->Get<engine::Button>();
        // The price is read from the current goods just below, so that has to wait until the
        // button is no longer busy.
        tour.Until([=] { return !buy->IsBusy(); }, "its price doesn't come");
        // The expected rest is fixed before the first tap. With 500 in the purse and a price of
        // 120 it is 380, however often Insist taps; paying twice would leave 260.
        const int rest = Money() - ShopModel::Instance()->curGoodDetail->goods_info->Price();
        Insist(
            tour, Format("buying {0}", cell), [&] { tour.Tap(page + "Foot/BuyIt"); },
            [&] { return bool(Node::FindInWorld(got)); });
        tour.Picture("bought");
        tour.Expect(Money() == rest, "it wasn't paid for once");
        tour.Tap(got);
        // Had an earlier try gone through as well, a second page of this kind would still be here
        // after the tap.
        tour.Until([=] { return !Node::FindInWorld(got); }, "it comes twice");
        if (Node::FindInWorld(page))
            tour.Tap(page + "Top/Back");
        tour.Wait(0.7);
    }
    tour.Tap("UGUI/UILayerPop/ShopView/UIShop/Top/Back");
    tour.Wait(1);
}

// Places three things, saves them through an outage and returns the looks of the home, which the
// tour compares later with what the owner and a visitor find.
static Map<std::string, std::string> Furnish(Tour& tour) {
    OpenHome(tour);
    // Row 2 comes twice, so the saved home has to keep two things of one kind apart.
    for (int row : {1, 2, 2}) {
        TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
        tour.Wait(1);
        auto offer = HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(row);
        tour.Expect(offer && Touch::Tap(&offer->ThisNode()), "nothing can be placed");
        tour.Wait(1);
        // x is row - 2, which is -1 for row 1 and 0 both times for row 2.
        StandAt(Vector3{float(row) - 2, 0, 1}, 180);
        tour.Wait(0.5);
    }
    tour.Picture("furnished");
    InsistInOutage(
        tour, "saving the home", "scene/sceneMineSave", [&] { SaveHome(tour); },
        [] { return SceneHomeManager::Instance()->IsSaved(); });
    tour.Picture("home-saved");
    // Has to be taken before LeaveHome, while the home is still open.
    auto looks = HomeLooks();
    LeaveHome(tour);
    return looks;
}

static void Paint(Tour& tour) {
    ClothWalk::Open(tour, "fe_top023");
    ClothWalk::Write(tour, "once");
    tour.Tap("createBtn");
    tour.Arrive("Create_UpladCloth");
    tour.Wait(0.5);
    // The upload page closes only when the shirt is kept, which makes its absence the sign of
    // success. The question that comes next stays open for Dress to answer.
    InsistInOutage(
        tour, "keeping the shirt", "element/elementUgcUpload", [&] { tour.Tap("confirmBtn"); },
        [] { return !Node::FindInWorld("Create_UpladCloth"); });
    tour.Arrive("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Wait(0.5);
    tour.Picture("painted");
}

// In the new shirt.
static void Dress(Tour& tour) {
    // Paint ended with this question open, so Dress can't be called without it.
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Arrive("UICharacter");
    tour.Wait(2);
    tour.Picture("wardrobe");
    auto tops = Node::FindInWorld("OldElementList");
    // Counts the labels instead of looking for one, since a shirt that was kept twice would be
    // found just as well but gives 2.
    tour.Expect(std::ranges::count(tops->GetAllBelow<engine::Label>(), "Tee by Nora",
                                   [](const auto& label) { return label->Text(); }) == 1,
                "the shirt isn't there once");
    auto shirt = Touch::Tap(FindCell("OldElementList", "Tee by Nora"));
    // A tap that fails carries its reason, which becomes the message. The error may only be read
    // when there is no value, hence the choice.
    tour.Expect(shirt.has_value(), shirt ? "" : shirt.error());
    tour.Wait(0.5);
    auto clothes = CustomManager::Instance()->testPlayer->Get<VantaClient::CombineSkinMesh>();
    tour.Until([=] { return !clothes->IsAwaiting(); }, "the shirt doesn't come");
    tour.Wait(0.5);
    tour.Picture("dressed");
    auto editor = UICharacterController::GetInstance();
    // haveChange stays set until the look is saved, so a lost answer leads to another tap on the
    // same button.
    Insist(
        tour, "saving the look", [&] { tour.Tap("saveBtn"); }, [=] { return !editor->haveChange; });
    tour.Tap("UGUI/UGUIRoot/UICharacterView/UICharacter/Top/Back");
    tour.Wait(2);
}

static void MakeLook(Tour& tour) {
    const std::string page = "UGUI/UILayerPop/SystemSetingView/Seting/";
    tour.Tap("myBtn");
    tour.Arrive("MyCenter");
    tour.Wait(2);
    tour.Tap("UGUI/UGUIRoot/UIMyCenterView/MyCenter/List/Viewport/Content/Stage/Over/Side/Scene");
    tour.Arrive("Seting");
    // The figure counts as there once Shape is gone. This is asked twice: on arrival, and again
    // after the new look is taken.
    auto stands = [=] { return !Node::FindInWorld(page + "Shape"); };
    tour.Until(stands, "nobody stands there");
    tour.Tap(page + "Foot/creatImageCard");
    tour.Arrive("NextBtn");
    tour.Wait(2);
    tour.Drag("systemMouldList", {-260, 0});
    tour.Wait(1);
    Insist(
        tour, "taking another look", [&] { tour.Tap("NextBtn"); },
        [] { return !Node::FindInWorld("systemMouldList"); });
    tour.Until(stands, "nobody stands there");
    tour.Wait(1);
    tour.Picture("one-look-more");
    tour.Tap(page + "Top/Back");
    tour.Wait(1);
}

static void Film(Tour& tour) {
    Maker::Open(tour);
    Maker::AddMove(tour, "其他");
    Maker::Tap(tour, "Panels/Editor/Tools/ChooseView/CharToCamera"); // the film is as it sees them
    Maker::Tap(tour, "Panels/Editor/Tools/ChooseView/CameraToChar");
    // The form for posting opens after the save, so its presence is the proof here, while for the
    // post itself it is the end of the stage.
    Insist(
        tour, "saving the show", [&] { Maker::Tap(tour, "Panels/Top/SaveBtn"); },
        [] { return bool(Node::FindInWorld("PostVideoForm")); });
    tour.Wait(1);
    auto form = Node::FindInWorld("PostVideoForm");
    form->GetBelow<engine::InputField>()->SetText("All at once");
    Insist(
        tour, "posting the show", [&] { Maker::Tap(tour, form->Find("Foot/Post"), "Post"); },
        [] { return !Maker::Stage(); });
    tour.Arrive("DongTainewView");
    tour.Wait(2);
    tour.Picture("posted");
}

// How many there are.
struct Things {
    int looks, paintings, shows, posts;
};
static Things Count(Tour& tour) {
    // Only page 1 is asked for, so the difference holds as long as the posts fit on it.
    auto posts = Ask(tour, PROTOCOLS::circlecircleMine, {{"page", 1}})["post_list"]["list"];
    // Paintings are a number that the server keeps; the other three are the lengths of lists.
    return {int(Ask(tour, PROTOCOLS::mouldUser)["mould_list"].Size()),
            Ask(tour, PROTOCOLS::elementUgcTimes)["ugc_times_now"].AsInt(),
            int(Ask(tour, PROTOCOLS::user_userShow, {{"uid", OwnId()}})["show_list"].Size()),
            int(posts.Size())};
}

void TourBadHour(Tour& tour) {
    SignInAs(tour, "Nora");
    // Counted before any trouble is set, as the later count comes after it is lifted: Ask doesn't
    // try again when an answer is lost.
    const Things before = Count(tour);
    LoseAnswers();
    Buy(tour);
    const auto home = Furnish(tour);
    Paint(tour);
    Dress(tour);
    MakeLook(tour);
    Film(tour);

    MakeTrouble("any", "");
    const Things now = Count(tour);
    // Each kind must have grown by exactly one. With 4 looks before, 5 now is right, while 6 is
    // reported as 2 more and 4 as 0 more.
    for (auto [what, is, was] : {std::tuple("look", now.looks, before.looks),
                                 {"painting", now.paintings, before.paintings},
                                 {"show", now.shows, before.shows},
                                 {"post", now.posts, before.posts}})
        if (is != was + 1)
            tour.Miss(Format("there isn't one {0} more, but {1}", what, is - was));
    // Signs in anew before the owner's home is compared, so that the check doesn't lean on the
    // session that built it.
    SignInAs(tour, "Nora");
    OpenHome(tour);
    tour.Wait(1);
    tour.Picture("home-again");
    CompareHome(tour, home, "the owner");
    LeaveHome(tour);
    // Must be made while Nora is signed in; after the next line OwnId would give Milo's number.
    const std::string room = "home-" + OwnId();
    SignInAs(tour, "Milo");
    EnterRoom(tour, room);
    tour.Wait(2);
    tour.Picture("for-visitors");
    CompareHome(tour, home, "a visitor");
    LeaveRoom(tour);
}
