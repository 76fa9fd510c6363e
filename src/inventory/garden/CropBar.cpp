/*
 * Builds the bar over a bed from its template, shows one of four images for the bed's next need
 * and passes a tap on to the callback given to Make.
 */
#include "inventory/garden/CropBar.h"

#include "engine/templates/Template.h"
#include "engine/ui/CanvasGroup.h"

DESCRIBE(CropBar, FollowBar, FIELDS(plantimg, droopimg, wormimg, haverstimg), METHODS(OnTap))

Ref<CropBar> CropBar::Make(const Ref<Node>& land, const Ref<Node>& parent,
                           const Callback<>& tapped) {
    auto bar = engine::BuildTemplate("UI/CropFarm/CropBar", parent)->Get<CropBar>();
    bar->tapped_ = tapped;
    // A land without a child called icon carries the bar itself.
    auto place = land->Find("icon");
    bar->Init(place ? place : land);
    return bar;
}

void CropBar::InitPlant(planttooltype type) {
    plantimg->SetActive(type == planttooltype::nullland);
    droopimg->SetActive(type == planttooltype::water);
    wormimg->SetActive(type == planttooltype::worm);
    haverstimg->SetActive(type == planttooltype::reap);
}

void CropBar::SetReachable(bool isReachable) {
    auto group = ThisNode().GetOrAdd<engine::CanvasGroup>();
    group->SetAlpha(isReachable ? 1 : 0.6f);
    // Out of reach the bar stays visible, only paler, and takes no taps.
    group->SetBlocksPointers(isReachable);
}
