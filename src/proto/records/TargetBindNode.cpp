/*
 * Describes a bind target; its body part is a plain int.
 */
#include "proto/records/TargetBindNode.h"

DESCRIBE(NodeStructInfo, Record, FIELDS(name, Positon, rotation, positionWeigth, rotateWeight))
DESCRIBE(TargetBindNode, Record, FIELDS(nodeStructInfo, animatorNodeType))
