/*
 * Describes BuildFunBar as an EditBar; its pointer handlers are in the header.
 */
#include "editor/bars/BuildFunBar.h"

DESCRIBE(BuildFunBar, EditBar)
