#include "engine/controls/ItemStops.h"

#include "engine/base/Type.h"
#include "engine/controls/PageDots.h"
#include "engine/layout/Layout.h"
#include "engine/layout/LayoutSize.h"
#include "engine/layout/RowLayout.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(ItemStops, Behaviour, FIELDS(pages_, others_, current_, change_, dots_),
         METHODS(GoTo, GoToAtOnce))

void ItemStops::Created() {
    scroll_ = Get<ScrollView>();
    if (!scroll_)
        throw Error("stops at items need a scroll view on their node");
    scroll_->FindContent();
    scroll_->dragBegan.Add({this, [this](const PointerEvent&) {
                                KillTweens(this);
                                glides_ = false;
                            }});
    scroll_->dragEnded.Add({this, [this](const PointerEvent&) { LetGo(); }});
}

std::vector<Node*> ItemStops::Items() const {
    std::vector<Node*> items;
    for (Node* child : scroll_->content->Children())
        if (child->IsActive() && child->HasRectangle())
            items.push_back(child);
    return items;
}

// -- Where it is ----------------------------------------------------------------------------------

// Counted from the first item in the middle, which is where the content starts.
float ItemStops::Place() const {
    float offset = Along(scroll_->Offset());
    return step_ > 0 ? offset / step_ : 0;
}

void ItemStops::SetPlace(float place) {
    Vector2 offset = scroll_->Offset();
    (scroll_->horizontal ? offset.x : offset.y) = place * step_;
    scroll_->Stop();
    scroll_->SetOffset(offset);
}

// Sizes, and as much room before the first and behind the last that they come to the middle too.
void ItemStops::ArrangeItems(const std::vector<Node*>& items) {
    auto line = scroll_->content->Get<LineLayout>();
    if (!line)
        throw Error("stops at items need a row or column of them");
    Vector2 view = scroll_->viewport->Rectangle().Size();
    if (pages_)
        itemSize_ = view;
    else if (itemSize_ == Vector2::Zero)
        itemSize_ = items[0]->Rectangle().Size();
    step_ = Along(itemSize_) * others_ + line->Gap();

    float room = std::max(0.0f, (Along(view) - Along(itemSize_)) / 2);
    Vector4 padding = line->Padding();
    (scroll_->horizontal ? padding.x : padding.w) = room;
    (scroll_->horizontal ? padding.z : padding.y) = room;
    line->SetPadding(padding);

    float place = Place();
    for (std::size_t i = 0; i < items.size(); ++i) {
        float away = std::min(1.0f, std::abs(float(i) - place));
        Vector2 size = itemSize_ * Mix(1, others_, away);
        auto wish = items[i]->GetOrAdd<LayoutSize>();
        if (wish->Preferred() == size)
            continue;
        wish->SetLeast(size);
        wish->SetPreferred(size);
    }
}

// -- Where it goes --------------------------------------------------------------------------------

void ItemStops::GoTo(int item) {
    Choose(item);
    if (!IsRunning() || step_ <= 0)
        return;
    KillTweens(this);
    glides_ = true;
    StartTween(this, Theme::Current().times["normal"],
               [this, from = Place()](float t) { SetPlace(Mix(from, float(current_), t)); })
        .SetEase(Ease::OutCubic)
        .SetRealTime()
        .OnComplete({this, [this] { glides_ = false; }});
}

void ItemStops::GoToAtOnce(int item) {
    KillTweens(this);
    glides_ = false;
    Choose(item);
    SetPlace(float(current_));
}

void ItemStops::Choose(int item) {
    // Items may have come since the last frame.
    item = std::clamp(item, 0, std::max(0, int(Items().size()) - 1));
    if (item == current_)
        return;
    current_ = item;
    Ref<ItemStops> self(this);
    changed(item);
    if (self)
        change_(item);
}

// A flick goes one item on at least, and so does a drag that is long enough; a page is never skipped.
void ItemStops::LetGo() {
    constexpr float Flick = 300,
                    Ahead = 0.2f; // units a second; the seconds that a throw counts for
    float speed = Along(scroll_->Speed()), place = Place();
    int target = int(std::lround(place + (step_ > 0 ? speed * Ahead / step_ : 0)));
    if (std::abs(speed) > Flick && target == current_)
        target += speed > 0 ? 1 : -1;
    else if (float way = place - float(current_); std::abs(way) > enough && target == current_)
        target += way > 0 ? 1 : -1;
    if (pages_)
        target = std::clamp(target, current_ - 1, current_ + 1);
    GoTo(target);
}

void ItemStops::OnPointerClick(const PointerEvent& event) {
    auto items = Items();
    for (std::size_t i = 0; i < items.size(); ++i)
        if (event.over && event.over->IsUnder(*items[i]))
            return GoTo(int(i));
}

// After a wheel.
void ItemStops::Settle() {
    constexpr float Enough = 0.08f; // of a step, to go on to the next
    float way = Place() - float(current_);
    if (std::abs(way) > Enough)
        GoTo(current_ + int(way > 0 ? std::ceil(way - Enough) : std::floor(way + Enough)));
    else if (std::abs(way) > 0.001f)
        SetPlace(float(current_));
}

void ItemStops::LateFrame() {
    auto items = Items();
    if (items.empty())
        return;
    const int count = std::exchange(count_, int(items.size()));
    float step = step_;
    ArrangeItems(items);
    if (count != count_ || step != step_) { // some came or went, or the phone was turned
        RebuildLayout(*scroll_->content);
        GoToAtOnce(current_);
    } else if (!glides_ && !scroll_->IsDragged()) {
        Settle();
    }
    if (dots_) {
        dots_->SetCount(count_);
        dots_->SetPage(std::clamp(Place(), 0.0f, float(count_ - 1)));
    }
}

} // namespace engine
