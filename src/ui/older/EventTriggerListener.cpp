/*
 * Only describes the class; its forwarding methods are inline in the header.
 */
#include "ui/older/EventTriggerListener.h"

DESCRIBE(EventTriggerListener, Behaviour)
