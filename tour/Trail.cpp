/*
 * Turns what is open into one line of text and compares such lines. Go notes the line before a
 * step and waits until it differs; GoBack takes the notes from the last to the first and expects
 * the same line again after each way back.
 */
#include "tour/Trail.h"

#include "engine/controls/Button.h"
#include "engine/input/Pointers.h"
#include "engine/input/Touch.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/HiddenPages.h"
#include "ui/widgets/BackKey.h"

#include <set>

static Ref<Node> WayBack() {
    auto button = BackKey::Button();
    return button ? Ref<Node>(&button->ThisNode()) : nullptr;
}

// The pages, the way back, which also tells of what opens within a page, and how the screen stands.
static std::string Open() {
    std::set<std::string> pages; // icons of the hub come in any order
    for (const auto& page : HiddenPages::Others({EnumUIView::PlayMateIconView}))
        if (page->IsShow())
            pages.insert(page->ViewName() + " ");
    std::string open;
    for (const auto& page : pages)
        open += page;
    // From the button up to the root: "Back" in "Bar" in "Page" gives "/Back/Bar/Page". The same
    // button in another place thus makes another line.
    for (auto node = WayBack(); node; node = node->Parent())
        open += "/" + node->Name();
    return open + (*LandScapeChange::isLandscape ? " wide" : " upright");
}

void Trail::Go(const std::function<void()>& step) {
    left_.push_back(Open());
    step();
    tour_.Until([&] { return Open() != left_.back(); }, "nothing opens over " + left_.back());
    tour_.Wait(1.5);
}

void Trail::GoBack(Way way, std::size_t steps) {
    auto press = [](engine::InputEvent::Kind kind) {
        engine::Pointers::Handle({.kind = kind, .key = engine::Key::Back});
    };
    // The notes end the loop as well, so the default of 100 just means back to the start.
    for (; steps > 0 && !left_.empty(); --steps) {
        auto button = WayBack();
        // A button has to be in sight even when the key is used.
        tour_.Expect(bool(button), "there is no way back from " + Open());
        if (way == Button) {
            tour_.Until([&] { return engine::Touch::CanReach(button).has_value(); },
                        "a banner stays");
            (void)engine::Touch::Tap(button);
        } else {
            press(engine::InputEvent::Kind::KeyDown);
            tour_.Wait(0.1);
            press(engine::InputEvent::Kind::KeyUp);
        }
        // Taken out before pop_back, which destroys the entry, as it is still needed for the
        // comparison.
        const std::string before = std::move(left_.back());
        left_.pop_back();
        // Up to 20 waits of 0.25 s, so 5 s for the page to close; the check below then decides.
        for (int waits = 0; waits < 20 && Open() != before; ++waits)
            tour_.Wait(0.25);
        tour_.Expect(Open() == before, "the way back leads to " + Open() + " instead of " + before);
        tour_.Wait(0.5);
    }
}
