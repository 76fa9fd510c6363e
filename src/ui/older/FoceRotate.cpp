/*
 * Describes two turning behaviours, of which only FoceRotate has a field to list.
 */
#include "ui/older/FoceRotate.h"

DESCRIBE(FoceRotate, Behaviour, FIELDS(angle))
DESCRIBE(UIRotate, Behaviour)
