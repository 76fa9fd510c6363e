/*
 * Names the fields by which a paintable part's record is described.
 */
#include "components/framework/SpecaMeshData.h"

DESCRIBE(SpecaMeshData, Record, FIELDS(objectName, iSmesh, isLine, isIcon, offoset, MeshID))
