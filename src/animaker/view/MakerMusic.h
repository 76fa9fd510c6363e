// MakerMusic: what a show sounds like: one song from its start on, and pieces of music one after another. Pieces lie in a
// row of the timeline, where they can be chosen, cut and moved on; the song has a row of its own.
#pragma once

#include "animaker/view/KeyAudioClip.h"
#include "animaker/view/MakerTimeline.h"
#include "chat/voice/SongChannel.h"
#include "chat/voice/SongRecords.h"
#include "engine/base/Worker.h"
#include "engine/ui/Visual.h"

#include <set>

namespace engine {
class Label;
class SoundSource;
} // namespace engine
class MusicMix;
class UIAnimationMaker;

class MakerMusic final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(MakerMusic)
    MakerMusic();
    ~MakerMusic() override;
    using Pieces = List<Shared<KeyAudioClip>>;

    void Init(const Ref<UIAnimationMaker>& view);

    // -- The song --------------------------------------------------------------------------------------------
    void EnterVoiceSDK(bool isload = false); // its library knows the songs
    void ChooseSong();
    void MusicChange(const Shared<SongDetailsStruct>& song);
    void SetNowShowMusic(const std::string& songId);
    const std::string& NowShowMusic() const { return nowShowMusic; }

    // -- Pieces ------------------------------------------------------------------------------------------------
    const Pieces& KeyAudioClips() const { return keyAudioClips; }
    void SetKeyAudioClips(const Pieces& pieces); // their sounds come by themselves
    bool IsWhole() const;                        // all that is to be heard is here
    bool IsLoading() const { return (IsSongMissing() && isSongComing_) || !loading_.empty(); }
    void LoadMissing();                     // once more
    int LastTick() const;                   // of what is heard
    void AddMusic(const std::string& name); // of the server's list
    void InsertMusic(const Shared<KeyAudioClip>& piece, int tick);
    int Next() const { return next_; } // the tick of what the user adds
    void SetNext(int tick) { next_ = tick; }
    void RefreshMusicView();
    void PickOnMusicMove(const Shared<KeyAudioClip>& piece); // a second time: none is chosen
    void Forget();
    bool CopyAudioClip(); // false: nothing was chosen
    bool PauseAudioClip();
    bool DelectAudioClip();
    void ForgetCopy() { haschooseKeyAudioClip = nullptr; }

    // -- Sound ---------------------------------------------------------------------------------------------------
    void MusicPlay(int tick);
    void PlayMusicStep(int tick); // a moment of it
    void StopIEMusic();
    void MusicPlayStop();
    std::vector<float> ReadMusic(long frame, int frames);

    // How loud a sound is, 120 values a second from 0 to 1; none until that is known.
    const std::vector<float>* Wave(const Ref<engine::SoundClip>& clip);

    void OnPointerClick(const engine::PointerEvent&) override; // where nothing lies

protected:
    void Destroyed() override;

private:
    void OnVoice(const bool& joined);
    void OnLibrary(bool isThere);
    void LoadSong();
    bool IsSongMissing() const { return !song_ && !nowShowMusic.empty(); }
    void MusicMessage(const PointSingInfo& info, const std::string& resouseid);
    void ShowSong();
    void LoadSound(const std::string& path);
    void Place();
    void Changed();
    void Show(const Ref<Node>& block, const Shared<KeyAudioClip>& piece);
    std::unique_ptr<MusicMix> Mix() const;
    void Play(int tick, long end); // a frame of the sound

    Ref<UIAnimationMaker> view_;
    Pieces keyAudioClips;
    Shared<KeyAudioClip> chooseKeyAudioClip, haschooseKeyAudioClip; // chosen and copied
    int next_ = 0;
    std::string nowShowMusic;
    Shared<SongDetailsStruct> musicdata;
    Ref<engine::SoundClip> song_;
    SongChannel channel_;
    bool hasLibrary_ = false;
    bool opensList_ = false;                     // as soon as the library is there
    bool isSongComing_ = false;                  // or the library that has it
    std::set<std::string> loading_;              // sounds, by their paths
    std::vector<Ref<engine::SoundClip>> sounds_; // also of pieces that are gone again

    Ref<engine::SoundSource> audioSource;
    std::unique_ptr<MusicMix> film_; // while one is taken

    engine::Worker worker_;
    Map<std::string, std::vector<float>> waves_; // by the sounds' names
    std::vector<Ref<Node>> blocks_;
    Ref<Node> MusicParItem, Hint, Song;
    Ref<engine::Label> GeQu;
};

// One end of a piece.
class UIAniMusicPicMove final : public BlockEnd {
    DESCRIBED(UIAniMusicPicMove)
    void Init(const Ref<MakerMusic>& row, const Shared<KeyAudioClip>& piece);

private:
    float Tick() const override;
    void SetTick(float tick) override;

    Ref<MakerMusic> row_;
    Shared<KeyAudioClip> piece_;
};

// How loud the sound is. Only the part in sight is drawn.
class MakerWave final : public engine::Visual {
    DESCRIBED(MakerWave)
    void Show(const Ref<MakerMusic>& row, const Ref<UIAnimationMaker>& view,
              const Ref<engine::SoundClip>& clip, float startTime);

protected:
    void Draw(engine::Paint& paint) override;

private:
    Ref<MakerMusic> row_;
    Ref<UIAnimationMaker> view_;
    Ref<engine::SoundClip> clip_;
    float start_ = 0;
};
