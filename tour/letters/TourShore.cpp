// The tour through what goes wrong with bottles: who comes late, letters that come late, and people who only asked
// whether to leave. The walk for two that is called "bottle" has what goes well.
#include "config/account/MainAccountData.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "social/bottles/DriftBottleController.h"
#include "social/bottles/DriftBottleThrow.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/TapPerson.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"

// Each bottle needs both its thing and its letter. For no bottles at all this is true as well, so
// it only tells something while the controller has entries for those still to come.
static bool HaveCome() {
    return std::ranges::all_of(DriftBottleController::GetInstance()->Bottles(),
                               [](const auto& one) { return one.thing && one.letter; });
}
// Concerns only the picking of bottles. It waits for the answer, so that the trouble is there
// before anybody walks to the pier.
static void MakeTrouble(const std::string& trouble) {
    engine::WebRequest::Make("POST",
                             engine::Replace(*PROTOCOLS::URL, "/api/", "/trouble/") +
                                 PROTOCOLS::bottle_bottlePick,
                             trouble, "application/x-www-form-urlencoded")
        ->SendAndWait();
}

static bool HasCard() {
    return brask::uikit::Emvc::Inst()->ViewMgr()->CheckViewExist(EnumUIView::ImageCard2View);
}

void TourShore(Tour& tour) {
    constexpr const char* key = "DriftBoxActSyncChange";
    constexpr Vector3 pier{0, 0.1f, -4}, sand{2, 0.1f, 1};
    SignInAsJuno(tour);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    Protos::SyncDriftBottleAct thrown;
    thrown.Userid = mia->id;
    mia->Enter("bottle-beach");
    // Set before Juno enters, so she meets it as something that was already so, and must not see
    // it thrown.
    mia->SetState(key, thrown);
    GoTo(tour, "bottle-beach");
    tour.Until([] { return bool(OwnPlayer()); }, "nobody arrives", 30);
    tour.Wait(3);
    auto thrower = [] { return Node::FindBehaviour<DriftBottleThrow>(); };
    tour.Expect(!thrower(), "Mia threw it before Juno came");

    WalkThere(tour, *mia, Place() + Vector3{1, 0, 1});
    // The very same state again: now that Juno is there, it has to be seen even though nothing in
    // it has changed.
    mia->SetState(key, thrown);
    tour.Until([=] { return bool(thrower()); }, "nobody throws");
    // The throw has to hang on Mia's figure, so the two nodes are compared.
    tour.Expect(&thrower()->ThisNode() != &OwnPlayer()->ThisNode(), "Juno throws for Mia");

    // Juno stays at the pier for half a second only, while the letters are slow. They arrive when
    // she is on the sand again, and then must not bring any bottles.
    MakeTrouble("delay=2&times=6");
    StandAt(pier, 180);
    tour.Wait(0.5);
    StandAt(sand, 0);
    tour.Wait(3);
    tour.Expect(!HaveCome(), "bottles come to nobody");
    // Two refusals must not keep the bottles from coming.
    MakeTrouble("refuse=500&times=2"); // two bottles are empty, to write in
    StandAt(pier, 180);
    tour.Until(&HaveCome, "no bottles come");
    WalkThere(tour, *mia, pier + Vector3{-0.7f, 0, -1});
    TapPerson(tour, mia->id);
    tour.Wait(0.5);
    tour.Expect(!HasCard(), "taps among bottles open a card");

    tour.Tap("backBtn");
    tour.Arrive("UIBack");
    tour.Tap("btn_Cance");
    // HaveCome is also true for no bottles, so their view is looked for too.
    tour.Expect(HaveCome() && Node::FindInWorld("UIDriftBottle"), "the bottles are gone");
    tour.Picture("stayed");
    // Away from the pier the same tap on Mia has to open her card, which shows that the bottles
    // alone held it back.
    StandAt(sand, 0);
    WalkThere(tour, *mia, sand + Vector3{0.7f, 0, 1});
    TapPerson(tour, mia->id);
    tour.Until(&HasCard, "Mia has no card");
    tour.Wait(0.5); // soon after the tap on her it would count as a second one
    tour.Tap("btn_close");
    tour.Until([] { return !HasCard(); }, "her card stays");
    LeaveRoom(tour);
    tour.Expect(!Node::FindInWorld("UIDriftBottle"), "bottles in the hub");
}
