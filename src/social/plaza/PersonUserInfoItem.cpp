#include "social/plaza/PersonUserInfoItem.h"

#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(PersonUserInfoItem, Behaviour)

void PersonUserInfoItem::ClickImageCard() { FeatureDoor::NotYetBuilt(); }
void PersonUserInfoItem::LoadModel(bool, const Ref<PersonUserInfoItem>&) { NotYetBuilt(); }
