// VoiceActionNode: sounds, one after the other, everywhere alike or from a box of the document.
#pragma once

#include "npc/timeline/NodeBase.h"

namespace engine {
class SoundSource;
}

class VoiceActionNodeData final : public NodeData {
    DESCRIBED(VoiceActionNodeData)
    Text boxName;
    std::vector<std::string> voices;
    int playMode = 0;  // 1: again and again
    float delay = 0;   // seconds before the first one
    int voiceType = 0; // 1: from the box
    float volume = 1;
};

class VoiceActionNode final : public ActionNodeBase {
    DESCRIBED(VoiceActionNode)
    void OnStart(const Any&) override;
    bool HoldsUser() const override { return About<VoiceActionNodeData>().playMode != 1; }

private:
    Routine PlayVoices();
    Ref<engine::SoundSource> audioSource;
    std::optional<bool> isThere_; // what was asked for
};
