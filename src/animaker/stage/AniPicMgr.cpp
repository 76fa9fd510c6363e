/*
 * Keeps clips in the order they play and answers what happens at a time. No start time is stored
 * here: it is the sum of the spans before a clip, so a change to one clip shifts those after it.
 * Lookups by time walk the list from the front.
 */
#include "animaker/stage/AniPicMgr.h"

#include "animaker/stage/AniPicMgrTool.h"

#include <numeric>

DESCRIBE(AniPicMgr, Record)

void AniPicMgr::Add(const Shared<UIAniClipInfo>& clip) { uIAniClipInfos.push_back(clip); }

void AniPicMgr::Insert(const Shared<UIAniClipInfo>& clip, int index) {
    uIAniClipInfos.insert(uIAniClipInfos.begin() + std::clamp(index, 0, TotalItemCount()), clip);
}

// With one clip of span 10, time 0 puts the new one before it and time 9 after it. Time 4 parts
// it: the first piece keeps ticks 0 to 4, the new clip follows, then the rest. The parted clip
// itself leaves the list, replaced by two new objects.
void AniPicMgr::InsertByTime(const Shared<UIAniClipInfo>& clip, int time) {
    int start = 0;
    for (int i = 0; i < TotalItemCount(); ++i) {
        Shared<UIAniClipInfo> there = uIAniClipInfos[i];
        if (time <= start)
            return Insert(clip, i);
        int end = start + there->Span();
        if (time < end - 1) { // after its last tick there is nothing to part
            AniClips pieces = AniPicMgrTool::SplitUIAniClipInfos(*there, time - start);
            uIAniClipInfos[i] = pieces[0];
            Insert(clip, i + 1);
            return Insert(pieces[1], i + 2);
        }
        if (time < end)
            return Insert(clip, i + 1);
        start = end;
    }
    Add(clip);
}

void AniPicMgr::Remove(const Shared<UIAniClipInfo>& clip) { uIAniClipInfos.Remove(clip); }

int AniPicMgr::Find(const Shared<UIAniClipInfo>& clip) const {
    return uIAniClipInfos.IndexOf(clip);
}

Shared<UIAniClipInfo> AniPicMgr::FindInfoById(int index) const {
    return index >= 0 && index < TotalItemCount() ? uIAniClipInfos[index] : nullptr;
}

// Spans are taken off `time` until it falls below zero: with spans 10 and 5, time 12 becomes 2,
// then -3, so the second clip plays. A negative time finds the first.
Shared<UIAniClipInfo> AniPicMgr::FindInfoByTime(int time) const {
    for (const auto& clip : uIAniClipInfos)
        if ((time -= clip->Span()) < 0)
            return clip;
    return nullptr;
}

int AniPicMgr::GetTimeByUIAniClipInfo(const Shared<UIAniClipInfo>& clip) const {
    int start = 0;
    for (const auto& other : uIAniClipInfos) {
        if (other == clip)
            return start;
        start += other->Span();
    }
    // The same answer as for the first clip; use Find to tell whether it is here at all.
    return 0;
}

int AniPicMgr::GetAllTime() const {
    return std::accumulate(uIAniClipInfos.begin(), uIAniClipInfos.end(), 0,
                           [](int sum, const auto& clip) { return sum + clip->Span(); });
}

int AniPicMgr::GetAllBaseTime() const {
    return std::accumulate(uIAniClipInfos.begin(), uIAniClipInfos.end(), 0,
                           [](int sum, const auto& clip) { return sum + clip->allTime; });
}

int AniPicMgr::GetColorID(int time) const {
    auto clip = FindInfoByTime(time);
    return clip ? Find(clip) % 5 : 5;
}

std::optional<AniRoPos> AniPicMgr::GetBoneRo(const std::string& bone, int time) const {
    auto clip = FindInfoByTime(time);
    const AniKeys* keys = clip ? clip->data.Get(bone) : nullptr;
    // From the timeline to the clip's own time: a clip that begins at 10 with `startTime` 3 is
    // asked at 12 for its time 5. Neighbouring clips aren't looked at, unlike in
    // AniPicMgrTool::GetAniRo_N.
    return keys ? keys->GetBoneRo(time - GetTimeByUIAniClipInfo(clip) + clip->startTime)
                : std::nullopt;
}
