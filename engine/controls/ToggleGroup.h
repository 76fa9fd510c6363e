// ToggleGroup: of its toggles, one at most is on. Toggles below its node join it by themselves.
#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {

class Toggle;

class ToggleGroup final : public Behaviour {
    DESCRIBED(ToggleGroup)

    // Whether tapping the one that is on may switch it off.
    void SetAllowsNone(bool allows) { allowsNone_ = allows; }

    Ref<Toggle> Chosen() const; // none, or the one that is on
    const std::vector<Ref<Toggle>>& Toggles() const { return toggles_; }
    void SetAllOff(); // also when none isn't allowed

private:
    friend class Toggle;
    bool Has(Toggle& toggle) const;
    void Join(Toggle& toggle);
    void Leave(Toggle& toggle);
    bool MayRelease(const Toggle& toggle) const;
    void Chose(Toggle& toggle, bool tell);

    bool allowsNone_ = false;
    bool releasing_ = false;
    std::vector<Ref<Toggle>> toggles_;
};

} // namespace engine
