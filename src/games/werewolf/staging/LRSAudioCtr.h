// LRSAudioCtr: what is said and heard in a game with wolves: each cue once at a time, and music.
//
//   LRSAudioCtr::GetInstance()->PlayAudio(LRSAudioName::wolf_open, LRSAudioCtr::Fire);
#pragma once

#include "core/Singleton.h"

namespace engine {
class SoundClip;
class SoundSource;
} // namespace engine

struct LRSAudioName {
    static constexpr const char *next_day_police = "next_day_police", *seer_open = "seer_open",
                                *seer_see = "seer_see", *wellcom = "wellcom",
                                *witch_open = "witch_open", *wolf_kill = "wolf_kill",
                                *wolf_open = "wolf_open", *day_close_bkg = "day_close_bkg",
                                *day_open_bkg = "day_open_bkg", *wolf_bkg = "wolf_bkg",
                                *yyj_bkg = "yyj_bkg", *nw_bkg = "nw_bkg", *vote = "vote",
                                *result = "result", *self_identity = "self_identity",
                                *people_win = "people_win", *wolf_win = "wolf_win",
                                *vote_begin = "vote_begin", *hunter_gun = "hunter_gun";
    static constexpr const char *SKBGM = "BGM", *SK_bgm_Enter = "bgm_Enter",
                                *SK_bgm_season_s1 = "bgm_season_s1",
                                *SK_Roundstart_Ready = "Roundstart_Ready",
                                *SK_sound_riothit1 = "sound_riothit1",
                                *SK_Roundstart_crew = "Roundstart_crew",
                                *SK_Roundstart_imposter = "Roundstart_imposter";
};

class LRSAudioCtr final : public Singleton<LRSAudioCtr> {
    DESCRIBED(LRSAudioCtr)
    enum Type { Fire = 1, Ship = 2 }; // the game whose sounds are meant

    void PlayAudio(const std::string& name, int type);
    void PlayAudioForTalk(int sit, bool isself);
    void StopAudio(const std::string& name);
    void PlayBgm(const std::string& name, int type); // does nothing while there is music
    void Reset(bool isdestory);                      // true: the music ends, too

protected:
    void Created() override;

private:
    static Ref<engine::SoundClip> Clip(const std::string& name, int type); // none: no such sound

    Ref<engine::SoundSource> BGSource;
    Map<std::string, Ref<engine::SoundSource>> audiosourceDic; // what is heard now
    std::string sentence_;                                     // the announcer's last one
    std::string nextSentence_;                                 // a cue that waits for its end
};
