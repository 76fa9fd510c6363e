#include "components/CLoadComponent.h"

DESCRIBE(CLoadComponent, Singleton<CLoadComponent>)

void CLoadComponent::Init() { NotYetBuilt(); }
