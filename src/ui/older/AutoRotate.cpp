/*
 * Puts RotateSpeed among the described fields; the turning itself is inline in the header.
 */
#include "ui/older/AutoRotate.h"

DESCRIBE(AutoRotate, Behaviour, FIELDS(RotateSpeed))
