#include "home/manager/BuildObject.h"

DESCRIBE(BuildObject, EntityObject)
