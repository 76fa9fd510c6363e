// UniversityModelData: makes a node movable in the component editor, and tells who asked for it where it came to stand.
//
//   mark->Add<UniversityModelData>()->EnterLocalEvent({this, &IconPositionComponent::OnMoved});
//   mark->Get<UniversityModelData>()->UpdataLocalPosition(saved); // tells nobody
//
// Not in use yet: EnterGlobalEvent, UpdataGlobalValue.
#pragma once

#include "components/lighting/PTCMoveGameBase.h"

class UniversityModelData final : public PTCMoveGameBase {
    DESCRIBED(UniversityModelData)
    using Hear = Callback<Vector3>;

    // Angles are in degrees. Any of them may be left out.
    void EnterLocalEvent(const Hear& position, const Hear& rotation = {}, const Hear& scale = {});
    void EnterGlobalEvent(const Hear& position, const Hear& rotation = {}, const Hear& scale = {});

    void UpdataLocalValue(Vector3 position, Vector3 rotation, Vector3 scale);
    void UpdataGlobalValue(Vector3 position, Vector3 rotation, Vector3 scale); // the scale is local
    void UpdataLocalPosition(Vector3 position) { ThisNode().SetLocalPosition(position); }
    void UpdataLocalRotate(Vector3 rotation) { ThisNode().SetLocalAngles(rotation); }
    void UpdataGlobalPosition(Vector3 position) { ThisNode().SetPosition(position); }
    void UpdataGlobalRotate(Vector3 rotation) { ThisNode().SetAngles(rotation); }
    void UpdataScale(Vector3 scale) { ThisNode().SetLocalScale(scale); }

    void OnMoveGizmoDragEnd() override;
    void OnRotateGizmoDragBegin() override { OnRotateGizmoDragEnd(); }
    void OnRotateGizmoDragEnd() override;
    void OnScaleGizmoDragEnd() override;

private:
    Hear m_localPosition, m_localRotate, m_localScale;
    Hear m_globalPosition, m_globalRotate, m_globalScale;
};
