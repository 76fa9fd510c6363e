// Prints where one can stand in rooms.
#include "components/framework/SceneElement.h"
#include "components/seats/SeatComponent.h"
#include "config/AppSettings.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/Physics.h"
#include "hub/HomeController.h"
#include "npc/people/NpcBinderComponent.h"
#include "player/PlayerController.h"
#include "player/CameraController.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "scene/document/BuildsData.h"
#include "tour/Tour.h"
#include "tour/Guest.h"
#include "net/http/PROTOCOLS.h"
#include "player/PlayerCamera.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "engine/gfx/Graphics.h"
#include "engine/gfx/RenderTexture.h"
#include "engine/gfx/TextureImage.h"
#include <thread>
#include <chrono>
#include "tour/TourSignIn.h"

#include <cstdio>

using engine::Physics;

// Prints a map of the room in world coordinates, then what floats or sinks, the seats, the people
// and the camera. Of the entrance only the height steers the search; the map doesn't move with its
// x and z.
static void Print(const std::string& room, Vector3 at) {
    // All layers but those of people, so that nobody who stands about counts as ground or as an
    // obstacle.
    int scene = ~engine::Layers::Mask({"player", "AIPlayer"});
    std::printf("== %s entrance %.1f %.2f %.1f\n", room.c_str(), double(at.x), double(at.y), double(at.z));
    // Steps of 0.5 are exact in a float, so both ends are reached: 69 rows of 57 places.
    for (float z = 16; z >= -18; z -= 0.5f) {
        std::printf("row %.1f", double(z));
        for (float x = -14; x <= 14; x += 0.5f) {
            // From 2 above the entrance down to 3 below it. Ground outside that span shows as x.
            auto ground = Physics::CastRay({x, at.y + 2, z}, Vector3::Down, 5, scene, engine::Triggers::Skip);
            // Ground may slope by about 25 degrees. The capsule fills the space from 0.15 to 1.75
            // above it, so it fits a standing body and doesn't touch the flat ground itself.
            bool isFree = ground && ground->normal.y > 0.9f &&
                          Physics::FindInCapsule(ground->point + Vector3::Up * 0.5f, ground->point + Vector3::Up * 1.4f,
                                                 0.35f, scene, engine::Triggers::Skip).empty();
            if (isFree)
                std::printf(" %.2f", double(ground->point.y));
            else
                std::printf(" x");
        }
        std::puts("");
    }
    for (const auto& thing : Node::FindBehaviours<SceneElement>()) {
        // The box starts inside out. A thing without renderers leaves it so, and is passed over
        // below together with what is taller than 12.
        float low = 1e9f, high = -1e9f;
        for (const auto& renderer : thing->ThisNode().GetAllBelow<engine::Renderer>()) {
            auto box = renderer->Bounds();
            low = std::min(low, box.low.y);
            high = std::max(high, box.high.y);
        }
        if (high < low || high - low > 12)
            continue;
        Vector3 p = thing->ThisNode().Position();
        // Stands for no ground found; the test against -90 below relies on it.
        float ground = -99;
        // Starts 0.5 above the bottom, so that ground into which the thing has sunk is found too.
        // Its own colliders don't count, and of the others the highest does: with hits at 0 and
        // 0.45 it stands on 0.45.
        for (const auto& hit : Physics::CastRayAll({p.x, low + 0.5f, p.z}, Vector3::Down, 6, scene, engine::Triggers::Skip))
            if (hit.collider->ThisNode().GetAbove<SceneElement>() != thing)
                ground = std::max(ground, hit.point.y);
        // Gaps up to 0.06 pass. A bottom at 1.3 over ground at 1 prints 0.30; a sunken thing
        // prints a negative number.
        if (ground > -90 && std::abs(low - ground) > 0.06f)
            std::printf("thing %s at %.1f %.2f %.1f: %.2f over the ground, %.1f high\n", thing->buildsData->id.c_str(), double(p.x), double(p.y), double(p.z),
                        double(low - ground), double(high - low));
    }
    for (const auto& seat : Node::FindBehaviours<SeatComponent>()) {
        // A seat has to lie below a SceneElement with its buildsData, which give it its name here.
        auto element = seat->ThisNode().GetAbove<SceneElement>();
        Vector3 p = seat->ThisNode().Position();
        std::printf("seat %s %s at %.1f %.2f %.1f yaw %.0f\n", element->guid.c_str(), element->buildsData->id.c_str(),
                    double(p.x), double(p.y), double(p.z), double(seat->ThisNode().Angles().y));
    }
    for (const auto& npc : Node::FindBehaviours<NpcBinderComponent>()) {
        Vector3 p = npc->ThisNode().Position();
        std::printf("npc at %.1f %.2f %.1f\n", double(p.x), double(p.y), double(p.z));
    }
    Vector3 c = CameraController::GetInstance()->GetCamera()->ThisNode().Position();
    std::printf("camera %.1f %.1f %.1f\n", double(c.x), double(c.y), double(c.z));
}

// SETTING_LOOKS="room:x,z,yaw ...": what one would see first from there
static void Looks(Tour& tour) {
    // The room they are in. Entries for the same room that follow each other share one visit, so
    // it pays to keep them together in the setting.
    std::string now;
    for (const std::string& look : AppSettings::GetList("looks")) {
        auto parts = engine::Split(look, ":");
        auto n = engine::Split(parts.at(1), ",");
        // In "rooftop:1.5,-2,90" f(0) is x, f(1) is z and f(2) the yaw. A number too few makes
        // at() throw.
        auto f = [&](int i) { return engine::ToFloat(n.at(i)); };
        if (now != parts[0]) {
            if (!now.empty()) {
                HomeController::GetInstance()->BackHome();
                tour.Arrive("UIHome11", 30);
            }
            GoTo(tour, now = parts[0]);
            tour.Wait(2);
            const std::string slides = "UGUI/UILayerPop/UICarouselChartView/CarouselChart/Box/Foot/";
            // Looked for once on arrival, and skipped in rooms where the slides don't show.
            if (Node::FindInWorld(slides + "btn_right"))
                for (const char* button : {"btn_right", "btn_right", "btn_finish"})
                    tour.Tap(slides + button);
        }
        auto player = PlayerController::GetInstance();
        // The setting has no height, so they start 0.3 above where they are now.
        player->SetRolePosition(Vector3(f(0), player->GetRolePosition().y + 0.3f, f(1)));
        player->SetRoleEuler({0, f(2), 0});
        Watcher::Dispatch(MessageTypes::camerastartpos);
        tour.Wait(1);
        tour.Picture(look);
    }
}

// Words go through ToFloat as well, to keep the places: in "7,1,0,2,90,sitdown" x is n[1] and the
// clip words[5]. Callers don't read the numbers made from words.
static std::vector<float> Numbers(const std::string& text) {
    std::vector<float> all;
    for (const std::string& part : engine::Split(text, ","))
        all.push_back(engine::ToFloat(part));
    return all;
}

// SETTING_COVERS="room:camera x,y,z,pitch,yaw,fov:id,x,y,z,yaw,clip;id..."
static void Covers(Tour& tour) {
    // Kept over all covers, so that somebody who appears in several is created and dressed once,
    // and merely enters again.
    std::map<std::string, Ref<Guest>> guests;
    for (const std::string& cover : AppSettings::GetList("covers")) {
        auto parts = engine::Split(cover, ":");
        GoTo(tour, parts[0]);
        auto people = engine::Split(parts.at(2), ";");
        for (const std::string& one : people) {
            std::string id = engine::Split(one, ",")[0];
            // "me" is the player, who needs no guest.
            if (id == "me")
                continue;
            if (!guests.contains(id)) {
                guests[id] = Create<Guest>(*PROTOCOLS::URL, "Model" + id);
                guests[id]->DressLike(id);
            }
            guests[id]->Enter(parts[0]);
        }
        tour.Wait(1);
        for (const std::string& one : people) {
            auto words = engine::Split(one, ",");
            auto n = Numbers(one);
            if (words[0] == "me")
                continue;
            Ref<Ai> person;
            // A guest enters first and gets a figure here later; it can be posed once it is there
            // and has loaded.
            tour.Until([&] { person = AiController::GetInstance()->GetAi(guests[words[0]]->id); return person && !person->InLoading(); }, "nobody comes", 20);
            if (words[5] == "sitdown" || words[5] == "sitGround")
                person->ThisNode().SetPosition({n[1], n[2], n[3]});
            person->IsStopUpdata = person->IsAnimatorStopUpdata = true;
            person->ThisNode().SetPosition({n[1], n[2], n[3]});
            person->ThisNode().SetAngles({0, n[4], 0});
            person->SetSyncAniState(words[5]);
        }
        auto follower = CameraController::GetInstance()->GetPlayerCamera();
        // Off while the camera is placed by hand, or following the player would move it away. It
        // comes back on before they leave the room.
        follower->SetEnabled(false);
        auto camera = CameraController::GetInstance()->GetCamera();
        auto c = Numbers(parts[1]);
        camera->ThisNode().SetPosition({c[0], c[1], c[2]});
        camera->ThisNode().SetAngles({c[3], c[4], 0});
        // Reckoned in the camera's own space, so the camera has to be in place before. A "me" at
        // the head of the people overrides it; further down the list it has no effect.
        PlayerController::GetInstance()->SetRolePosition(camera->ThisNode().PointToWorld({1.2f, -1.2f, -0.6f}));
        if (people[0].starts_with("me")) {
            auto n = Numbers(people[0]);
            PlayerController::GetInstance()->SetRolePosition({n[1], n[2], n[3]});
            PlayerController::GetInstance()->SetRoleEuler({0, n[4], 0});
        }
        // Keeps the old field of view, which is put back after the pictures.
        float field = std::exchange(camera->fieldOfView, c[5]);
        // Gives the room 2 seconds of the tour and, on top, at least 0.8 seconds of real time in
        // which other threads can get on.
        for (int i = 0; i < 40; ++i) {
            tour.Wait(0.05);
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
        }
        auto screen = Create<engine::RenderTexture>(2400, 1080);
        for (const char* more : {"a", "b", "c"}) {
            tour.Wait(1.3);
            // The former target returns right after the one render, so that later frames don't
            // land in this picture.
            auto before = engine::Graphics::Target();
            engine::Graphics::SetTarget(screen);
            camera->Render();
            engine::Graphics::SetTarget(before);
            (void)engine::SavePng("/tmp/world/cov/" + parts[0] + "-" + more + ".png", *screen);
        }
        Destroy(screen);
        camera->fieldOfView = field;
        follower->SetEnabled(true);
        for (auto& [id, guest] : guests)
            guest->Leave();
        HomeController::GetInstance()->BackHome();
        tour.Arrive("UIHome11", 30);
    }
}

// Does one job a run: covers go before looks, and looks before the map of the rooms in arrivals.
// With none of them set it just signs in.
void TourGround(Tour& tour) {
    SignInAsJuno(tour);
    if (!AppSettings::GetList("covers").empty())
        return Covers(tour);
    if (!AppSettings::GetList("looks").empty())
        return Looks(tour);
    for (const std::string& room : AppSettings::GetList("arrivals")) {
        GoTo(tour, room);
        tour.Wait(3);
        // Nobody has moved the player since they came, so their position serves as the entrance.
        Print(room, PlayerController::GetInstance()->GetRolePosition());
        HomeController::GetInstance()->BackHome();
        tour.Arrive("UIHome11", 30);
    }
}
