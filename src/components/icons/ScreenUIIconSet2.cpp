/*
 * Keeps one icon per key whose place is read from the followed node each frame, so it moves along
 * without being told. A tap passes the newbie guide first, then reaches the owner's callback with
 * the new state and the icon itself.
 */
#include "components/icons/ScreenUIIconSet2.h"

#include "tasks/NewbieGuideController.h"
#include "util/CustomUtils.h"

DESCRIBE(ScreenUIIconSet2, AnimatorEditor::AddGroupBase)

Ref<ScreenUIIconSet2> ScreenUIIconSet2::Init(const std::string& arg, const Ref<Node>& iconData,
                                             const Ref<Node>& personParent,
                                             const std::string& iconPath,
                                             const Callback<bool, Ref<ScreenUIIconSet2>>& Act,
                                             const IconWay& way) {
    if (arg.empty())
        return {};
    Ref<ScreenUIIconSet2>& icon = (*SaveItem)[arg];
    // Returned untouched: the node, person and callback of a repeated call are not used.
    if (icon)
        return icon;
    auto node = Build(arg, iconPath, way.isNet);
    if (!node)
        return {};
    icon = node->Add<ScreenUIIconSet2>();
    icon->Set(way);
    icon->m_subitem = iconData;
    icon->m_person = personParent;
    icon->FingerEvent = Act;
    return icon;
}

void ScreenUIIconSet2::Clear() {
    for (const auto& [key, icon] : std::exchange(*SaveItem, {}))
        if (icon)
            Destroy(&icon->ThisNode());
}

// No place when the node is gone or inactive, or when a person was given and is inactive. An empty
// m_person does not count against it.
std::optional<Vector3> ScreenUIIconSet2::Place() const {
    bool isThere = m_subitem && m_subitem->IsActive() && // things go while the user stands there
                   // The icon belongs to the person, if there is one.
                   (!m_person || m_person->IsActive());
    return isThere ? std::optional(m_subitem->Position()) : std::nullopt;
}

void ScreenUIIconSet2::OnTap() {
    auto guide = NewbieGuideController::GetInstance();
    // Returns before NextState, so a refused tap changes neither the on/off state nor the guide's
    // centring, and the owner hears nothing of it.
    if (guide && guide->NewGuideIsUse(GuideType::NewbieGuide) &&
        !guide->NewGuideJumpScene("GuideBuygift"))
        return CustomUtils::BobAlter("请完成当前引导");
    FingerEvent(NextState(), this);
}
