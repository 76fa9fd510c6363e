/*
 * Registers two behaviours, FoceRotate with its field angle and UIRotate without fields.
 */
#include "ui/widgets/FoceRotate.h"

DESCRIBE(FoceRotate, Behaviour, FIELDS(angle))
DESCRIBE(UIRotate, Behaviour)
