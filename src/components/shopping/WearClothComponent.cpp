#include "components/shopping/WearClothComponent.h"

DESCRIBE(WearClothComponent, Behaviour)

void WearClothComponent::RequestComplete(const List<Shared<VantaClient::UserClothElementData>>&) {
    NotYetBuilt();
}
