// DANAudioMananer: plays the downloaded sounds of a game from the SoundSource on its node.
#pragma once

namespace engine {
class SoundClip;
class SoundSource;
} // namespace engine

namespace DANGame {

class DANAudioMananer final : public Behaviour {
    DESCRIBED(DANAudioMananer)

    void Init(const Ref<engine::SoundClip>& clip); // which goes round and round
    void PlayClip(const std::string& name);        // once, over what plays
    void Stop();
    void Clear() { Stop(); }

private:
    Ref<engine::SoundSource> msources;
};

} // namespace DANGame
