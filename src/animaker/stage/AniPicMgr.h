// AniPicMgr: the clips of an avatar, which play one after another.
// Not in use yet: GetAllBaseTime, GetColorID.
#pragma once

#include "animaker/stage/UIAniClipInfo.h"

class AniPicMgr final : public Record {
    DESCRIBED(AniPicMgr)
    AniPicMgr() = default;
    explicit AniPicMgr(const AniClips& clips) : uIAniClipInfos(clips) {}

    const AniClips& MItemDataList() const { return uIAniClipInfos; }
    void SetMItemDataList(const AniClips& clips) { uIAniClipInfos = clips; }
    int TotalItemCount() const { return int(uIAniClipInfos.size()); }

    void Add(const Shared<UIAniClipInfo>& clip);
    void Insert(const Shared<UIAniClipInfo>& clip, int index);
    void InsertByTime(const Shared<UIAniClipInfo>& clip, int time); // parts the one that plays then
    void Remove(const Shared<UIAniClipInfo>& clip);
    void Delect(const Shared<UIAniClipInfo>& clip) { Remove(clip); }

    int Find(const Shared<UIAniClipInfo>& clip) const; // -1: it isn't here
    Shared<UIAniClipInfo> FindInfoById(int index) const;
    Shared<UIAniClipInfo> FindInfoByTime(int time) const;                // none after the last
    int GetTimeByUIAniClipInfo(const Shared<UIAniClipInfo>& clip) const; // when it begins
    int GetAllTime() const;                                              // when the last has ended
    int GetAllBaseTime() const;                                          // if all were played whole
    int GetColorID(int time) const; // 0 to 4 for the clip that plays then; 5 after the last
    std::optional<AniRoPos> GetBoneRo(const std::string& bone, int time) const;

private:
    AniClips uIAniClipInfos;
};
