/*
 * Shows a count in a label and switches its node off at zero or below.
 */
#include "engine/controls/Badge.h"

#include "engine/base/Type.h"
#include "engine/ui/Label.h"

namespace engine {

DESCRIBE(Badge, Behaviour, FIELDS(count_, text_), METHODS(SetCount))

void Badge::Created() { SetCount(count_); }

void Badge::SetCount(int count) {
    constexpr int Most = 99;
    count_ = count;
    ThisNode().SetActive(count > 0);
    // Until a label is found, every call searches again; count_ keeps the uncapped number.
    if (!text_)
        text_ = ThisNode().GetBelow<Label>(Inactive::Include);
    if (text_)
        text_->SetText(count > Most ? ToText(Most) + "+" : ToText(count));
}

} // namespace engine
