// StudioSong: the song of a performance, with its words, and the microphone for whoever sings to it. Shows may also have
// pieces of music of their own, which the user hears until they choose a song.
#pragma once

#include "animaker/view/MusicMix.h"
#include "chat/voice/SongChannel.h"
#include "chat/voice/SongRecords.h"
#include "core/util/Latest.h"
#include "ui/stack/UILoading.h"

namespace engine {
class Button;
class Label;
class SoundClip;
class SoundSource;
} // namespace engine
class ReadKRCFile;
class TakeSound;
enum class MusicPlayState;

class StudioSong final : public Behaviour {
    DESCRIBED(StudioSong)

    void SetSong(const std::string& songId); // "": none
    const std::string& SongId() const { return currentMusicId; }
    bool CanPlay() const { return !tracks_.empty() || !parts_.empty(); } // something is there
    using Pieces = List<Shared<SaveKeyAudioClip>>;
    void SetPieces(const Pieces& pieces); // of the show
    const Pieces& OwnPieces() const { return pieces_; }
    void MusicViewOpen(); // the list of songs
    void SetCanChange(bool can);

    // From its start, with its words. The pieces begin anew behind the show's last tick.
    void Play(int lastTick);
    void Stop();
    Listeners<> ended; // it came to its end

    // -- Singing -----------------------------------------------------------------------------------------
    void SetMicrophone(const bool& isOn); // what the user wants
    // Opens it, if the user wants and allows that. `then` hears whether they can be heard.
    void OpenMicrophone(const Callback<bool>& then);
    // Plays the music, without its singer if the user sings, and the show's pieces from the second `from` on. Returns
    // the sound of the take, to which `heard` adds.
    std::unique_ptr<TakeSound> BeginTake(bool sings, double from, int lastTick);
    void EndTake();
    Listeners<std::string> heard; // the user's voice, in 16-bit samples, while a take runs

protected:
    void Created() override;
    void Destroyed() override;

private:
    void EnterVoiceSDK(bool isload);
    void OnVoice(const bool& joined);
    void MusicChange(const Shared<SongDetailsStruct>& song);
    void LoadSong();
    void GetSong();
    void MusicMessage(const Shared<PointSingInfo>& info, const std::string& resourceId);
    void OnHeard(const std::string& samples) { heard(samples); }
    void OnState(const MusicPlayState& state);
    void ShowName(const std::string& name);
    void Start(bool withSinger, double from, int lastTick);

    std::string currentMusicId;
    Latest song_{this};
    // With its singer, and without; none until it is there.
    std::vector<Ref<engine::SoundClip>> tracks_;
    SongChannel channel_;
    bool hasLibrary_ = false, wantsVoice_ = true;
    bool opensList_ = false; // as soon as the library is there
    bool plays_ = false;
    Awaited loading_;

    Pieces pieces_;
    std::vector<MusicMix::Part> parts_; // those that are there
    double round_ = 0;                  // seconds until they begin anew
    Latest asked_{this};                // for pieces
    Ref<engine::SoundSource> source_;   // plays them
    Awaited bringing_;

    // From the template.
    Ref<engine::Button> Music;
    Ref<engine::Label> musicName;
    Ref<ReadKRCFile> readKRCFile;
};
