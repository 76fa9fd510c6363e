#include "social/inbox/Unread.h"

#include "engine/controls/Badge.h"
#include "engine/ui/Label.h"

void Unread::Show(const Ref<engine::Badge>& badge, int count) {
    badge->SetCount(count);
    badge->ThisNode().GetBelow<engine::Label>(Inactive::Include)->SetText(Text(count));
}
