/*
 * Describes the older page base, whose methods are all inline in the header.
 */
#include "ui/older/BaseView.h"

DESCRIBE(BaseView, Behaviour)
