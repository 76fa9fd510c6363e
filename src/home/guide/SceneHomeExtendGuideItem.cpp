/*
 * Fills one row of the guide's offers from its data and, on a tap, sends that same data on as an
 * event, so Init has to run before OnSelected has something to send.
 */
#include "home/guide/SceneHomeExtendGuideItem.h"

#include "config/account/MainAccountData.h"
#include "core/module/HEventMain.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "home/record/SceneHomeExtendItemData.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(SceneHomeExtendGuideItem, Behaviour, FIELDS(icon, state), METHODS(OnSelected))

void SceneHomeExtendGuideItem::Init(const Shared<SceneHomeExtendItemData>& offer) {
    mitemdata = offer;
    auto price = offer->consume();
    // Child i stands for the payment value i, so at most one child stays active: with value 2 only
    // Child(2) shows, and the rest are switched off in case the row is filled a second time.
    for (int i = 0; i < state->ChildCount(); ++i)
        state->Child(i)->SetActive(i == int(price));
    bool isFilm = price == SceneHomeExtendItemData::Film;
    if (price != SceneHomeExtendItemData::Free)
        state->Child(int(price))
            ->GetBelow<engine::Label>()
            ->SetText(isFilm ? "0/" + offer->preset_ad
                             : MainAccountData::MoneyNumShow(engine::ToInt(offer->Cost())));
    PictureLoader::Show(icon, offer->preset_icon, DownType::Texture);
}

void SceneHomeExtendGuideItem::OnSelected() {
    Mox_HL::HEventMain::Send(Mox_HL::EventType::SceneHomeGuideExtendPoint, mitemdata);
}
