// On Watcher: from now on texts show in another language. Pages follow by themselves; whoever keeps translated texts
// translates them anew.
#pragma once

#include "core/events/Watcher.h"

inline constexpr Event<> LanguageShown{"MultipleLanguageManager.LanguageShown"};
