/*
 * Finds the link under a click in the label's layout and passes its target to `clicked`, then to
 * click_.
 */
#include "engine/ui/TextLinks.h"

#include "engine/base/Type.h"
#include "engine/ui/Label.h"

namespace engine {

DESCRIBE(TextLinks, Behaviour, FIELDS(click_))

void TextLinks::OnPointerClick(const PointerEvent& event) {
    auto label = Get<Label>();
    const TextLink* link = label ? label->Layout().LinkAt(event.PositionIn(ThisNode())) : nullptr;
    if (!link)
        return;
    std::string target = link->target; // what is called may change the text
    // A listener may destroy this behaviour; then click_ must not be touched.
    Ref<TextLinks> self(this);
    clicked(target);
    if (self)
        click_(target);
}

} // namespace engine
