/*
 * Describes the grid's nine settings as fields; no code runs.
 */
#include "ui/older/UIAMLayaoutGrid.h"

namespace VantaClient {

DESCRIBE(UIAMLayaoutGrid, Behaviour,
         FIELDS(line, column, childWidth, childHeight, data, objs, Item, parWidth, parHeight))

} // namespace VantaClient
