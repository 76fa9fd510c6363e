/*
 * Describes both drag behaviours to the type system; neither lists any fields.
 */
#include "ui/widgets/UGUIDargEvent.h"

DESCRIBE(UGUIDargEvent, Behaviour)
DESCRIBE(UGUIEvenDrap, Behaviour)
