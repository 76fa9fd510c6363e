#include "engine/ui/AboveKeyboard.h"

#include "engine/base/PerWorld.h"
#include "engine/controls/Control.h"
#include "engine/device/Device.h"
#include "engine/gfx/Graphics.h"
#include "engine/gfx/Window.h"
#include "engine/input/Focus.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

namespace engine {

namespace {

struct Lifted {
    float keyboard = 0; // before a finger held the pages
    Ref<Canvas> canvas;
    float by = 0;
    Rect field; // where it would be without that, in pixels
};
PerWorld<Lifted> lifted;

Ref<Canvas> CanvasOnScreen(const Node& node) {
    const Ref<Canvas> canvas = Canvas::Of(node);
    if (!canvas || canvas->Root().Space() == CanvasSpace::World)
        return {};
    return Ref<Canvas>(&canvas->Root());
}

// Where the field ends with what one goes on with, such as the button right below it.
float FootOfNext(const Node& field, const Rect& area) {
    for (const Node* node = &field; node->Parent() && node->Parent()->HasRectangle();
         node = node->Parent().Get()) {
        const auto& siblings = node->Parent()->Children();
        for (std::size_t i = std::size_t(node->SiblingIndex()) + 1; i < siblings.size(); ++i) {
            if (!siblings[i]->IsActive() || !siblings[i]->HasRectangle())
                continue;
            const Rect next = Canvas::InPixels(*siblings[i]);
            if (next.Top() > area.y || next.height <= 0)
                continue; // it stands beside the field
            const bool isClose = next.Top() > area.y - area.height;
            return isClose && siblings[i]->GetBelow<Control>() ? next.y : area.y;
        }
    }
    return area.y;
}

// All of the field if there is room for it, else the line with the caret.
float Needed(const Rect& field, float nextFoot, float caretFoot) {
    constexpr float gap = 16;
    const float keyboard = Device::KeyboardHeight();
    const float room = float(Graphics::Height()) - keyboard - gap;
    const float foot = field.Top() - nextFoot <= room ? nextFoot
                       : field.height <= room         ? field.y
                                                      : caretFoot;
    return foot < keyboard ? std::min(std::ceil(keyboard + gap - foot), keyboard) : 0;
}

// Whether a finger means what is where it came down, so that pages are to stay. While one writes, only those on the field.
bool IsHeld() {
    const Ref<Node> writes = Device::KeyboardHeight() > 0 ? Focus::Current() : nullptr;
    return std::ranges::any_of(Pointers::Down(), [&](const Pointers::Finger& finger) {
        return !writes || (finger.on && finger.on->IsUnder(*writes));
    });
}

} // namespace

float AboveKeyboard::Lift(const Canvas& canvas) {
    return lifted->canvas == &canvas ? lifted->by : 0;
}

float AboveKeyboard::Over(const Node& page) {
    const float keyboard = IsHeld() ? lifted->keyboard : Device::KeyboardHeight();
    const Ref<Canvas> canvas = keyboard > 0 ? CanvasOnScreen(page) : nullptr;
    const float top = canvas ? keyboard + Lift(*canvas) : keyboard;
    return std::max(0.0f, Canvas::ToLocal(page, {0, top}).y - page.Rectangle().Area().y);
}

void AboveKeyboard::Step() {
    if (!IsHeld())
        lifted->keyboard = Device::KeyboardHeight();
    if (!Pointers::Down().empty())
        return;
    const Ref<Node> writes = lifted->keyboard > 0 ? Focus::Current() : nullptr;
    const Ref<Canvas> canvas = writes ? CanvasOnScreen(*writes) : nullptr;
    if (!canvas) {
        lifted->canvas = nullptr;
        lifted->field = {};
        return;
    }
    const float lift = Lift(*canvas);
    const Rect area = Canvas::InPixels(*writes), field = area.Moved({0, -lift});
    if (std::exchange(lifted->field, field) != field)
        return; // the field still moves: the page may be making room itself
    lifted->by = Needed(field, FootOfNext(*writes, area) - lift, Window::Caret().y - lift);
    lifted->canvas = canvas;
}

} // namespace engine
