// RTCBaseComponent: place, turn, size and colour of the chosen model. It follows the model, whoever moves it.
#pragma once

#include "editor/modelbuilder/TransFrom.h"
#include "ui/widgets/AddGroupBase.h"

namespace engine {
class Button;
class Toggle;
} // namespace engine

class RTCBaseComponent final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(RTCBaseComponent)

    void Group_Show() override;
    void Group_Hide() override;

    void Created() override;
    void LateFrame() override;

private:
    void ValueEventHandler(const GameTransformType& kind, const Vector3& value);
    void ColorEventHandle(const Colour& colour);
    void ShowPlace();
    void ShowColour();

    Ref<Node> TranPositonParent, TranRotateParent, TranScaleParent;
    std::optional<TransFrom> m_transPosition, m_transRotate, m_transScale;
    Ref<Node> Colours; // with a toggle for each that is offered
    Ref<engine::Button> More;

    Ref<Node> shown_;
    unsigned place_ = 0; // as it showed last
};
