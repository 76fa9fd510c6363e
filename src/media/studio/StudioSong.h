// StudioSong: the song of a performance, with its words, and the microphone for whoever sings to it.
#pragma once

#include "chat/voice/SongChannel.h"
#include "chat/voice/SongRecords.h"
#include "ui/stack/UILoading.h"

namespace engine {
class Button;
class Label;
class SoundClip;
} // namespace engine
class ReadKRCFile;
class TakeSound;
enum class MusicPlayState;

class StudioSong final : public Behaviour {
    DESCRIBED(StudioSong)

    void SetSong(const std::string& songId); // "": none
    const std::string& SongId() const { return currentMusicId; }
    bool CanPlay() const { return !tracks_.empty(); } // it is there
    void MusicViewOpen();                             // the list of songs
    void SetCanChange(bool can);

    void Play(); // from its start, with its words
    void Stop();
    Listeners<> ended; // it came to its end

    // -- Singing -----------------------------------------------------------------------------------------
    void SetMicrophone(const bool& isOn); // what the user wants
    // Opens it, if the user wants and allows that. `then` hears whether they can be heard.
    void OpenMicrophone(const Callback<bool>& then);
    // Plays it, without its singer if the user sings. What it gives is the sound of the take, to which `heard` adds.
    std::unique_ptr<TakeSound> BeginTake(bool sings);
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
    void Start(bool withSinger);

    std::string currentMusicId;
    std::vector<Ref<engine::SoundClip>>
        tracks_; // with its singer, and without; none until it is there
    SongChannel channel_;
    bool hasLibrary_ = false, wantsVoice_ = true;
    bool opensList_ = false; // as soon as the library is there
    bool plays_ = false;
    Awaited loading_;

    // From the template.
    Ref<engine::Button> Music;
    Ref<engine::Label> musicName;
    Ref<ReadKRCFile> readKRCFile;
};
