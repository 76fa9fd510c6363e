/*
 * Takes a script page as present when somebody listens on the bus for the message that opens it.
 */
#include "ui/mvc/ScriptPages.h"

#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"

bool ScriptPages::Has(GameCustomEvent opens) {
    return brask::uikit::Emvc::Inst()->EventBus()->HasEventType(opens);
}

bool ScriptPages::MayOpen(GameCustomEvent opens) {
    const bool isThere = Has(opens);
    if (!isThere)
        Toast("暂未开放", 1.5f);
    return isThere;
}
