// LoadWatcher: the event bus of loading: progress, texts, sizes and changes of the network.
#pragma once

#include "core/events/EventBus.h"

class LoadWatcher : public EventBus<LoadWatcher> {};
