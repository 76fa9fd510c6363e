// ItemStops: makes a ScrollView stop at its items: at whole pages, or with one of a row in the middle.
// The items are the children of its content, all of one size; a tap on one brings it to the middle.
//
//   stops->changed.Add({this, &FirstLookView::OnLook}); // with its number, from 0
#pragma once

#include "engine/base/Callback.h"
#include "engine/controls/ScrollView.h"
#include "engine/scene/Handler.h"

namespace engine {

class PageDots;

class ItemStops final : public Behaviour, public PointerHandler {
    DESCRIBED(ItemStops)

    int Current() const { return current_; }
    void GoTo(int item);
    void GoToAtOnce(int item);
    float enough = 0.5f; // of the way to the next item, for a slow drag to bring it

    Listeners<int> changed; // as soon as it is clear which one it will be

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void Created() override;
    void LateFrame() override;

private:
    std::vector<Node*> Items() const;
    void ArrangeItems(const std::vector<Node*>& items);
    float Along(Vector2 vector) const { return scroll_->horizontal ? vector.x : vector.y; }
    float Place() const; // of the view, in items
    void SetPlace(float place);
    void LetGo();
    void Settle();
    void Choose(int item);

    bool pages_ = false; // each item is as large as the view
    float others_ = 1;   // the part of its size that an item has beside the middle
    Handler change_;
    Ref<PageDots> dots_;

    Ref<ScrollView> scroll_;
    Vector2 itemSize_; // in the middle
    float step_ = 0;   // from one item to the next
    int count_ = 0, current_ = 0;
    bool glides_ = false;
};

} // namespace engine
