/*
 * Fetches a voice by name and plays it on a sound source of this node, which is added when first
 * needed. A new voice silences the one before, whether it is playing or still loading.
 */
#include "tasks/guide/steps/UINewbieGuide_Voice.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "engine/sound/SoundSource.h"

DESCRIBE(UINewbieGuide_Voice, Behaviour)

void UINewbieGuide_Voice::InitVoice(const std::string& voice, float volume) {
    SetVoiceEnd();
    // "hello.mp3" becomes "hello"; a name without a dot stays whole, as substr then takes
    // everything.
    const std::string name = voice.substr(0, voice.find('.'));
    auto came = [this, name, volume](bool isThere) {
        auto clip = isThere ? ResourceManager::GetInstance()->GetAudioClip(name) : nullptr;
        if (!clip)
            return Log::Warning("新手引导Voice ab包下载：" + name + "|失败");
        auto source = ThisNode().GetOrAdd<engine::SoundSource>();
        source->SetClip(clip);
        source->volume = volume;
        source->Play();
    };
    DownLoadController::GetInstance()->AlAudioDown(name, said_.IfWanted(came), true,
                                                   DownType::voice);
}

void UINewbieGuide_Voice::SetVoiceEnd() {
    // Comes before the stop, so an answer to an earlier request is no longer wanted.
    said_.Next();
    if (auto source = Get<engine::SoundSource>())
        source->Stop();
}
