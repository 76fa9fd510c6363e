/*
 * Shows on a bar how many seconds a plant still needs until its second stage ends, and brings it
 * up to date once a second while enabled.
 */
#include "inventory/garden/CropProgressBar.h"

#include "config/account/MainAccountData.h"
#include "engine/templates/Template.h"
#include "inventory/garden/LandObject.h"

DESCRIBE(CropProgressBar, HealthBar)

Ref<CropProgressBar> CropProgressBar::Make(const Ref<LandObject>& land, const Ref<Node>& plant,
                                           const Ref<Node>& parent) {
    auto bar = engine::BuildTemplate("UI/CropFarm/CropProgressBar", parent)->Get<CropProgressBar>();
    bar->land = land;
    bar->Refresh();
    bar->Init(plant);
    bar->SetFollow(0, 0.42f, 0);
    return bar;
}

void CropProgressBar::Refresh() {
    // Does nothing without a land or a plant, so the loop may run before either is there.
    if (auto plant = land ? land->curplantdata() : nullptr)
        SetValue(float(plant->stage_end_2 - MainAccountData::Instance()->ExactServerTime()),
                 float(land->countnum()));
}
Routine CropProgressBar::IGrowLoop() {
    while (true) {
        Refresh();
        co_await Seconds(1);
    }
}
