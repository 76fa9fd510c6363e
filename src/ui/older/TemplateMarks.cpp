/*
 * Describes five behaviours that have neither fields nor methods of their own.
 */
#include "ui/older/TemplateMarks.h"

DESCRIBE(BtnClickScale, Behaviour)
DESCRIBE(UIShortcutsShow, Behaviour)
DESCRIBE(CircleRotate, Behaviour)
DESCRIBE(RotateOperationHandle, Behaviour)
DESCRIBE(FontRebuildFix, Behaviour)
