#include "ui/widgets/ModifyTextBlur.h"

void ModifyTextBlur::AddModifyText(const Ref<Node>&) { NotYetBuilt(); }
