// TextureLoadComWatcher: tells list cells that a picture they may wait for has been loaded.
#pragma once

#include "core/events/EventBus.h"

class TextureLoadComWatcher : public EventBus<TextureLoadComWatcher> {};
