#include "components/CLoadComponent.h"

DESCRIBE(CLoadComponent, Singleton<CLoadComponent>)
