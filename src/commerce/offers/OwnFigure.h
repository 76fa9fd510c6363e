// OwnFigure: the user's avatar on a page that has something for them, glad about it.
#pragma once

class AvatarStage;

namespace OwnFigure {
void Show(const Ref<AvatarStage>& stage, const std::string& does = "hurray"); // a clip
}
