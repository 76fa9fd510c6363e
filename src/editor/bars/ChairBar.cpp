/*
 * Turns a tap into an event that carries this bar, so listeners know which seat.
 */
#include "editor/bars/ChairBar.h"

#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"

DESCRIBE(ChairBar, FollowBar, METHODS(OnClickSit))

void ChairBar::OnClickSit() { Watcher::Dispatch(MoxEventType::ClickSitChair, Ref<ChairBar>(this)); }
