/*
 * Holds the description alone; each handler is a one-line forward in the header.
 */
#include "ui/older/EventTriggerListenerHotFix.h"

DESCRIBE(EventTriggerListenerHotFix, Behaviour)
