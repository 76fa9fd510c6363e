/*
 * Registers the common base of the debugger's tabs, without fields or methods.
 */
#include "devtools/debugger/IDebugWindow.h"

namespace brask {
DESCRIBE(BaseDebugWindow, Behaviour)
}
