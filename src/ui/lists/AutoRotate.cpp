/*
 * Registers the behaviour AutoRotate with its field RotateSpeed.
 */
#include "ui/lists/AutoRotate.h"

DESCRIBE(AutoRotate, Behaviour, FIELDS(RotateSpeed))
