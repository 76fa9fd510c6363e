/*
 * Watches in each frame whether the screen is taken, and acts on a change only. The node stays
 * active and is just made transparent, so PerFrame goes on and can show it again.
 */
#include "npc/timeline/HiddenByPlots.h"

#include "core/events/MessageTypes.h"
#include "core/events/Watcher.h"
#include "engine/ui/CanvasGroup.h"
#include "npc/timeline/Taken.h"

DESCRIBE(HiddenByPlots, Behaviour)

void HiddenByPlots::PerFrame() {
    const bool hides = !Taken::IsScreenShown();
    if (hides == isHidden_)
        return;
    isHidden_ = hides;
    auto group = ThisNode().GetOrAdd<engine::CanvasGroup>();
    if (hides) {
        blocks_ = group->BlocksPointers();
        Watcher::Dispatch(MessageTypes::movehandleholdup); // a thumb may hold the stick
    }
    group->SetAlpha(hides ? 0 : 1);
    group->SetBlocksPointers(!hides && blocks_);
}
