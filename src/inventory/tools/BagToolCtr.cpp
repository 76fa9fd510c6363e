#include "inventory/tools/BagToolCtr.h"

#include "engine/scene/Clip.h"

DESCRIBE(BagToolCtr, Singleton<BagToolCtr>)

bool BagToolCtr::NeedChangeAni() const { return NotYetBuilt(); }
Shared<engine::Clip> BagToolCtr::WalkClip() const { return NotYetBuilt(); }
Shared<engine::Clip> BagToolCtr::RunClip() const { return NotYetBuilt(); }
Shared<engine::Clip> BagToolCtr::IdleClip() const { return NotYetBuilt(); }
void BagToolCtr::CleatList() { NotYetBuilt(); }
