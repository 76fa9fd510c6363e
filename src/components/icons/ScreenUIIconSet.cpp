/*
 * Keeps one icon per key in SaveItem, building it on the first Init and only moving it on later
 * ones. Clear empties both kinds of icons.
 */
#include "components/icons/ScreenUIIconSet.h"

#include "components/icons/ScreenUIIconSet2.h"

DESCRIBE(ScreenUIIconSet, AnimatorEditor::AddGroupBase)

Ref<ScreenUIIconSet> ScreenUIIconSet::Init(const std::string& arg, const std::string& iconPath,
                                           Vector3 iconPosition, const Callback<bool>& Act,
                                           const IconWay& way) {
    // A reference into the map, so assigning to it stores the icon. If Build fails, the slot stays
    // empty and the next Init tries again.
    Ref<ScreenUIIconSet>& icon = (*SaveItem)[arg];
    if (!icon) {
        auto node = Build(arg, iconPath, way.isNet);
        if (!node)
            return {};
        icon = node->Add<ScreenUIIconSet>();
        icon->Set(way);
        icon->FingerEvent = Act;
    }
    icon->IconPositon = iconPosition;
    return icon;
}

void ScreenUIIconSet::Clear() {
    for (const auto& [key, icon] : std::exchange(*SaveItem, {}))
        if (icon)
            Destroy(&icon->ThisNode());
    ScreenUIIconSet2::Clear();
}
