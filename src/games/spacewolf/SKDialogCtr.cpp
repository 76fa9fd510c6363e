/*
 * Hands a lookup by seat straight to NotYetBuilt(), ignoring the number.
 */
#include "games/spacewolf/SKDialogCtr.h"

Ref<Node> SKDialogCtr::GetPlayerModelByObj(int) { return NotYetBuilt(); }
