// The tour through the ways into rooms and out again: two chosen at once, one given up, one whose scene comes as
// a bundle.
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "engine/device/AssetPacks.h"
#include "engine/files/Files.h"
#include "hub/HomeController.h"
#include "net/http/PROTOCOLS.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/RoomSceneController.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ugc/SceneDetailsController.h"

// Mia fetches the room's record and the user's client jumps with it. It doesn't wait for the room,
// which lets the callers choose another one while this one is loading. With otherScene the room
// stays a real one and only its scene is replaced.
static void Choose(const Ref<Guest>& mia, const char* id, const char* otherScene = nullptr) {
    auto room =
        engine::FromJson<RoomData>(mia->Ask("room/roomData/", {{"room_id", id}})["room_data"]);
    if (otherScene)
        room->scene_hp = otherScene;
    HomeController::GetInstance()->JumpToRefreshScene(room);
}
// Being in a room isn't enough where two were chosen: the id tells whether it is the right one.
static bool IsIn(const std::string& id) {
    return RoomSync::GetInstance()->IsInRoom() &&
           std::string(RoomSync::GetInstance()->curroomid) == id;
}
// Waits for three things in turn: the user is out, the home screen is there, and the loading view
// is gone. The next choice then starts from the same state as the first one did.
static void GoHome(Tour& tour) {
    HomeController::GetInstance()->BackHome();
    tour.Until([] { return !RoomSync::GetInstance()->IsInRoom(); }, "nobody gets out");
    tour.Arrive("UIHome11");
    tour.Until([] { return !Node::FindInWorld("LoadView"); }, "the loading view stays");
}

// A scene of one's own, without a room around it: as a document and as a bundle.
static void ShowAlone(Tour& tour) {
    auto scenes = RoomSceneController::GetInstance();
    for (const char* id : {"cloudtop-cafe", "pit-stop"}) {
        // The callbacks in this loop write to locals by reference, so the waits have to see them
        // called before the pass ends and the locals go.
        Shared<CustomScenesData> document;
        RefreshSceneProxy::GetRoomSceneData(
            id, Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>(
                    [&](const auto& scene, const auto&) { document = scene; }));
        tour.Until([&] { return bool(document); }, "the document doesn't come");
        bool stands = false;
        scenes->CreateScene(document, id,
                            Callback<Ref<RefreshSceneSpawn>, Ref<LightMapSceneSpawn>>(
                                [&](const auto&, const auto&) { stands = true; }),
                            false);
        tour.Until([&] { return stands; }, "the scene doesn't stand", 30);
        tour.Wait(1);
        tour.Snap(std::string("alone-in-") + id);
        // The scene stands without a connection to a room, so RoomSync must still say that the
        // user is in none.
        tour.Expect(!RoomSync::GetInstance()->IsInRoom(), "the others are there");
        bool isHome = false;
        scenes->_BackOnlyScene({[&] { isHome = true; }}, false);
        // The callback alone doesn't end the pass: the loading view has to be gone too, or it
        // would lie over the next scene.
        tour.Until([&] { return isHome && !Node::FindInWorld("LoadView"); }, "it stays");
    }
    auto lost = Create<CustomScenesData>();
    lost->scene_hp = "lost"; // the content server has no such scene
    // The callback is left empty, since what is expected shows on the screen: a hint, no loading
    // view, and home again.
    scenes->CreateScene(lost, "lost", {}, false);
    tour.Arrive("UniversalHnit");
    tour.Until([&] { return !Node::FindInWorld("LoadView"); }, "the loading view stays");
    tour.Arrive("UIHome11");
}

// Another one is chosen while the first is on its way, or stands already. Some have the engine's scene for themselves.
static void ChangeMind(Tour& tour, const Ref<Guest>& mia) {
    // The pairs form a ring, so each of the three rooms is given up once and chosen second once
    // per pause. With two pauses that makes six changes.
    const std::pair<const char*, const char*> ways[] = {
        {"pit-stop", "greenhouse"}, {"greenhouse", "cloudtop-cafe"}, {"cloudtop-cafe", "pit-stop"}};
    // After 0.3 s the first room is meant to be still on its way, after 4 s to be standing.
    for (double pause : {0.3, 4.0})
        for (const auto& [first, second] : ways) {
            Choose(mia, first);
            tour.Wait(pause);
            Choose(mia, second);
            tour.Until([&] { return IsIn(second); }, "the second room doesn't open", 30);
            tour.Arrive("UIRefreshScene");
            tour.Wait(1);
            tour.Snap(Format("{0}-after-{1}", second, first));
            // Asked again a second after the second room opened, since a first one that finishes
            // late could still take its place or stand beside it. Exactly one spawn may be left.
            tour.Expect(IsIn(second) && Node::FindBehaviours<RefreshSceneSpawn>().size() == 1,
                        "there are two rooms");
            GoHome(tour);
        }
}

// The store brings a room's things in a pack. Whoever doesn't want to wait gets out, and isn't pulled in later.
static void WaitForTheStore(Tour& tour, const Ref<Guest>& mia) {
    auto pack = Create<CFG_Vantor_Google_Package>();
    pack->package_name = "scenes"; // any folder will do
    pack->is_full = "1";
    // The table belongs to the whole program, so the made-up entry is taken out again at the end.
    auto& packs = CfgManager::Instance().dic_vantor_google_package;
    packs["lantern-lake"] = pack;
    // Sets the switch and keeps its old value in one step, for putting it back below.
    auto usesPacks = std::exchange(GameDefine::LoadFromGoogleSubpackage, true);
    // A reference and not a copy: the folder and the seconds set here reach the store that the
    // client asks, and so does the clearing at the end.
    auto& store = engine::AssetPacks::Pretend();
    store.folder = engine::Files::ContentFolder();
    store.seconds = 4;
    // Called twice, and each time the record is asked for anew, so the second try shares nothing
    // with the one that was given up.
    auto enter = [&] {
        SceneDetailsController::GetInstance()->ToSceneByGoogle(
            engine::FromJson<RoomData>(
                mia->Ask("room/roomData/", {{"room_id", "lantern-lake"}})["room_data"]),
            1);
    };
    enter();
    tour.Arrive("closeBtn");
    tour.Wait(1);
    tour.Snap("waiting-for-the-store");
    tour.Tap("closeBtn");
    tour.Arrive("UIHome11");
    // The pack takes 4 s, and 5 s more pass after the user has left. It has come by the time of
    // the check, and the user must still be at home without a loading view.
    tour.Wait(5);
    tour.Expect(!RoomSync::GetInstance()->IsInRoom() && !Node::FindInWorld("LoadView"),
                "the pack pulls the user in");
    // The same way once more, this time without giving up, now that the pack is there.
    enter();
    tour.Until([] { return IsIn("lantern-lake"); }, "the pack that has come isn't used", 30);
    GoHome(tour);
    // Put back only after the user is home, as the way into the room depends on it.
    GameDefine::LoadFromGoogleSubpackage = usesPacks;
    packs.erase("lantern-lake");
    store = {};
}

void TourScenes(Tour& tour) {
    SignInAsJuno(tour);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    Choose(mia, "moon-garden");
    // A tenth of a second, so that the second choice falls into the loading of the first.
    tour.Wait(0.1);
    Choose(mia, "cloudtop-cafe");
    tour.Until([] { return IsIn("cloudtop-cafe"); }, "the second room doesn't open", 30);
    tour.Wait(1);
    // Searched for by name in the whole world, since anything left of the first room would stand
    // inside the second.
    tour.Expect(!Node::FindInWorld("fountain"), "the first room is there too");
    tour.Snap("second-of-two");
    GoHome(tour);

    // In the client's time, as others may hold up real time.
    const double start = Clock::SinceStart();
    // This room was opened a moment ago, so its things are on the device and the time holds the
    // opening without a download. Asking for the record is counted in, as the clock starts before
    // it.
    Choose(mia, "cloudtop-cafe");
    tour.Until([] { return IsIn("cloudtop-cafe"); }, "it doesn't open again", 30);
    const double seconds = Clock::SinceStart() - start;
    Log::Info(Format("the room opened in {0} s", engine::ToFixed(seconds, 2)));
    tour.Expect(seconds < 2, "what is on the device opens slowly");
    GoHome(tour);

    Choose(mia, "moon-garden");
    // Waits until part of the room exists, so that giving up has something to clear away and
    // doesn't merely stop a download.
    tour.Until([] { return bool(RefreshSceneController::GetInstance()->refreshScene); },
               "nothing is built");
    LoadController::GetInstance()
        ->ExitLoad(); // as its button does, which is there for a moment only
    tour.Until([] { return !Node::FindInWorld("LoadView"); }, "the loading view stays");
    tour.Arrive("UIHome11");
    // Two seconds in which a load that wasn't really stopped would still open the room.
    tour.Wait(2);
    tour.Expect(!RoomSync::GetInstance()->IsInRoom(), "the room opens all the same");
    tour.Snap("given-up");

    // Dressed before she goes in, so the user meets her in these clothes from the start.
    mia->DressLike("103");
    for (const char* id : {"pit-stop", "greenhouse"}) { // with light maps, and without
        mia->Enter(id);
        mia->Walk({1.5f, 0, 1.2f});
        Choose(mia, id);
        tour.Until([&] { return IsIn(id); }, "the bundle's room doesn't open", 30);
        tour.Arrive("UIRefreshScene");
        Ref<Ai> other;
        tour.Until(
            [&] {
                // There is no figure for Mia at first, then one that is still loading. Both count
                // as not seen yet, and the null is checked before the figure is asked.
                other = AiController::GetInstance()->GetAi(mia->id);
                return other && !other->InLoading();
            },
            "who was there before isn't seen");
        StandAt({0, 0, 2.6f}, 160);
        tour.Wait(1);
        tour.Snap(id);
        // The other direction: Mia's side must have had a position from the user.
        tour.Expect(mia->positions.contains(OwnId()), "the others don't see who comes");
        GoHome(tour);
        tour.Expect(!LightSceneController::GetInstance()->IsLightScene(), "it isn't left");
    }
    // She leaves the room but isn't destroyed, because the choices below still ask for their
    // records through her. Only ShowAlone does without her.
    mia->Leave();
    Choose(mia, "greenhouse", "lost"); // the content server has no such scene
    tour.Arrive("UniversalHnit");
    tour.Snap("no-scene");
    tour.Until([] { return !Node::FindInWorld("LoadView"); }, "the loading view stays");
    tour.Arrive("UIHome11");
    tour.Snap("home-again");
    ChangeMind(tour, mia);
    WaitForTheStore(tour, mia);
    Destroy(mia);
    ShowAlone(tour);
}
