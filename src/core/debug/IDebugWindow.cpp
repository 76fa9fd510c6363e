/*
 * Describes BaseDebugWindow as a Behaviour, without listing fields or methods.
 */
#include "core/debug/IDebugWindow.h"

namespace brask {
DESCRIBE(BaseDebugWindow, Behaviour)
}
