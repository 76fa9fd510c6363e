// The tour through the light of rooms: a sunset with mist and a glow, which the next room knows nothing of and which is
// the same when the user comes back; what graphics levels do to it and save; and the developers' panel.
#include "engine/draw/Camera.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Light.h"
#include "engine/draw/Volume.h"
#include "engine/gfx/Graphics.h"
#include "engine/video/VideoPlayer.h"
#include "hub/HomeController.h"
#include "net/http/SharedCall.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/RoomSceneController.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "scene/light/DayAndNightLightManager.h"
#include "scene/light/LightShowControll.h"
#include "scene/quality/PerformmanceTest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "util/CustomUtils.h"

#include <ctime>

// All that a document or a row can set, in words.
static std::string Light() {
    // Visits are compared by this text as a whole, so it may hold only what stays the same from
    // one visit to the next. A value that changes with time would make equal light look different,
    // and so would another order of lights.
    const auto& around = engine::Environment::Now();
    std::string text =
        Format("sky {0}, {1} from around, fog {2} to {3}", around.sky ? "there" : "none",
               EnumName(around.ambient), around.fog.on, around.fog.end);
    // Lights that are switched off are left out, since they add nothing to what one sees.
    for (const auto& light : Node::FindBehaviours<engine::Light>())
        if (light->IsRunning())
            text += Format(", light {0} {1}", light->intensity, ToText(light->ThisNode().Angles()));
    for (const auto& volume : Node::FindBehaviours<engine::Volume>())
        text += volume->effects.bloom ? ", bloom" : "";
    return text;
}

// Milliseconds of all processors for a picture as large as a phone's screen.
static double Cost() {
    auto camera = CameraController::GetInstance()->GetCamera();
    auto screen = Create<engine::RenderTexture>(2400, 1080);
    // Kept so that the old target is back before the texture is destroyed; otherwise later frames
    // would draw into something that is gone.
    auto before = engine::Graphics::Target();
    engine::Graphics::SetTarget(screen);
    auto draw = [&] {
        camera->Render();
        return screen->Read().size(); // waits for it
    };
    // Not counted: the first picture may have to prepare things that the later ones find ready.
    draw();
    // Starts at the largest value so that the first measurement replaces it. Of 30, 22 and 25
    // ticks, 22 remains: disturbances only ever add time.
    std::clock_t least = std::numeric_limits<std::clock_t>::max();
    for (int i = 0; i < 5; ++i) { // others use the machine too
        const std::clock_t start = std::clock();
        draw();
        least = std::min(least, std::clock() - start);
    }
    engine::Graphics::SetTarget(before);
    Destroy(screen);
    // Ticks to milliseconds: at 1000000 ticks a second, 25000 ticks are 25 ms.
    return 1000. * double(least) / CLOCKS_PER_SEC;
}

static std::string Visit(Tour& tour, const char* room) {
    // The user stays in the room afterwards, so callers can go on there and must call LeaveRoom
    // themselves. Place, angle and wait are the same for each room, which keeps pictures and texts
    // comparable.
    EnterRoom(tour, room);
    StandAt({0, 0, 4.2f}, 180);
    tour.Wait(2); // the sky comes later than the room
    tour.Snap(room);
    return Light();
}

static void CompareLevels(Tour& tour) {
    // The level is the index, so the loop may hold only 0, 1 and 2. The last one, 2, stays set for
    // what follows.
    double cost[3];
    for (int level : {0, 1, 2}) {
        CustomUtils::SetESetting(ESystemSetting::Quality, level);
        tour.Wait(0.2);
        tour.Snap(Format("level-{0}", level));
        cost[level] = Cost();
    }
    Log::Info(Format("a picture takes {0}, {1} and {2} ms", cost[0], cost[1], cost[2]));
    // Only the ends are compared; the middle level may lie anywhere.
    tour.Expect(cost[0] < cost[2], "low graphics save nothing");
}

static void OpenPanel(Tour& tour) {
    PerformmanceTest::Open();
    tour.Wait(0.2);
    tour.Snap("panel");
    tour.Tap("water");
    tour.Snap("without-water");
    // A second tap brings the water back, so the next picture lacks only what is tapped after it.
    tour.Tap("water");
    tour.Tap("scenes");
    tour.Tap("bloom");
    tour.Wait(0.5);
    tour.Snap("without-things");
    tour.Tap("scenes");
    tour.Tap("closeBBB");
    tour.Expect(!Node::FindInWorld("xingnengTest"), "the panel stays");
}

static void WatchTheDay(Tour& tour) {
    Visit(tour, "round-the-clock");
    auto day = Node::FindBehaviour<DayAndNightLightManager>();
    for (int hours = 0; hours < 4; ++hours) {
        // Read before the clock speeds up, so that a quick change isn't missed.
        auto phase = day->Phase();
        // Ten times as fast only while waiting; the picture is taken at normal speed again.
        engine::Clock::SetScale(10);
        tour.Until([&] { return day->Phase() != phase; }, "the time stands still", 30);
        engine::Clock::SetScale(1);
        tour.Snap(EnumName(phase));
    }
    LeaveRoom(tour);
}

// The server's document of a room, with light and places that make no sense.
static Shared<CustomScenesData> Nonsense(Tour& tour) {
    Shared<CustomScenesData> document;
    // The reply may come later and writes into the local by reference, hence the wait before the
    // document is touched.
    RefreshSceneProxy::GetRoomSceneData(
        "long-evening", Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>(
                            [&](const auto& scene, const auto&) { document = scene; }));
    tour.Until([&] { return bool(document); }, "the document doesn't come");
    // Each value strains something: 1e38 still fits a float, but ten times as much doesn't; 1e30
    // fits no integer; and a fog that starts and ends at 5 has a span of zero, by which nothing
    // can be divided.
    document->scene_data->lightRenderData = R"({
        "lightDirect": {"LightActive": true, "Intensity": 1e38, "ShadowType": 2, "Strength": -5, "NearPlane": 1e30,
                        "rotation": {"x": 1e30, "y": 0, "z": 0}},
        "envirDataSave": {"EnvirLightSource": 7, "ResolutionDrop": -3, "FogToggle": true, "FogStart": 5, "FogEnd": 5,
                          "ReflectIntensityMul": 1e38},
        "volumeData": {"weight": 1e30, "bloomDataSave": {"Active": true, "Intensity": {"Active": true, "InputValue": 1e38},
                       "SkipIterations": {"Active": true, "Value": 1e30}}}})";
    // A scale of nothing, one beyond measure and a negative one. The first list needs at least one
    // build for this.
    document->scene_data->mbuilds[0].back()->sca = "0,1e30,-1";
    // Fits a double, but becomes infinite as a float.
    document->scene_data->mfloorhights = {1e300};
    return document;
}

static void ShowNonsense(Tour& tour) {
    auto scenes = RoomSceneController::GetInstance();
    bool stands = false, isHome = false;
    // Built straight from the changed document, without going through EnterRoom, which would work
    // with the server's own.
    scenes->CreateScene(Nonsense(tour), "long-evening",
                        Callback<Ref<RefreshSceneSpawn>, Ref<LightMapSceneSpawn>>(
                            [&](const auto&, const auto&) { stands = true; }),
                        false);
    tour.Until([&] { return stands; }, "the scene doesn't stand", 30);
    tour.Wait(1);
    tour.Snap("nonsense");
    // The scene was made by hand, so it is taken down by hand, and its end is awaited before going
    // home.
    scenes->_BackOnlyScene({[&] { isHome = true; }}, false);
    tour.Until([&] { return isHome; }, "it stays");
    HomeController::GetInstance()->BackHome();
    tour.Arrive("UIHome11");
}

// From one room to the next, as invitations take people, also before the first one stands.
static void Hurry(Tour& tour, const std::string& noon) {
    auto hub = HomeController::GetInstance();
    // The short pause is meant to catch rooms still loading, the longer one those further along.
    for (double pause : {0.5, 2.0}) {
        for (const char* id : {"round-the-clock", "pit-stop", "long-evening", "quiet-water"}) {
            // Shared, because the reply's function holds a copy and may outlive this pass of the
            // loop.
            auto isAsked = std::make_shared<bool>(false);
            SharedCall::Ask("room/roomData/", {{"room_id", id}},
                            [=](const Json& reply) {
                                auto room = engine::FromJson<RoomData>(reply["room_data"]);
                                *isAsked = true;
                                // The jump waits in the callback of the way home, so the old room
                                // is left before the next one is asked for.
                                hub->BackHome1([=] { hub->JumpToRefreshScene(room); });
                            },
                            {&SharedCall::Ignore});
            tour.Until([=] { return *isAsked; }, "nobody knows that room"); // in this order
            tour.Wait(pause);
        }
        // The id is awaited first, because the page alone could still belong to one of the earlier
        // rooms.
        tour.Until([] { return std::string(RoomSync::GetInstance()->curroomid) == "quiet-water"; },
                   "the last room doesn't open", 30);
        tour.Arrive("UIRefreshScene");
        // The same place and wait as in Visit, where noon was written down.
        StandAt({0, 0, 4.2f}, 180);
        tour.Wait(2);
        tour.Snap("hurry");
        tour.Expect(Light() == noon, Format("{0}, but before it was {1}", Light(), noon));
        LeaveRoom(tour);
    }
}

static void ChangeLevelsInAShow(Tour& tour) {
    EnterRoom(tour, "rooftop");
    auto film = LightShowControll::GetInstance()->ThisNode().Get<engine::VideoPlayer>();
    // Goes up by two levels, down by one and up again, and ends at 2, the level that the visits
    // after it start with.
    for (int level : {0, 2, 1, 2}) {
        // Taken anew in each pass: at 12.3 the film has to get past 13.3. From the second pass on,
        // this also shows that it survived the change before.
        double time = film->Time();
        tour.Until([&] { return film->Time() > time + 1; }, "the show stops");
        CustomUtils::SetESetting(ESystemSetting::Quality, level);
        StandAt({0, 0, -4.8f}, 180);
        tour.Wait(0.2);
        tour.Snap(Format("show-{0}", level));
    }
    LeaveRoom(tour);
}

void TourLight(Tour& tour) {
    SignInAsJuno(tour);
    ChangeLevelsInAShow(tour);
    ShowNonsense(tour);
    std::string sunset = Visit(tour, "long-evening");
    PlayerController::GetInstance()->SetRoleEuler({0, 15, 0});
    tour.Wait(0.5);
    tour.Snap("face");
    LeaveRoom(tour);
    std::string noon = Visit(tour, "quiet-water");
    tour.Expect(!noon.contains("bloom"), "the glow goes along: " + noon);
    LeaveRoom(tour);
    Hurry(tour, noon);
    // Both visits to this room lie between ChangeLevelsInAShow and CompareLevels, so the graphics
    // level is the same for both texts. Moving either of those in between would compare different
    // settings.
    std::string again = Visit(tour, "long-evening");
    tour.Expect(again == sunset, Format("{0}, but before it was {1}", again, sunset));
    // Measures in the room where the last visit left the user; that is why LeaveRoom comes only
    // after the panel.
    CompareLevels(tour);
    OpenPanel(tour);
    LeaveRoom(tour);
    Visit(tour, "night-pier");
    LeaveRoom(tour);
    WatchTheDay(tour);
}
