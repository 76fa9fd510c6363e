// ScriptPages: pages that only the scripts of updates bring. Whoever leads to one asks first.
#pragma once

#include "ui/mvc/GameCustomEvent.h"

namespace ScriptPages {
bool Has(GameCustomEvent opens);
bool MayOpen(GameCustomEvent opens); // if there is none, the user reads so
} // namespace ScriptPages
