// AnimationEventSpread: hears the event TargetPointEvent of clips that play at its node, and notes it in the log.
#pragma once

class AnimationEventSpread final : public Behaviour {
    DESCRIBED(AnimationEventSpread)
    void TargetPointEvent(const std::string& arg);
};
