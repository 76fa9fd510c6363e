/*
 * Describes the picker on top of ColourPicker, with no fields of its own.
 */
#include "components/boards/drawing/MoxColorPick.h"

DESCRIBE(MoxColorPick, ColourPicker)
