/*
 * Registers the behaviour MyScrollRectBanner_new, with no fields listed.
 */
#include "ui/lists/MyScrollRectBanner_new.h"

DESCRIBE(MyScrollRectBanner_new, Behaviour)
