// CustomRoleForm: shapes a body part by part. Dots show where its bones are.
#pragma once

#include "avatar/formshell/AvatarForm.h"

namespace engine {
class Label;
class Slider;
} // namespace engine

namespace VantaClient {

class CommonList;
class DRCustomBody;

class CustomRoleForm final : public AvatarForm {
    DESCRIBED(CustomRoleForm)

    void OnOpen(const Any& userData) override;
    void ClickBackBtn(); // to the editor

protected:
    void Created() override;
    void LateFrame() override;

private:
    void ShowRow(const Ref<Node>& cell, const Any& row);
    void ShowSelected(); // none before somebody stands there
    void OnSliderValueChange(float value);

    Ref<engine::Label> curShow;
    Ref<CommonList> Scroll;
    Ref<engine::Slider> curSlider;
    Ref<Node> point; // the pattern of the dots
    List<Ref<Node>> pointList;
    Shared<DRCustomBody> selectData;
};

} // namespace VantaClient
