#include "social/plaza/PersonUserInfoItem.h"

DESCRIBE(PersonUserInfoItem, Behaviour)

void PersonUserInfoItem::ClickImageCard() { NotYetBuilt(); }
void PersonUserInfoItem::LoadModel(bool, const Ref<PersonUserInfoItem>&) { NotYetBuilt(); }
