/*
 * Shows a movable mark where the thing's icon is, with a sample icon on it. DataSet builds both
 * from the saved place; a move of the mark comes back through OnMoved, which saves the place and
 * takes the icon along. Exit removes the mark and hides the icon, and DataSet runs it first.
 */
#include "editor/components/panels/IconPositionComponent.h"

#include "components/framework/SceneElement.h"
#include "components/icons/ScreenUIIconSet.h"
#include "editor/components/panels/EditMark.h"
#include "engine/controls/Button.h"
#include "engine/ui/Visual.h"

DESCRIBE(IconPositionComponent, DecComponentBase, FIELDS(m_IconSpritSelect))

void IconPositionComponent::Created() {
    DecComponentBase::Created();
    m_IconSpritSelect->clicked.Add(
        {this, [this] { EditMark::Choose(modelData, m_IconSpritSelect); }});
}

void IconPositionComponent::DataSet() {
    Exit(); // the mark of another thing
    m_classData = m_data.As<ObjComponentConfig::IconPositonSaveData>();
    bool isInWorld = m_classData->isWorldTransform;
    // Without a parent the mark's local position is its place in the world, so UpdataLocalPosition
    // serves both cases.
    modelData = EditMark::Make("iconModelPosition", isInWorld ? nullptr : &m_selement->ThisNode());
    modelData->EnterLocalEvent({this, &IconPositionComponent::OnMoved});
    modelData->UpdataLocalPosition(isInWorld ? m_classData->Position : m_classData->LocalPosition);
    screenUIIconSet =
        ScreenUIIconSet::Init("iconcom", "qc_zb_bt", modelData->ThisNode().Position(), {});
    if (!screenUIIconSet)
        return;
    for (const auto& visual :
         screenUIIconSet->ThisNode().GetAllBelow<engine::Visual>(Inactive::Include))
        visual->SetTakesPointer(false); // the handle behind it is to be dragged
    screenUIIconSet->Group_Show();
}

void IconPositionComponent::Exit() {
    EditMark::Remove(modelData);
    if (screenUIIconSet)
        screenUIIconSet->Group_Hide();
}

// Writes the same field that DataSet read; the other one keeps its value.
void IconPositionComponent::OnMoved(Vector3 place) {
    (m_classData->isWorldTransform ? m_classData->Position : m_classData->LocalPosition) = place;
    // The icon needs the place in the world, which can differ from the given one when the mark
    // hangs on the thing.
    if (screenUIIconSet)
        screenUIIconSet->IconPositon = modelData->ThisNode().Position();
}
