/*
 * Describes EntityObject to the engine as a kind of HGObject.
 */
#include "editor/EntityObject.h"

DESCRIBE(EntityObject, HGObject)
