/*
 * Registers EventTriggerListenerHotFix as a Behaviour and names no fields for it.
 */
#include "ui/widgets/EventTriggerListenerHotFix.h"

DESCRIBE(EventTriggerListenerHotFix, Behaviour)
