// KeyAudioClip: a piece of music under a show. Pieces follow each other from the show's start on.
#pragma once

#include "engine/sound/SoundClip.h"

namespace engine {
class WebRequest;
}

// As a saved show has it; times in seconds.
class SaveKeyAudioClip : public Record {
    DESCRIBED(SaveKeyAudioClip)
    double startTime = 0, endTime = 0;
    int index = 0;
    double continueTime = 0;
    Text path;
    double allTime = 0;
};

class KeyAudioClip : public Record {
    DESCRIBED(KeyAudioClip)
    KeyAudioClip() = default;
    KeyAudioClip(const Ref<engine::SoundClip>& clip, const std::string& address); // all of it
    explicit KeyAudioClip(float silence);
    explicit KeyAudioClip(const SaveKeyAudioClip& saved); // its sound is still to come
    Shared<SaveKeyAudioClip> Saved() const;

    Ref<engine::SoundClip> audioClip; // none in silence
    float startTime = 0, endTime = 0; // the part that is heard
    int index = 0;
    float continueTime = 0;
    std::string path; // where the sound comes from
    float alltime = 0;

    float Length() const { return endTime - startTime; }
    // Where a sound of the library is now, by its name or by the address that a show was saved with.
    static std::string Address(std::string_view path);
    // The sound that a server has sent, for the caller to end. The log says why there is none.
    static Ref<engine::SoundClip> Read(const std::string& name, const engine::WebRequest& answer);
};

// Puts one there, `at` seconds from the show's start: between the halves of the piece that plays then, or after silence
// behind the last one.
void InsertMusicAt(List<Shared<KeyAudioClip>>& pieces, const Shared<KeyAudioClip>& piece, float at);
