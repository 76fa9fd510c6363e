// A saved room of 2,000 things: how long it takes to build, with its slowest frame, and a frame once it stands,
// also with 50 people who walk there. Beside it, the same models without anything that makes them things of a
// room.
#include "avatar/Classes.h"
#include "components/framework/SceneElement.h"
#include "engine/Classes.h"
#include "engine/base/Worker.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Light.h"
#include "engine/draw/Quality.h"
#include "engine/files/Content.h"
#include "engine/gfx/Graphics.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Frame.h"
#include "player/Classes.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "scene/RefreshSceneSpawn.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

namespace {

constexpr int Things = 2'000;
const std::vector<std::string> Models{"sofa", "armchair", "stool", "lamp",  "cup",  "plant",
                                      "tree", "bush",     "bench", "table", "cake", "speaker"};

// Where each thing stands.
using Plan = std::string (*)(int);
// Fifty to a row, one unit apart: thing 123 stands at "23,0,2". The 2,000 things fill 40 rows,
// with x from 0 to 49 and z from 0 to 39.
std::string InRows(int i) { return Format("{0},0,{1}", i % 50, i / 50); }
// Closer together in the middle, and all to be seen from one side.
std::string InARing(int i) {
    // The radius runs from 4 to 25.9. Since 7 and 220 have no common factor, all 220 steps come up
    // before one repeats: thing 40 gives 280 % 220 = 60 and so a radius of 10. Radii spread evenly
    // over a disc put more things on each square metre near the middle.
    const float turn = float(i) * 2.4f, radius = 4 + float(i * 7 % 220) / 10;
    return Format("{0},0,{1}", 25 + radius * std::cos(turn), 20 + radius * std::sin(turn));
}

// Each model gets one entry in element_data, and the things name their entry by its id. With the
// 12 usual models things 0, 12 and 24 are all sofas.
Shared<CustomScenesData> Document(const std::vector<std::string>& models, Plan plan) {
    auto scene = Create<CustomScenesData>();
    scene->scene_id = "full";
    scene->scene_data = Create<SceneData>();
    scene->scene_data->mfloorhights = {3};
    List<Shared<BuildsData>> things;
    for (const std::string& model : models) {
        auto entry = Create<ElementData>();
        entry->element_id = entry->model_prefab = model;
        scene->element_data.push_back(entry);
    }
    for (int i = 0; i < Things; ++i) {
        auto thing = Create<BuildsData>();
        thing->id = models[i % models.size()];
        // Build recognises the last thing by this number, so the guids must stay the plain index
        // as text.
        thing->guid = ToText(i);
        thing->pos = plan(i);
        thing->sca = "0.6,0.6,0.6"; // or they stood in each other
        things.push_back(thing);
    }
    scene->scene_data->mbuilds = {things};
    return scene;
}

// Of the main thread alone, whatever else the machine does.
double Milliseconds() {
    timespec time;
    // Time that the thread spends asleep or waiting isn't counted either, so these values can be
    // smaller than the wall time that the benchmark reports.
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    // Seconds and nanoseconds both become milliseconds: 1 s and 500,000,000 ns give 1500.
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// BeginFrame runs before the clock is read, so the returned time is that of RunFrame alone. The
// benchmark's own timing, where it is running, takes in both.
double Frame() {
    engine::Graphics::BeginFrame();
    double start = Milliseconds();
    engine::RunFrame(1.0 / 60);
    return Milliseconds() - start;
}

// The slowest frame until all of them stand.
double Build(const std::vector<std::string>& models = Models, Plan plan = &InRows) {
    // The world is emptied first, so Build can be called again and again, and anything that should
    // stand beside the things has to be created after it.
    engine::DestroyEverything();
    engine::Log::SetQuiet(true);
    engine::RegisterClasses();
    auto camera = Create<Node>("Camera");
    camera->SetPosition({25, 3, -5});
    camera->Add<engine::Camera>();
    auto spawn = Create<Node>("RefreshSceneNode")->Add<RefreshSceneSpawn>();
    spawn->Inti(Document(models, plan), {}, {.priority = true});
    double slowest = 0;
    // The thing with the highest number stands for all of them: the loop runs frames until "1999"
    // can be found. A plan or model list with which that thing never appears would keep it running
    // for ever.
    while (!SceneElement::Find(ToText(Things - 1)))
        slowest = std::max(slowest, Frame());
    return slowest;
}

// The counter keeps the worst frame of all rounds, while the benchmark reports the mean time of a
// whole build, which includes clearing away the room before it.
void SavedThingsAppear(benchmark::State& state) {
    double slowest = 0;
    for (auto _ : state)
        slowest = std::max(slowest, Build());
    state.counters["slowest frame, ms"] = slowest;
    state.SetLabel("aim: 1000 ms");
    engine::DestroyEverything();
}
BENCHMARK(SavedThingsAppear)->Unit(benchmark::kMillisecond);

void SavedThingsStand(benchmark::State& state) {
    // The room is built before the loop, so only frames of the finished room are timed.
    Build();
    for (auto _ : state)
        Frame();
    state.counters["calls"] = engine::Graphics::FrameCounts().calls;
    engine::DestroyEverything();
}
BENCHMARK(SavedThingsStand)->Unit(benchmark::kMillisecond);

constexpr int People = 50;

std::string IdOf(int person) { return Format("walker{0}", person); }

// Puts the same clothes on everybody and returns once all have finished loading. The look is
// packed twice: serialized into the map of UserInfoExt, which is then serialized into each user's
// Ext. The callers register the avatar and player classes before this.
void LetPeopleCome() {
    Protos::UserMould look;
    look.MouldGerden = 2;
    Protos::virtualSaveData& wear = look.MouldWear.Make();
    wear.HairSave = "fe_toufa10";
    // Only the first pair has to spell out its type; the bare braces after it take theirs from it.
    for (const auto& [slot, garment] :
         {std::pair{2, "fe_top006"}, {3, "fe_btm008"}, {5, "fe_sh004"}}) {
        wear.ClothSave.emplace_back().Id = slot;
        wear.ClothSave.back().StrValue = garment;
    }
    Protos::UserInfoExt shared;
    shared.Values["UserMould"] = look.Serialize();
    for (int i = 0; i < People; ++i) {
        auto user = Create<Protos::RoomUserInfo>();
        user->UserInfo.Make().UserId = IdOf(i);
        user->UserInfo->Ext = shared.Serialize();
        AiController::GetInstance()->CreateRoomUser(user, false);
    }
    auto& all = AiController::GetInstance()->All();
    // The count is checked first because any_of is false for an empty or half filled map, which
    // would end the wait before everybody is there.
    while (all.size() < People ||
           std::ranges::any_of(all, [](const auto& one) { return one.second->InLoading(); }))
        Frame();
}

// Ten times a second everybody tells where he is.
void Walk(float time) {
    Protos::SyncPush push;
    for (int i = 0; i < People; ++i) {
        Protos::SyncUserPosition place;
        // Ten to a row, two units apart, with three between the rows. The sine moves each person
        // by at most one unit to either side, and the index shifts its phase so that they don't
        // sway in step. Person 23 walks around x = 21 at z = 6.
        place.X = 15 + float(i % 10) * 2 + std::sin(time + float(i));
        place.Z = float(i / 10) * 3;
        place.RY = 90;
        place.Ani = "walk";
        // The ids must be those from LetPeopleCome, or the positions would belong to nobody in the
        // room.
        push.UserState.Make().Values[IdOf(i)] = place.Serialize();
    }
    AiController::GetInstance()->SyncPush(push);
}

void PeopleWalkAmongThem(benchmark::State& state) {
    // Has to come before the people, since Build destroys everything that is there.
    Build();
    RegisterAvatarClasses();
    RegisterPlayerClasses();
    LetPeopleCome();
    AiController::GetInstance()->StartAiNumber();
    int frame = 0;
    for (auto _ : state) {
        // Every sixth frame at 60 frames a second makes ten pushes a second; the first comes in
        // frame 6 with the time 0.1.
        if (++frame % 6 == 0)
            Walk(float(frame) / 60);
        Frame();
    }
    state.counters["calls"] = engine::Graphics::FrameCounts().calls;
    state.SetLabel("aim: 2.5 ms");
    engine::DestroyEverything();
}
BENCHMARK(PeopleWalkAmongThem)->Unit(benchmark::kMillisecond);

std::vector<std::string> ManyModels() { // as many as a full room has
    std::vector<std::string> all = engine::Content::Names("models/props/"), some;
    for (std::size_t i = 0; i < 110; ++i) {
        // Takes 110 names spread evenly over the whole list: out of 330 it picks 0, 3, 6 and so
        // on. With fewer than 110 some come up more than once. The list must not be empty, as
        // there would be no element 0 to take.
        const std::string& file = all[i * all.size() / 110];
        // Cuts the folder and the ending off: in "models/props/sofa.bin" the last slash is at 12
        // and the last dot at 17, which leaves the four characters from 13 on, "sofa".
        some.push_back(file.substr(file.rfind('/') + 1, file.rfind('.') - file.rfind('/') - 1));
    }
    return some;
}

// Called after Build, which would otherwise destroy the sun again.
void MakePhone() {
    (void)engine::Graphics::Start({.width = 2400, .height = 1080});
    engine::Quality::Now().longest = 1600;
    auto sun = Create<Node>("Sun")->Add<engine::Light>();
    sun->kind = engine::LightKind::Directional;
    sun->shadows = engine::LightShadows::Soft;
    sun->ThisNode().SetLocalAngles({42, 125, 0});
}

// What a phone's graphics chip is given, in the worst of several places and directions.
void TrianglesInAFullRoom(benchmark::State& state, Plan plan) {
    Build(ManyModels(), plan);
    MakePhone();
    RegisterAvatarClasses();
    RegisterPlayerClasses();
    LetPeopleCome();
    AiController::GetInstance()->StartAiNumber();
    Walk(0);
    auto camera = Node::FindInWorld("Camera");
    camera->Get<engine::Camera>()->fieldOfView = 50;
    // Four places with eight directions each make 32 views, and the highest count among them is
    // kept.
    int most = 0;
    for (auto _ : state)
        for (Vector3 place : {Vector3{25, 2.4f, 20}, {25, 2.4f, 6}, {25, 2.4f, -3}, {2, 2.4f, 2}})
            for (int yaw = 0; yaw < 360; yaw += 45) {
                camera->SetPosition(place);
                camera->SetAngles({12, float(yaw), 0});
                // Coarse levels come one after the other, once things are seen and stand still; too many triangles make the
                // next pictures coarser.
                for (int calm = 0; calm < 60; calm = engine::Worker::IsAnyBusy() ? 0 : calm + 1)
                    Frame();
                // Read only after 60 frames in a row without a busy worker. One busy frame sets
                // the count of calm ones back to 0, so a view may take far more than 60 frames.
                most = std::max(most, engine::Graphics::FrameCounts().triangles);
            }
    state.counters["triangles"] = most;
    state.SetLabel("aim: 1000000 triangles");
    engine::DestroyEverything();
}
// A single round already draws at least 32 times 60 frames, and the result that matters is the
// counter, not the time.
BENCHMARK_CAPTURE(TrianglesInAFullRoom, in_rows, &InRows)
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(TrianglesInAFullRoom, in_a_ring, &InARing)
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

void BareModels(benchmark::State& state) {
    engine::RegisterClasses();
    for (auto _ : state) {
        state.PauseTiming();
        // Removes the models of the round before while the timing is paused, so each round builds
        // its 2,000 into an emptied world.
        engine::DestroyEverything();
        state.ResumeTiming();
        for (int i = 0; i < Things; ++i)
            (*engine::FindAsset<engine::Model>(std::string("models/props/") +
                                               Models[i % Models.size()]))
                ->Build();
    }
    engine::DestroyEverything();
}
BENCHMARK(BareModels)->Unit(benchmark::kMillisecond);

} // namespace
