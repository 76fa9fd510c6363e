/*
 * Registers EventTriggerListener as a Behaviour and names no fields for it.
 */
#include "ui/widgets/EventTriggerListener.h"

DESCRIBE(EventTriggerListener, Behaviour)
