/*
 * Keeps a list of options and the number of the chosen one, and builds the list of rows anew each
 * time it opens. Open copies the template row once per option, places the list and takes the
 * focus; a row, a key, a lost focus or a second tap leads to Close, which destroys the copies.
 * Each choice runs through Set, which clamps, shows and tells.
 */
#include "engine/controls/DropDown.h"

#include "engine/base/Type.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/input/Focus.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(DropDown, Control, FIELDS(options_, value_, change_, text_, list_, row_),
         METHODS(SetValue, Open, Close))

void DropDown::Created() {
    if (list_)
        list_->SetActive(false);
    if (row_)
        row_->SetActive(false);
    Show();
}

void DropDown::Disabled() {
    Control::Disabled();
    Close();
}

void DropDown::SetOptions(const List<std::string>& options) {
    // Open rows carry the texts and numbers of the old options, so they go first.
    Close();
    options_ = options;
    // The number stays if it still fits, else it becomes the last one; listeners aren't told.
    value_ = std::clamp(value_, 0, std::max(0, int(options.size()) - 1));
    Show();
}

std::string DropDown::Chosen() const {
    return value_ >= 0 && value_ < int(options_.size()) ? options_[value_] : "";
}

void DropDown::SetValue(int value) { Set(value, true); }
void DropDown::SetValueSilently(int value) { Set(value, false); }

void DropDown::Set(int value, bool tell) {
    // The inner max keeps the upper bound from falling to -1 without options; the value is 0 then.
    value = std::clamp(value, 0, std::max(0, int(options_.size()) - 1));
    if (value == value_)
        return;
    value_ = value;
    Show();
    if (tell)
        Tell(changed, change_, value);
}

void DropDown::Show() {
    if (text_)
        text_->SetText(Chosen());
}

void DropDown::OnPointerClick(const PointerEvent&) {
    if (open_)
        Close();
    else if (IsInteractable())
        Open();
}

void DropDown::Open() {
    if (open_ || !list_ || !row_)
        return;
    open_ = true;
    for (int i = 0; i < int(options_.size()); ++i) {
        auto row = row_->Copy(row_->Parent());
        rows_.push_back(row);
        row->SetName(options_[i]);
        row->SetActive(true);
        if (auto label = row->GetBelow<Label>(Inactive::Include))
            label->SetText(options_[i]);
        auto toggle = row->GetOrAdd<Toggle>();
        toggle->SetOnSilently(i == value_);
        toggle->changed.Add({this, [this, i](bool) {
                                 // The toggle's new state doesn't matter: a tap on the row already
                                 // chosen closes the list too, and Set then finds no change.
                                 Close();
                                 SetValue(i);
                             }});
    }
    list_->SetActive(true);
    PlaceList();
    Focus::Set(&ThisNode());
}

// Below, or above if there is more room; what has no room scrolls.
void DropDown::PlaceList() {
    constexpr float gap = 16;
    auto canvas = Canvas::Of(ThisNode());
    auto scroll = list_->Get<ScrollView>();
    if (!canvas || !scroll)
        return;
    scroll->FindContent();
    // The new rows need their places now, because the height of the content is read below.
    RebuildLayout(*list_);
    const Rect own = ThisNode().Rectangle().Area();
    const Rect screen = canvas->Root().ThisNode().Rectangle().AreaIn(ThisNode());
    // A held control is shrunk for a moment: the list fits its full size.
    const float held = ThisNode().LocalScale().y;
    const float wish = scroll->content->Rectangle().Height();
    // One gap parts the list from the control, the other from the edge of the screen. With 368
    // below, 168 above and a wish of 500, it opens below at 368 and scrolls. With 90 below, 168
    // above and a wish of 100, it opens above.
    const float below = own.y - screen.y * held - 2 * gap;
    const float above = screen.Top() * held - own.Top() - 2 * gap;
    const bool isBelow = below >= std::min(wish, above);
    Rectangle& place = list_->Rectangle();
    place.SetAnchors({0, isBelow ? 0.f : 1.f}, {1, isBelow ? 0.f : 1.f});
    // The pivot is on the side of the control, so the height grows away from it.
    place.SetPivot({0.5f, isBelow ? 1.f : 0.f});
    place.SetAnchoredPosition({0, isBelow ? -gap : gap});
    place.SetHeight(std::min(wish, isBelow ? below : above));
    // Rows stand in the order of the options, so value_ finds its row.
    if (!rows_.empty())
        scroll->ScrollTo(*rows_[value_]);
}

void DropDown::Close() {
    // open_ is cleared before anything else, so a further Close, as from OnDeselect when the focus
    // goes, does nothing.
    if (!std::exchange(open_, false))
        return;
    if (list_)
        list_->SetActive(false);
    for (const Ref<Node>& row : std::exchange(rows_, {}))
        Destroy(row);
    if (Focus::Has(ThisNode())) // while it has the focus, the phone's back key belongs to it
        Focus::Set({});
}

void DropDown::OnKey(const InputEvent& event) {
    if (event.kind == InputEvent::Kind::KeyDown &&
        (event.key == Key::Back || event.key == Key::Escape))
        Close();
}

} // namespace engine
