/*
 * Builds the icon over a plot, switches its pictures by the offer and its visibility by offer and
 * nearness, and feeds its rings.
 */
#include "inventory/garden/CropFarmClick.h"

#include "engine/controls/TimeRing.h"
#include "engine/templates/Template.h"

DESCRIBE(CropFarmClick, AnimatorEditor::AddGroupBase,
         FIELDS(Sow, Grow, Pick, Guarded, GrowRing, GuardedRing))

Ref<CropFarmClick> CropFarmClick::Init(const std::string& uiName, const Ref<Node>& plot,
                                       const Callback<>& tapped, const Ref<Node>& parent) {
    // Callers must be ready for an empty result and check it before each use.
    if (!parent)
        return {};
    auto node = engine::BuildTemplate("UI/CropFarm/cropFarmClick", parent);
    node->SetName(uiName);
    auto icon = node->Get<CropFarmClick>();
    icon->Set({.alphaTime = 0.2f});
    icon->m_iconGame = plot->Find("icon") ? plot->Find("icon") : plot;
    icon->FingerEvent = tapped;
    return icon;
}

void CropFarmClick::Show(Offer offer, bool isNear) {
    Sow->SetActive(offer == Offer::Sow);
    Grow->SetActive(offer == Offer::Grow);
    Pick->SetActive(offer == Offer::Pick);
    Guarded->SetActive(offer == Offer::Guarded);
    // Being near isn't enough: a plot with nothing to offer hides its icon, too.
    if (isNear && offer != Offer::Nothing)
        Group_Show();
    else
        Group_Hide();
}

// Both rings get the value, since only the one inside the active picture matters.
void CropFarmClick::PrograssFunc(float progress) {
    GrowRing->SetValue(progress);
    GuardedRing->SetValue(progress);
}

std::optional<Vector3> CropFarmClick::Place() const {
    return m_iconGame ? std::optional(m_iconGame->Position()) : std::nullopt;
}
