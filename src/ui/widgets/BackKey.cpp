#include "ui/widgets/BackKey.h"

#include "engine/controls/Button.h"
#include "engine/input/Focus.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "ui/stack/UILoading.h"

DESCRIBE(BackKey, Behaviour, FIELDS(passes, yields))

using engine::Pointers;

void BackKey::Enabled() { marks_->push_back(this); }
void BackKey::Disabled() { std::erase(*marks_, this); }

static bool IsPressed() {
    return std::ranges::any_of(Pointers::KeysDown(), [](engine::Key key) {
        return key == engine::Key::Escape || key == engine::Key::Back;
    });
}

// The oldest mark watches the key for all. It may end with what it closes, and then the next one is the oldest in the
// same frame: each press is answered once.
void BackKey::PerFrame() {
    static PerWorld<long> answeredIn;
    if (marks_->front() != this || *wasTyping_ || !IsPressed() ||
        std::exchange(*answeredIn, Clock::FrameCount()) == Clock::FrameCount())
        return;
    if (auto button = Button())
        button->Click();
}

Ref<engine::Button> BackKey::Button(When when) {
    for (const auto& mark : std::vector(marks_->rbegin(), marks_->rend()))
        if (!mark->passes && mark->CanReach(when))
            return mark->ThisNode().Get<engine::Button>();
    return {};
}

// A page that closes may bring back another one that it had hidden. An error of one mustn't keep the question from the user.
void BackKey::CloseWhatYields() {
    *yielding_ = true;
    std::vector<Ref<BackKey>> closed; // some take a while to close, and count only once
    auto next = [&] {
        return std::ranges::find_if(marks_->rbegin(), marks_->rend(), [&](const auto& mark) {
            return mark->yields && std::ranges::find(closed, mark) == closed.end();
        });
    };
    for (auto found = next(); found != marks_->rend(); found = next()) {
        const Ref<BackKey> mark = closed.emplace_back(*found);
        engine::Guarded("closing by " + mark->ThisNode().Name(),
                        [&] { mark->ThisNode().Get<engine::Button>()->Click(); });
    }
    *yielding_ = false;
}

void BackKey::LateFrame() { *wasTyping_ = bool(engine::Focus::Current()); }

// What lies behind a dialog can be reached beside it, and behind a sheet above it.
bool BackKey::CanReach(When when) const {
    const auto busy = when == When::NotBusy ? UILoading::Instance() : nullptr;
    engine::Rect area = ThisNode().Rectangle().Area();
    for (Vector2 part : {Vector2{0.5f, 0.5f}, {0.5f, 0.01f}, {0.01f, 0.5f}, {0.01f, 0.99f}}) {
        Vector2 point = area.Low() + Vector2{area.width, area.height} * part;
        for (const auto& hit : Pointers::AllAt(engine::Canvas::ToPixel(ThisNode(), point))) {
            if (hit->IsUnder(ThisNode()))
                return true;
            if (busy && hit->IsUnder(busy->ThisNode()))
                continue;
            if (auto above = hit->GetAbove<BackKey>(); !above || !above->passes)
                break;
        }
    }
    return false;
}
