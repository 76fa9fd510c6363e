// RTCApplyPlaneView: the panel about the chosen model: where it stands and its colour, or all about its surface.
#pragma once

#include "editor/modelbuilder/RTCServices.h"
#include "editor/modelbuilder/SurfaceSteps.h"

class ColourPicker;
class RTCAdvanceComponent;
class RTCBaseComponent;
namespace engine {
class InputField;
class Toggle;
} // namespace engine

class RTCApplyPlaneView final : public Behaviour, public IRTCApplyPlaneView {
    DESCRIBED(RTCApplyPlaneView)
    static inline PerWorld<Ref<RTCApplyPlaneView>> Instance;

    void Show() override;
    void Hide() override;
    bool isShow() const override { return isShow_; }
    void SetIsShow(bool isShow) override { isShow_ = isShow; }
    Callback<bool> callbackShow() const override { return callbackShow_; }
    void SetCallbackShow(const Callback<bool>& callback) override { callbackShow_ = callback; }

    // Opens the colours; each that is picked is told, until a finger is lifted elsewhere.
    void SetFlexibleColorPicker(Colour startColor, const Callback<Colour>& action);
    // On all surfaces of the chosen model; see RTCAdvanceComponent::SetValue.
    void SetValue(const std::string& name, const std::string& text);
    // Each surface has a colour of its own, of which one may change a part.
    void SetColour(const std::string& name, const std::function<Colour(Colour own)>& change);

protected:
    void Created() override;
    void FirstRun() override;
    void LateFrame() override;

private:
    void Change(const std::string& name, const std::function<void(engine::Material&)>& change);
    void Refresh();
    void OnHex(const std::string& text);
    void CloseColours();

    Ref<ColourPicker> m_colorPicker;
    Ref<engine::InputField> m_16system_Input; // its colour as a text: "FF8A74"
    Ref<engine::Toggle> m_baseToogle, m_advanceToogle;
    Ref<RTCBaseComponent> m_rTCBaseComponent;
    Ref<RTCAdvanceComponent> m_rTCAdvanceComponent;

    SurfaceSteps surfaces_;
    Callback<bool> callbackShow_;
    bool isShow_ = false;
    bool isChanging_ = false; // by the panel itself, which shows it already
    bool wasOpen_ = false;    // the colours, before this frame
};
