// A full room: 2,000 placed things one bumps into and 50 people who walk about, with shadows on the ground,
// beside an empty one; the tour's walk "crowd" measures the whole client in such a room. Each run is a frame; the counters are microseconds of its stages. Nothing is drawn, so "Draw" is what the main
// thread does for the pictures: finding what is seen, its order, the bones, and the calls. What
// drawing costs, with each graphics level, is told by PictureAtLevel.
#include "engine/Classes.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ContactShadow.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Light.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Quality.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/gfx/Graphics.h"
#include "engine/gfx/TextureImage.h"
#include "engine/models/Model.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"

#include <benchmark/benchmark.h>

#include <chrono>

using namespace engine;

namespace {

// Measures whole frames of a room, empty or full, split by stage, and the picture at each graphics
// level. Room places the camera, things and people, lets a few frames pass, and then has
// StageTimes run and time each frame. PictureAtLevel starts real graphics off screen and loads a
// scene instead, but takes its people from PlacePeople too. The scene is shared by the whole
// program, so both empty it before and after.
constexpr int Things = 2'000, People = 50;

// A cube with edges of 1. Each side has four points of its own, 24 in all, so that the normals are
// not smoothed across the edges.
Ref<Mesh> Block() {
    std::vector<Vector3> points;
    std::vector<std::uint32_t> triangles;
    for (Vector3 side : {Vector3::Right, Vector3::Left, Vector3::Up, Vector3::Down,
                         Vector3::Forward, Vector3::Back}) {
        auto start = std::uint32_t(points.size());
        // Shifting the components round gives a direction at right angles to the side, and the
        // cross product gives the third. For Right, a is (0, 0, 1) and b is (0, 1, 0), so the
        // corners are (0.5, ±0.5, ±0.5).
        Vector3 a{side.y, side.z, side.x}, b = Vector3::Cross(a, side);
        for (Vector3 corner : {side - a - b, side - a + b, side + a + b, side + a - b})
            points.push_back(corner / 2);
        // Two triangles share the diagonal from corner 0 to 2. For the second side, which starts
        // at point 4, they are 4, 5, 6 and 4, 6, 7.
        for (std::uint32_t corner : {0, 1, 2, 0, 2, 3})
            triangles.push_back(start + corner);
    }
    auto mesh = Create<Mesh>("block");
    mesh->SetPoints(std::move(points));
    mesh->SetTriangles(0, std::move(triangles));
    mesh->ComputeNormals();
    return mesh;
}

void PlaceThings() {
    std::vector<Ref<Mesh>> meshes;
    std::vector<Ref<Material>> materials;
    // The blocks look alike but are separate meshes, so the things cannot all be taken for one and
    // the same mesh.
    for (int i = 0; i < 40; ++i)
        meshes.push_back(Block());
    for (int i = 0; i < 25; ++i)
        materials.push_back(Create<Material>("surface"));
    for (int i = 0; i < Things; ++i) {
        auto holder = Create<Node>("Thing"); // as things are placed: a model below its element
        // Two layers of 20 rows with 50 things each. Thing 1234 is in column 34, layer 1 and row
        // 4, at (3.6, 1, 3.2). The steps are shorter than a block, so neighbours overlap.
        holder->SetPosition(
            {float(i % 50) * 0.4f - 10, float(i / 1000), float(i / 50 % 20) * 0.8f});
        auto renderer = Create<Node>("Model", holder)->Add<MeshRenderer>();
        renderer->SetMesh(meshes[i % meshes.size()]);
        // Mesh and material repeat together only after 200 things, so there are 200 pairs with ten
        // things each. Thing 30 has mesh 30 and material 210 % 25 = 10.
        renderer->SetMaterials({materials[i * 7 % materials.size()]});
        renderer->ThisNode().Add<BoxCollider>();
    }
}

// Clothes are built with bones of their own. Their renderers are handed the person's bones of the
// same names instead, so that the clothes follow the person's animation.
void Wear(Node& person, const char* part) {
    auto clothes = (*FindAsset<Model>("models/avatar/" + std::string(part)))->Build(&person);
    for (const auto& renderer : clothes->GetAllBelow<SkinnedMeshRenderer>()) {
        std::vector<Ref<Node>> bones;
        // An empty bone stays in the list as an empty one. Skinning refers to bones by their
        // index, so leaving one out would shift all that follow.
        for (const Ref<Node>& bone : renderer->Bones())
            bones.push_back(bone ? person.FindDeep(bone->Name()) : Ref<Node>());
        renderer->SetBones(std::move(bones));
    }
}

std::vector<Ref<CharacterController>> PlacePeople() {
    std::vector<Ref<CharacterController>> people;
    auto sheet = Create<GraphLayer>();
    // With a single state there is nothing to change to, so everybody keeps walking. All people
    // share the one graph.
    sheet->states = {Create<GraphState>()};
    sheet->states[0]->name = "walk";
    GraphSheet graph;
    graph.clips = "models/clips";
    graph.layers = {sheet};
    auto walk = *AnimatorGraph::Make("walker", graph);
    auto body = *FindAsset<Model>("models/avatar/FE_standard");
    for (int i = 0; i < People; ++i) {
        auto person = body->Build();
        // Rows of ten. Person 23 stands at x = 3 * 1.5 - 7 = -2.5 and z = 2 * 2 + 2 = 6.
        person->SetPosition({float(i % 10) * 1.5f - 7, 0, float(i / 10) * 2 + 2});
        // The body's own hair and clothes are switched off, or they would be drawn together with
        // those put on below.
        for (const char* part :
             {"defaultToufa", "defaultShangyi", "defaultXiazhuang", "defaultXiezi"})
            person->FindDeep(part)->SetActive(false);
        for (const char* part : {"fe_toufa26", "fe_top006", "fe_btm008", "fe_sh004"})
            Wear(*person, part);
        person->Add<Animator>()->SetGraph(walk);
        person->Add<ContactShadow>();
        people.push_back(person->Add<CharacterController>());
        // The centre is at half the height of 1.7, which puts the lower end at the node's origin,
        // where the feet are.
        people.back()->SetCentre({0, 0.85f, 0});
        people.back()->SetSize(0.25f, 1.7f);
    }
    return people;
}

void PlaceCamera() {
    auto camera = Create<Node>("Camera");
    // Looks along z from in front of the rows, which start at z = 0, and slightly down.
    camera->SetPosition({0, 3, -10});
    camera->LookAt({0, 1, 4});
    camera->Add<Camera>();
    auto sun = Create<Node>("Sun")->Add<Light>();
    sun->kind = LightKind::Directional;
    sun->shadows = LightShadows::Soft;
    sun->ThisNode().SetLocalAngles({50, 30, 0});
}

// Notes when each stage is over.
class StageTimes {
public:
    using Clock = std::chrono::steady_clock;

    // The callbacks keep this pointer, so the object must neither move nor go away while frames
    // can still call them.
    StageTimes() {
        for (int stage = 0; stage < Count; ++stage)
            OnStage(Stage(stage), [this, stage] { ends_[stage] = Clock::now(); });
    }
    void Frame() {
        Graphics::BeginFrame();
        auto last = Clock::now();
        RunFrame(1.0 / 60);
        // A stage lasts from the end of the last stage that ran to its own end. A stage that did
        // not run still has an older time, gets nothing and leaves the start where it was, so the
        // next one is measured correctly.
        for (int stage = 0; stage < Count; ++stage) {
            if (ends_[stage] < last)
                continue; // no fixed step in this frame
            sums_[stage] += std::chrono::duration<double, std::micro>(ends_[stage] - last).count();
            last = ends_[stage];
        }
        ++frames_;
    }
    void Tell(benchmark::State& state) const {
        // In the order of Stage, with as many names as Count. A new stage needs its name at the
        // same place.
        constexpr const char* names[Count] = {"Input",     "FixedStep",  "PerFrame",
                                              "Animation", "Kinematics", "Late",
                                              "Layout",    "Draw",       "End"};
        // Divides by all frames, also those in which a stage did not run, so the counters add up
        // to an average frame.
        for (int stage = 0; stage < Count; ++stage)
            state.counters[names[stage]] = sums_[stage] / frames_;
    }

private:
    static constexpr int Count = int(Stage::End) + 1;
    Clock::time_point ends_[Count];
    double sums_[Count] = {};
    int frames_ = 0;
};

void Room(benchmark::State& state, bool isFull) {
    DestroyEverything();
    RegisterClasses();
    PlaceCamera();
    std::vector<Ref<CharacterController>> people;
    if (isFull) {
        PlaceThings();
        people = PlacePeople();
    }
    // Lets the work of the first frames pass before anything is noted.
    for (int i = 0; i < 3; ++i)
        RunFrame(1.0 / 60);
    StageTimes times;
    for (int frame = 0; auto _ : state) {
        ++frame;
        for (std::size_t i = 0; i < people.size(); ++i) { // round in circles
            // The direction turns by one radian in 60 frames while a person goes 2 units, which
            // makes circles with a radius of about 2. Adding i sends each person off in another
            // direction. These moves count in the benchmark's time but not in the stages, whose
            // clock starts in Frame.
            float angle = float(frame) / 60 + float(i);
            people[i]->Move(Vector3{std::sin(angle), -0.1f, std::cos(angle)} * (2.f / 60));
        }
        times.Frame();
    }
    times.Tell(state);
    // Read after the loop, so it tells of the last frame and is no average.
    state.counters["calls"] = Graphics::FrameCounts().calls;
    DestroyEverything();
}
void EmptyRoom(benchmark::State& state) { Room(state, false); }
void FullRoom(benchmark::State& state) { Room(state, true); }

// What the graphics levels save: a square with people in it, on a phone's screen. As in the client, level 0
// also has fewer pixels.
void PictureAtLevel(benchmark::State& state) {
    DestroyEverything();
    if (!Graphics::Start({Graphics::Kind::OffScreen, 2400, 1080, ""}))
        return state.SkipWithError("no picture off screen");
    RegisterClasses();
    int level = int(state.range(0));
    Quality::Now().SetLevel(level);
    Quality::Now().longest = level == 0 ? 1280 : 1600;
    LoadScene("Square");
    RunFrame(1.0 / 60);
    PlacePeople();
    // Reading a single pixel is enough to wait for the picture, so the time includes the drawing
    // itself.
    auto draw = [] {
        Graphics::BeginFrame();
        RunFrame(1.0 / 60);
        benchmark::DoNotOptimize(Graphics::Screen()->Read(0, 0, 1, 1)); // waits for the end
    };
    for (int i = 0; i < 3; ++i)
        draw();
    for (auto _ : state)
        draw();
    // Only if PICTURES names a folder is the last picture kept, for instance as level-3.png. That
    // happens after the timed loop.
    if (const char* folder = std::getenv("PICTURES"))
        (void)SavePng(Format("{0}/level-{1}.png", folder, level), *Graphics::Screen());
    DestroyEverything();
    Graphics::Stop();
}
// One run for each level from 0 to 5. Real time is used because waiting for the picture takes no
// processor time.
BENCHMARK(PictureAtLevel)->DenseRange(0, 5)->Unit(benchmark::kMillisecond)->UseRealTime();

BENCHMARK(EmptyRoom)->Unit(benchmark::kMillisecond);
BENCHMARK(FullRoom)->Unit(benchmark::kMillisecond);

} // namespace
