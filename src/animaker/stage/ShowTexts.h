// ShowTexts: the texts that a saved show consists of. The server keeps them as they are; the maker, the studio and
// the hall write and read them. "[]" stands for nothing.
//
// What is read may come from anybody. Reading fails as a whole, with the reason, before anything is changed.
#pragma once

#include "animaker/stage/FaceShapesData.h"
#include "animaker/stage/UIAniClipInfo.h"
#include "animaker/view/KeyAudioClip.h"
#include "engine/web/WebForm.h"

class ShowTexts {
public:
    static constexpr const char* Nothing = "[]";
    static constexpr int Places = 5; // on the stage, from 0; "P1" to "P5" in some texts
    static bool IsTime(long long ticks) {
        return std::abs(ticks) < 24 * 3600 * 60;
    } // no show takes a day

    // "show_json": the clips of each avatar by its place. The last one holds what was keyed by hand.
    static std::string Poses(const Map<int, AniClips>& avatars);
    static Result<Map<int, AniClips>> ReadPoses(std::string_view text);
    // Both for a long show, which takes seconds: beside the frames. What changes meanwhile isn't in there.
    struct Written {           // in forms, since both are too long to be copied
        engine::WebForm poses; // "show_json"
        // "show": a packed file with what `first` does, for others who want to move like that.
        engine::WebForm move;
    };
    static void WriteAside(const Map<int, AniClips>& avatars, const AniClips& first,
                           const Callback<Written>& done);
    static void ReadPosesAside(std::string text, const Callback<Result<Map<int, AniClips>>>& done);
    // What was keyed by hand, as such a last clip.
    static Shared<UIAniClipInfo> ByHand(const AniClipData& data);

    // "camera"
    static std::string Camera(const AniKeys& keys);
    static Result<AniKeys> ReadCamera(const std::string& text);

    // "music": the song's id; "" is none. Older shows have pieces there, which newer ones keep in "extend".
    static std::string Music(const std::string& song);
    static Result<std::string> ReadMusic(const std::string& text);
    static Result<List<Shared<SaveKeyAudioClip>>> ReadPieces(const std::string& text);

    // "mould": how each avatar looks, by its place
    static std::string Moulds(const Map<int, std::string>& looks);
    static Result<Map<int, std::string>> ReadMoulds(const std::string& text);

    // "scene": the room's id; "" is the bare stage
    static std::string Scene(const std::string& room);
    static Result<std::string> ReadScene(const std::string& text);

    // "extend": what the others have no place for
    struct Extras {
        Map<int, FaceKeys> faces; // by the avatars' places
        List<Shared<SaveKeyAudioClip>> pieces;
    };
    static std::string Extend(const Extras& extras);
    static Result<Extras> ReadExtend(const std::string& text);
};
