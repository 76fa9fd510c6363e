// EditMark: something that stands at a thing while a panel is open, and shows what can be moved there.
#pragma once

#include "components/lighting/UniversityModelData.h"

namespace engine {
class Button;
}

namespace EditMark {

// One of content/templates/Model/Component_Model. Without a parent it stands in the world.
Ref<UniversityModelData> Make(const std::string& model, const Ref<Node>& parent);
void Remove(Ref<UniversityModelData>& mark); // also when there is none
// With the handle; a second tap on the same button lets go of it.
void Choose(const Ref<PTCMoveGameBase>& target, const Ref<engine::Button>& button);

} // namespace EditMark
