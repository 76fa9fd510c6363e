/*
 * Shows the box of a scene element as a mark that can be edited, and writes its position, angles
 * and scale into the saved record. DataSet makes the mark, the button chooses it and Exit removes
 * it.
 */
#include "editor/components/panels/TriggerEventComponentView.h"

#include "components/framework/SceneElement.h"
#include "editor/components/panels/EditMark.h"
#include "engine/controls/Button.h"

DESCRIBE(TriggerEventComponentView, DecComponentBase, FIELDS(m_BoxSelectButton))

void TriggerEventComponentView::Created() {
    DecComponentBase::Created();
    m_BoxSelectButton->clicked.Add(
        {this, [this] { EditMark::Choose(boxTriggerExtend, m_BoxSelectButton); }});
}

void TriggerEventComponentView::DataSet() {
    Exit(); // the box of another thing
    m_componentTrigger = m_data.As<ObjComponentConfig::BoxExtendSaveData>();
    auto& box = *m_componentTrigger;
    bool isInWorld = box.isWorldTransform;
    Vector3 &place = isInWorld ? box.Position : box.LocalPosition,
            &angles = isInWorld ? box.Rotate : box.LocalRotate,
            &scale = isInWorld ? box.Scale : box.LocalScale;
    // The reference points into the record, so the callback also holds the record's shared
    // pointer; the target then lives as long as the mark can call back.
    auto into = [record = m_componentTrigger](Vector3& value) {
        return Callback<Vector3>([record, &value](Vector3 now) { value = now; });
    };
    boxTriggerExtend = EditMark::Make("CubeExtend", isInWorld ? nullptr : &m_selement->ThisNode());
    boxTriggerExtend->EnterLocalEvent(into(place), into(angles), into(scale));
    boxTriggerExtend->UpdataLocalValue(place, angles, scale);
}

void TriggerEventComponentView::Exit() { EditMark::Remove(boxTriggerExtend); }
