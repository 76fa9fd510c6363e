/*
 * Registers a behaviour without fields, methods or code of its own.
 */
#include "ui/older/MyScrollRectBanner_new.h"

DESCRIBE(MyScrollRectBanner_new, Behaviour)
