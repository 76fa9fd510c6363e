/*
 * Shows one catalogue thing and turns touches on it into calls on the list above it. Init keeps
 * the thing, and RefreshState sets the marks from what StateOf works out, so it has to be called
 * again when that changes. Where a drag goes is settled once, at its beginning: upwards to the
 * list's GetDropItem, otherwise to the scroll view.
 */
#include "editor/catalogue/ObjViewListItem.h"

#include "building/BuildingManager.h"
#include "commerce/dialog/GoodsCell.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/catalogue/ObjListView.h"
#include "editor/catalogue/ThingLoading.h"
#include "engine/controls/ScrollView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(ObjViewListItem, Behaviour, FIELDS(Thing, Name, Price, Owned, Used, needload))

using engine::PointerEvent;

// -- What it shows -----------------------------------------------------------------------------------------------------

void ObjViewListItem::Init(const Shared<ItemData>& thing) {
    data = thing;
    PictureLoader::Show(Thing, thing->icon, DownType::Texture);
    Name->SetText(engine::PeersText(Translated(thing->name)));
    RefreshState();
}

ObjViewListItem::buildelementstate ObjViewListItem::StateOf(const ItemData& thing) {
    const ElementData& entry = *thing.elementData;
    // Any usable but 1 is the state itself, held within the enum: 0 or less gives cannotuse, 2 or
    // more gives useing. For 1 it is worked out below, where being used in the current editor goes
    // before being owned.
    if (entry.usable != 1)
        return buildelementstate(std::clamp(entry.usable, 0, 2));
    auto editor = BuildingManager::Current();
    return editor && editor->BuildUseing(entry) ? useing : entry.haved == 1 ? canuse : cannotuse;
}

void ObjViewListItem::RefreshState() {
    const ElementData& entry = *data->elementData;
    auto state = StateOf(*data);
    Price->ThisNode().SetActive(state == cannotuse);
    Owned->SetActive(state == canuse);
    Used->SetActive(state == useing);
    const auto [coins, diamonds] = entry.Price();
    // Prices of (30, 0) show 30 as coins, (0, 5) show 5 as diamonds.
    Price->Show(coins + diamonds, coins > 0 ? PriceTag::Coins : PriceTag::Diamonds);
    constexpr std::string_view free = "2";
    // A thing of buy type "2" gets the download mark only in the state canuse, others whenever
    // they aren't at hand.
    bool isOffered = state == canuse || std::string_view(entry.element_buy_type) != free;
    needload->SetActive(isOffered && !ThingLoading::IsAtHand(entry));
}

// -- What fingers do with it -------------------------------------------------------------------------------------------

void ObjViewListItem::OnPointerClick(const PointerEvent& event) {
    if (event.clickCount > 1) // a double tap would put a second one into the first
        return;
    auto list = ThisNode().GetAbove<ObjListView>();
    bool isPrice = event.over && event.over->GetAbove<PriceTag>();
    if (isPrice)
        list->Buy(data);
    else
        list->OnClickGobjItem(data);
}

void ObjViewListItem::OnBeginDrag(const PointerEvent& event) {
    // Steeper than 45 degrees upwards carries: (10, 30) does, while (30, 10) and (0, -30) scroll.
    Vector2 way = event.position - event.pressPosition;
    if (way.y > std::abs(way.x))
        return ThisNode().GetAbove<ObjListView>()->GetDropItem(data, event.pointer);
    scrolls_ = ThisNode().GetAbove<engine::ScrollView>();
    scrolls_->OnBeginDrag(event);
}
void ObjViewListItem::OnDrag(const PointerEvent& event) {
    // Null as long as no drag on this item has gone to the scroll view.
    if (scrolls_)
        scrolls_->OnDrag(event);
}
void ObjViewListItem::OnEndDrag(const PointerEvent& event) {
    if (scrolls_)
        scrolls_->OnEndDrag(event);
}
