// Watcher: the event bus between features. Its shared events are in MessageTypes.h.
#pragma once

#include "core/events/EventBus.h"

class Watcher : public EventBus<Watcher> {};
