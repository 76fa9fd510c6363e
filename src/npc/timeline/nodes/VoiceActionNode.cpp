/*
 * Plays a list of sounds in turn on a source of its own, everywhere or around a box. OnStart
 * builds the source and hands it to taken, then PlayVoices downloads, loads and plays one name
 * after the other. isThere_ carries the download's answer from the callback to the waiting
 * routine. With playMode 1 End is never called; otherwise it follows the last sound.
 */
#include "npc/timeline/nodes/VoiceActionNode.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "engine/sound/SoundSource.h"
#include "npc/timeline/TimeLineManager.h"

DESCRIBE(VoiceActionNodeData, NodeData, FIELDS(boxName, voices, playMode, delay, voiceType, volume))
DESCRIBE(VoiceActionNode, ActionNodeBase)

void VoiceActionNode::OnStart(const Any&) {
    const auto& about = About<VoiceActionNodeData>();
    audioSource = Create<Node>("VoiceAction" + ToText(about.id))->Add<engine::SoundSource>();
    taken.Own(&audioSource->ThisNode());
    audioSource->volume = about.volume;
    auto box = TimeLineManager::GetInstance()->GetBoxDataByName(about.boxName);
    if (about.voiceType == 1 && box) { // without a box it is heard everywhere
        // The longest side sets the reach from the centre: a box of 8, 2 and 4 gives nearest 2 and
        // farthest 4.
        const float size = std::max({box->scale.x, box->scale.y, box->scale.z});
        audioSource->space = 1;
        audioSource->nearest = size * 0.25f;
        audioSource->farthest = size * 0.5f;
        audioSource->ThisNode().SetPosition(box->pos);
    }
    StartRoutine(PlayVoices());
}

Routine VoiceActionNode::PlayVoices() {
    const auto& about = About<VoiceActionNodeData>();
    // Those that can't be had are taken out below.
    std::vector<std::string> voices(about.voices.begin(), about.voices.end());
    co_await Seconds(about.delay);
    do {
        // Goes through a copy, as names are erased from voices inside the loop.
        for (const std::string& name : std::vector(voices)) {
            // Cleared before asking, or the last name's answer would end the wait.
            isThere_.reset();
            DownLoadController::GetInstance()->AlAudioDown(
                name, Now([this](bool isThere) { isThere_ = isThere; }), true, DownType::Music);
            while (!isThere_)
                co_await NextFrame();
            auto clip = *isThere_ ? ResourceManager::GetInstance()->GetAudioClip(name) : nullptr;
            if (!clip) {
                Log::Warning("a timeline's voice isn't there: " + name);
                std::erase(voices, name);
                continue;
            }
            audioSource->SetClip(clip);
            audioSource->Play();
            while (audioSource && audioSource->IsPlaying())
                co_await NextFrame();
        }
        co_await NextFrame();
        // With no name left it would go round each frame for nothing.
        if (voices.empty() && about.playMode == 1)
            co_return; // it goes on without a sound
    } while (about.playMode == 1);
    End();
}
