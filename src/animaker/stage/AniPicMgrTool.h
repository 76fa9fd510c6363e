// AniPicMgrTool: poses out of clips, clips out of clips, and both as texts.
#pragma once

#include "animaker/ClassAniBtn.h"
#include "animaker/stage/UIAniClipInfo.h"

// A key of a ready-made move: it may turn a bone, move it, or both.
struct AniDate {
    int time = 0;
    Vector3 pos;
    Quaternion ro;
    bool hasPos = false, hasRo = false;
};
using AniDates = Map<std::string, std::vector<AniDate>>; // by the bones' names

// What a clip does with one bone.
struct BoneClipAniRoPos {
    const AniKeys* datas = nullptr; // none: nothing
    int startTime = 0, endTime = 0; // -1: without an end
};

// A key, and when it comes on the avatar's timeline.
struct BoneAniRoPosTime {
    const AniRoPos* aniRoPos = nullptr;
    int time = 0;
};

class AniPicMgrTool {
public:
    static EAniBodyPart EAniBodyPartByName(std::string_view bone);

    // -- Poses ---------------------------------------------------------------------------------------
    // All clips of an avatar in their order, for one bone. None when it has no key anywhere.
    static std::optional<AniRoPos> GetAniRo_N(const std::vector<BoneClipAniRoPos>& clips, int time);
    // The same for a list of clips and what was keyed by hand after them.
    static std::optional<AniRoPos> GetAniRo_N(const AniClips& clips, const AniClipData& base,
                                              const std::string& bone, int time);
    static std::optional<AniRoPos> GetBoneRo(const BoneAniRoPosTime& last,
                                             const BoneAniRoPosTime& next, int time);

    // -- Clips ---------------------------------------------------------------------------------------
    static Shared<UIAniClipInfo> Clone(const UIAniClipInfo& clip);
    static AniClips Clone(const AniClips& clips);
    static bool AreSame(const AniClips& some, const AniClips& others); // see AniKeys::IsSame
    static Shared<UIAniClipInfo> Clone(const UIAniClipInfo& clip,
                                       float value); // 2: as long as it is
    // The keys up to `offset` ticks after its start, and those after them.
    static AniClips SplitUIAniClipInfos(const UIAniClipInfo& clip, int offset);
    // Sets keys of the bones that the clip knows. `all`: those without a pose lose theirs.
    static void AddAniRoPos(const Map<std::string, AniRoPos>& poses, int time, AniClipData& target,
                            bool all);
    static int GetAllTimeByAniClipData(const AniClipData& data); // its last key

    // -- Texts ---------------------------------------------------------------------------------------
    static std::string AniClipDataToString(const AniClipData& data);
    static Result<AniClipData> StringToAniClipData(std::string_view text);
    // The file of a move. `ticks`: how many make one of its times; 2 in the library, 1 in what people made.
    static std::string ACDToDicToStr(const AniClips& clips);
    static Result<AniDates> ReadMove(const std::string& json, int ticks);
};
