// A room of 30 avatars with 60 bones each, all of them moving. An interval is one frame; beside it
// stand an empty frame and the bare numbers that any way of doing it must compute. Then how long an
// avatar takes to appear.
#include "engine/animation/Animator.h"
#include "engine/animation/SpringBones.h"
#include "engine/models/Model.h"
#include "engine/scene/Frame.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// Measures what animating a full room costs per frame and what reading and building an avatar
// costs. Room builds the scene outside the timed loops, and most benchmarks then time RunFrame
// alone. AvatarsStartAnotherClip times only the calls to Play, and the last ones time a model or
// plain arithmetic. Nodes live in one scene shared by the whole program, so it is emptied before a
// measurement. TurnAt feeds both the clips and BareNumbers, which keeps the two comparable.
constexpr int Avatars = 30, Bones = 60, Keys = 30;

std::string NameOf(int bone) { return "Bone" + ToText(bone); }

// Bones in chains of six.
std::string PathOf(int bone) {
    std::string path = NameOf(bone);
    // Walks back to the nearest multiple of six, putting each parent in front. Bone 8 becomes
    // "Bone7/Bone8", then "Bone6/Bone7/Bone8", and stops because 6 % 6 is 0.
    for (; bone % 6; --bone)
        path = NameOf(bone - 1) + "/" + path;
    return path;
}

// The bone shifts only the phase of the first angle, so bones differ from each other while the
// second angle is common to all of them. The size is the largest swing either way.
Quaternion TurnAt(int bone, int key, float size) {
    return Quaternion::FromAngles(
        {size * std::sin(key * 0.2f + bone), size * std::cos(key * 0.2f), 0});
}

// Makes one curve for each bone with 30 keys each. The last key lies at 29 / 30, so one round
// takes a little under a second.
Shared<Clip> Dance(float size) {
    auto clip = Create<Clip>();
    clip->loop = ClipLoop::Loop;
    for (int bone = 0; bone < Bones; ++bone) {
        auto curve = Create<ClipCurve>();
        // The path starts below the avatar's top node and must match the chains that Room builds,
        // or the curve would have no bone to turn.
        curve->node = PathOf(bone);
        curve->field = "rotation";
        for (int key = 0; key < Keys; ++key) {
            Quaternion q = TurnAt(bone, key, size);
            ClipKey one;
            one.at = float(key) / 30;
            one.value = {{q.x, q.y, q.z, q.w}, 4};
            one.ease = Ease::Linear;
            curve->keys.Add(one);
        }
        clip->curves.push_back(curve);
    }
    return clip;
}

class Room {
public:
    Room() {
        // Whatever an earlier benchmark left behind would otherwise be counted in the frames of
        // this one.
        DestroyEverything();
        // The state names here are the ones that SetClip and Play use below, so they have to be
        // changed together.
        auto sheet = FromJson<GraphSheet>(
            *Json::Parse(R"({"layers": [{"states": [{"name": "walk"}, {"name": "dance"}]}]})"));
        auto graph = *AnimatorGraph::Make("bench", *sheet);
        // All avatars share these two clips. Both turn the same bones, by up to 20 and up to 50,
        // so a fade has two values to mix for every bone.
        auto walk = Dance(20), dance = Dance(50);
        for (int i = 0; i < Avatars; ++i) {
            auto top = Create<Node>("avatar");
            Ref<Node> bone;
            for (int number = 0; number < Bones; ++number) {
                // The right side still sees the previous bone, which becomes the parent. Every
                // sixth bone starts a new chain at the top, and as bone 0 does so too, the empty
                // reference is never used as a parent.
                bone = Create<Node>(NameOf(number), number % 6 ? bone : top);
                bone->SetLocalPosition({0, 0.1f, 0});
            }
            auto animator = top->Add<Animator>();
            animator->SetGraph(graph);
            animator->SetClip("walk", walk);
            animator->SetClip("dance", dance);
            // Each avatar starts a thirtieth further on than the one before, so they are not all
            // in the same pose.
            animator->Play("walk", 0, float(i) / Avatars);
            animators.push_back(animator);
        }
        // One frame ahead of the measurement keeps the work of the first frame out of the timed
        // loop.
        RunFrame(0.016);
    }
    ~Room() { DestroyEverything(); }
    std::vector<Ref<Animator>> animators;
};

// The cost of a frame without any nodes, to be subtracted from the others.
void EmptyFrame(benchmark::State& state) {
    DestroyEverything();
    for (auto _ : state)
        RunFrame(0.016);
}
BENCHMARK(EmptyFrame)->Unit(benchmark::kMicrosecond);

void AvatarsMove(benchmark::State& state) {
    Room room;
    for (auto _ : state)
        RunFrame(0.016);
}
BENCHMARK(AvatarsMove)->Unit(benchmark::kMicrosecond);

void AvatarsFadeBetweenTwoClips(benchmark::State& state) {
    Room room;
    // A length of a million keeps the fade from ending during the run, so both clips stay in play
    // in every measured frame.
    for (const auto& animator : room.animators)
        animator->CrossFadeFor(1e6f, "dance");
    for (auto _ : state)
        RunFrame(0.016);
}
BENCHMARK(AvatarsFadeBetweenTwoClips)->Unit(benchmark::kMicrosecond);

void AvatarsStartAnotherClip(benchmark::State& state) {
    Room room;
    bool isDancing = false;
    for (auto _ : state) {
        // Flips before playing: the room starts with "walk", so the first round asks for "dance"
        // and each round asks for the clip that is not playing. No frame runs in between, so only
        // the 30 calls are timed.
        isDancing = !isDancing;
        for (const auto& animator : room.animators)
            animator->Play(isDancing ? "dance" : "walk");
    }
}
BENCHMARK(AvatarsStartAnotherClip)->Unit(benchmark::kMicrosecond);

// Two chains of hair each.
void AvatarsMoveWithSwingingHair(benchmark::State& state) {
    Room room;
    for (const auto& animator : room.animators) {
        auto hair = animator->ThisNode().Add<SpringBones>();
        // The children of the top node are the starts of the chains, so these two are Bone0 and
        // Bone6 with the five bones below each.
        hair->roots = {animator->ThisNode().Child(0), animator->ThisNode().Child(1)};
    }
    for (auto _ : state)
        RunFrame(0.016);
}
BENCHMARK(AvatarsMoveWithSwingingHair)->Unit(benchmark::kMicrosecond);

// Goes to Model::Load directly with the file's content. The content must hold the file, since what
// Find returns is used at once.
Ref<Model> ReadStandardAvatar() {
    const std::string name = "models/avatar/FE_standard";
    return Model::Load(name, *Content::Find(name + ".glb"))->As<Model>();
}

// An avatar of the client, read anew and built from what has been read.
void ReadAvatar(benchmark::State& state) {
    DestroyEverything();
    for (auto _ : state)
        DestroyNow(ReadStandardAvatar());
}
BENCHMARK(ReadAvatar)->Unit(benchmark::kMicrosecond);

void BuildAvatar(benchmark::State& state) {
    DestroyEverything();
    // Read once outside the loop, so that only building and destroying the nodes is timed.
    auto model = ReadStandardAvatar();
    for (auto _ : state)
        DestroyNow(model->Build());
    DestroyEverything();
}
BENCHMARK(BuildAvatar)->Unit(benchmark::kMicrosecond);

// The same poses from plain arrays into plain arrays, without anybody who could change them.
void BareNumbers(benchmark::State& state) {
    // Both arrays are flat with the bones side by side: key 5 of bone 2 is at 2 * 30 + 5 = 65.
    std::vector<Quaternion> keys(Bones * Keys), pose(Avatars * Bones);
    for (int bone = 0; bone < Bones; ++bone)
        for (int key = 0; key < Keys; ++key)
            keys[bone * Keys + key] = TurnAt(bone, key, 20);
    double time = 0;
    for (auto _ : state) {
        time += 0.016;
        for (int avatar = 0; avatar < Avatars; ++avatar) {
            // Wraps at 29 instead of 30 to leave a following key to blend with. After the first
            // step avatar 3 is at 0.016 * 30 + 3 = 3.48, which is key 3 and t = 0.48.
            float at = float(std::fmod(time * 30 + avatar, Keys - 1));
            int key = int(at);
            for (int bone = 0; bone < Bones; ++bone) {
                const Quaternion &a = keys[bone * Keys + key], &b = keys[bone * Keys + key + 1];
                float t = at - float(key);
                // Blending the four components shortens the quaternion, so it is normalised to be
                // a rotation again.
                pose[avatar * Bones + bone] =
                    Quaternion{a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.z + (b.z - a.z) * t,
                               a.w + (b.w - a.w) * t}
                        .Normalised();
            }
        }
        // Without these two the compiler could drop the loop, as nobody reads the poses.
        benchmark::DoNotOptimize(pose.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(BareNumbers)->Unit(benchmark::kMicrosecond);

} // namespace
