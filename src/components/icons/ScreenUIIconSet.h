// ScreenUIIconSet: an icon on the screen above a place in the world.
#pragma once

#include "ui/widgets/AddGroupBase.h"

class ScreenUIIconSet : public AnimatorEditor::AddGroupBase {
    DESCRIBED(ScreenUIIconSet)

    static Ref<ScreenUIIconSet> Init(const std::string& arg, const std::string& iconPath,
                                     Vector3 iconPosition, const Callback<bool>& Act,
                                     const std::string& parentname, bool isopClick, bool isNet,
                                     float alphaTime);
    Vector3 IconPositon;
};
