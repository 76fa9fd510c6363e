/*
 * Tests once in `interval` calls of OnUpdate, and ends the node by the outcome while isStart
 * holds.
 */
#include "npc/timeline/TriggerNodeBase.h"

DESCRIBE(TriggerNodeBase, NodeBase)

void TriggerNodeBase::OnUpdate(const Any& data) {
    if (++curFrame < interval)
        return;
    curFrame = 0;
    bool isSo = CheckTrigger(data);
    if (!isSo && !hasBranch)
        return;
    isSo ? OnTriggerTrue() : OnTriggerFalse();
    if (isStart)
        End(data);
}
