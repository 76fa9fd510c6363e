// ScreenUIIconSet2: an icon on the screen that follows a node of the world.
#pragma once

#include "ui/widgets/AddGroupBase.h"

namespace engine {
class Button;
}

class ScreenUIIconSet2 : public AnimatorEditor::AddGroupBase {
    DESCRIBED(ScreenUIIconSet2)

    static Ref<ScreenUIIconSet2> Init(const std::string& arg, const Ref<Node>& iconData,
                                      const Ref<Node>& personParent, const std::string& iconPath,
                                      const Callback<bool, Ref<ScreenUIIconSet2>>& Act,
                                      const std::string& parentname, bool isopClick, bool isNet,
                                      float alphaTime);

    Ref<engine::Button> OnClickPoint;
    bool m_isclick = false; // what the last tap told
    bool firstOpen = false; // whoever owns it shows and hides it
};
