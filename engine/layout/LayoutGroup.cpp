/*
 * Registers the layout with its rectangle while it is enabled and gives derived layouts the
 * children, padding and alignment they compute with. A change to a field goes through Mark, which
 * queues the work in Layout.cpp and does nothing while the behaviour isn't running.
 */
#include "engine/layout/LayoutGroup.h"

#include "engine/base/Type.h"
#include "engine/layout/Layout.h"
#include "engine/layout/LayoutSize.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(LayoutGroup, Behaviour, FIELDS(padding_, align_))

LayoutGroup::LayoutGroup() { ThisNode().AddRectangle(); }

void LayoutGroup::Enabled() {
    // Has to come before Mark, since MarkLayout finds layouts through this pointer.
    ThisNode().Rectangle().parts.layout = this;
    Mark();
}

void LayoutGroup::Disabled() {
    Mark(); // while the layout above still knows of this one
    ThisNode().Rectangle().parts.layout = nullptr;
}

void LayoutGroup::Mark() {
    if (IsRunning())
        MarkLayout(ThisNode());
}

std::vector<Rectangle*> LayoutGroup::Children() const {
    std::vector<Rectangle*> children;
    for (Node* child : ThisNode().Children()) {
        if (!child->IsActive() || !child->HasRectangle())
            continue;
        auto size = child->Get<LayoutSize>();
        if (!size || !size->IsRunning() || !size->IsIgnored())
            children.push_back(&child->Rectangle());
    }
    return children;
}

float LayoutGroup::PaddingAlong(Axis axis) const {
    return axis == Axis::Horizontal ? padding_.x + padding_.z : padding_.y + padding_.w;
}

float LayoutGroup::PaddingBefore(Axis axis) const {
    return axis == Axis::Horizontal ? padding_.x : padding_.w;
}

float LayoutGroup::AlignAlong(Axis axis) const {
    // Reads the nine places as three rows of three. Right is 5: 5 % 3 is 2, so 1 across, and 5 / 3
    // is 1, so 0.5 down.
    int place = int(align_);
    return float(axis == Axis::Horizontal ? place % 3 : place / 3) / 2;
}

} // namespace engine
