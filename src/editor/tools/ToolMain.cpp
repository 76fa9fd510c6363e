#include "editor/tools/ToolMain.h"

DESCRIBE(ToolMain, Object)

void ToolMain::ClearTool() { NotYetBuilt(); }
