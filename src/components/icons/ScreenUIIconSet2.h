// ScreenUIIconSet2: an icon on the screen that follows a node of the world.
// Not in use yet: subitem, Persondata.
#pragma once

#include "components/icons/ScreenIcon.h"

class ScreenUIIconSet2 : public ScreenIcon {
    DESCRIBED(ScreenUIIconSet2)

    // One for each `arg`, as it was first made. None without one.
    static Ref<ScreenUIIconSet2> Init(const std::string& arg, const Ref<Node>& iconData,
                                      const Ref<Node>& personParent, const std::string& iconPath,
                                      const Callback<bool, Ref<ScreenUIIconSet2>>& Act,
                                      const IconWay& way = {});
    static void Clear();
    void SetSceneCenter() { mGuideIsUse = true; } // up to the next tap

    const Ref<Node>& subitem() const { return m_subitem; }   // what it follows
    const Ref<Node>& Persondata() const { return m_person; } // it only shows while this is active

private:
    std::optional<Vector3> Place() const override;
    void OnTap() override;

    Ref<Node> m_subitem, m_person;
    Callback<bool, Ref<ScreenUIIconSet2>> FingerEvent;
    static inline PerWorld<Map<std::string, Ref<ScreenUIIconSet2>>> SaveItem;
};
