// One frame of a show: where 60 bones of five avatars are, out of four minutes of moves with a key in every second tick.
// Beside it the same when all keys up to that time are walked through.
#include "animaker/stage/AniPicMgr.h"
#include "animaker/stage/AniPicMgrTool.h"

#include <benchmark/benchmark.h>

namespace {

// A clip covers the ticks 0 to 179, so it takes Length + 1 = 180 of them, and the 80 clips
// together take 14,400.
constexpr int Avatars = 5, Bones = 60, Clips = 80, Length = 179, End = Clips * (Length + 1);

struct Show {
    Show() {
        std::vector<AniKey> keys;
        // Keys at 0, 2, 4 up to 178, 90 for each bone. Each bone of each clip gets its own copy of
        // them, 432,000 keys in all.
        for (int time = 0; time <= Length; time += 2)
            keys.push_back({time, {{}, Quaternion::FromAngles({float(time % 60), 0, 0})}});
        for (int bone = 0; bone < Bones; ++bone)
            bones.push_back("Bone" + ToText(bone));
        for (int i = 0; i < Clips; ++i) {
            AniClipData data;
            for (const std::string& bone : bones)
                data[bone] = AniKeys(keys);
            clips.push_back(Create<UIAniClipInfo>(Length, 1, std::move(data)));
        }
    }
    template <class Look>
    void Play(benchmark::State& state, Look look) {
        int time = 0;
        for (auto _ : state) {
            // Since 7 and 14,400 have no common factor, the time visits every tick before it
            // repeats, on keys as well as between them and in all parts of the show.
            time = (time + 7) % End;
            for (int avatar = 0; avatar < Avatars; ++avatar)
                for (const std::string& bone : bones)
                    benchmark::DoNotOptimize(look(bone, time));
        }
    }
    std::vector<std::string> bones;
    AniClips clips;
};

void ShowFrame(benchmark::State& state) {
    Show show;
    show.Play(state, [&](const std::string& bone, int time) {
        return AniPicMgrTool::GetAniRo_N(show.clips, {}, bone, time);
    });
}
BENCHMARK(ShowFrame)->Unit(benchmark::kMicrosecond);

void ShowFrameWalkedThrough(benchmark::State& state) {
    Show show;
    show.Play(state, [&](const std::string& bone, int time) {
        const AniKey *last = nullptr, *next = nullptr;
        int start = 0;
        // Each key not later than the time replaces last; the first later one becomes next and
        // ends the walk. So the work grows with the time asked for. Key times count from the start
        // of their clip, which is why start is added.
        for (const auto& clip : show.clips) {
            for (const AniKey& key : clip->data.at(bone)) {
                (start + key.time <= time ? last : next) = &key;
                if (next)
                    return AniRoPos(last->pose, next->pose, 0.5f);
            }
            start += clip->Span();
        }
        // Reached when no key is later than the time. The first key is at 0 and the time is never
        // negative, so last has been set by then.
        return last->pose;
    });
}
BENCHMARK(ShowFrameWalkedThrough)->Unit(benchmark::kMicrosecond);

} // namespace
