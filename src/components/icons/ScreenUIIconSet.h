// ScreenUIIconSet: an icon on the screen above a place in the world.
#pragma once

#include "components/icons/ScreenIcon.h"

class ScreenUIIconSet : public ScreenIcon {
    DESCRIBED(ScreenUIIconSet)

    // One for each `arg`: asked for again, it goes to the new place and stays what it was.
    static Ref<ScreenUIIconSet> Init(const std::string& arg, const std::string& iconPath,
                                     Vector3 iconPosition, const Callback<bool>& Act,
                                     const IconWay& way = {});
    static void Clear(); // all icons, of the other kind too: the scene is left

    Vector3 IconPositon;

private:
    std::optional<Vector3> Place() const override { return IconPositon; }
    void OnTap() override { FingerEvent(NextState()); }

    Callback<bool> FingerEvent;
    static inline PerWorld<Map<std::string, Ref<ScreenUIIconSet>>> SaveItem;
};
