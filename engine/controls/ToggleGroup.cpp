/*
 * Keeps the toggles that exclude each other and decides which may go off. A toggle asks MayRelease
 * before it goes off and calls Chose once it is on.
 */
#include "engine/controls/ToggleGroup.h"

#include "engine/base/Type.h"
#include "engine/controls/Toggle.h"

namespace engine {

DESCRIBE(ToggleGroup, Behaviour, FIELDS(allowsNone_))

Ref<Toggle> ToggleGroup::Chosen() const {
    for (const Ref<Toggle>& toggle : toggles_)
        if (toggle && toggle->IsOn())
            return toggle;
    return {};
}

void ToggleGroup::SetAllOff() {
    releasing_ = true;
    // Goes through a copy, as listeners may make toggles join or leave meanwhile.
    for (const Ref<Toggle>& toggle : std::vector(toggles_))
        if (toggle)
            toggle->SetOn(false);
    releasing_ = false;
}

bool ToggleGroup::Has(Toggle& toggle) const {
    return std::ranges::find(toggles_, Ref<Toggle>(&toggle)) != toggles_.end();
}

void ToggleGroup::Join(Toggle& toggle) {
    if (!Has(toggle))
        toggles_.emplace_back(&toggle);
}

void ToggleGroup::Leave(Toggle& toggle) { std::erase(toggles_, Ref<Toggle>(&toggle)); }

bool ToggleGroup::MayRelease(const Toggle& toggle) const {
    return allowsNone_ || releasing_ || Chosen() != &toggle;
}

// The new one is on by now, so the others may go off.
void ToggleGroup::Chose(Toggle& toggle, bool tell) {
    // For a moment two are on, and Chosen() may find the old one, which MayRelease would hold
    // without this.
    releasing_ = true;
    for (const Ref<Toggle>& other : std::vector(toggles_))
        if (other && other != &toggle)
            other->Set(false, tell);
    releasing_ = false;
}

} // namespace engine
