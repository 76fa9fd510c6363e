// ObjViewListItem: a thing in the catalogue. A tap places it, a finger that pulls it upwards carries it into the place, and
// one that goes along the list moves that. A tap on its price is about buying it.
#pragma once

#include "engine/input/PointerEvent.h"

class ItemData;
class ObjListView;
class PriceTag;
namespace engine {
class Label;
class Picture;
class ScrollView;
} // namespace engine

class ObjViewListItem final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(ObjViewListItem)

    enum buildelementstate { cannotuse, canuse, useing };
    void Init(const Shared<ItemData>& thing);
    void RefreshState();
    static buildelementstate StateOf(const ItemData& thing);
    const Shared<ItemData>& Data() const { return data; }

    void OnPointerClick(const engine::PointerEvent& event) override;
    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;

private:
    Shared<ItemData> data;
    Ref<engine::ScrollView> scrolls_; // once a finger has moved it; it knows which one

    // From the template.
    Ref<engine::Picture> Thing;
    Ref<engine::Label> Name;
    Ref<PriceTag> Price;
    Ref<Node> Owned, Used, needload;
};
