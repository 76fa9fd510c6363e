// LightComponentUI: how a lamp shines: one that people switch on and off, or one that always shines, which has more to be
// set. Each change shows at once.
#pragma once

#include "components/lighting/LightBinderComponent.h"
#include "components/lighting/LightData.h"
#include "editor/components/FlodUiBase.h"

class LightObject;
namespace engine {
class Button;
class DropDown;
class InputField;
class Light;
class Picture;
class Slider;
} // namespace engine

class LightComponentUI final : public FoldingPanel {
    DESCRIBED(LightComponentUI)
    using Of = LightData::LightDataType;

    // For Enter() with a lamp that always shines: as it was saved, or as it shines now.
    static Shared<LightData> DataOf(const Ref<SceneElement>& lamp);

    void DataSet() override;
    void Exit() override;
    void ResetData() override;

protected:
    void Created() override;
    std::vector<ComponentClass> Relations() const override;
    Shared<ObjComponentConfig::ComponentData> NewData() const override;

private:
    struct Amount { // set by a slider, or written beside it
        Ref<engine::Slider> slider;
        Ref<engine::InputField> text;
        Of of;
    };
    void Show();
    void ShowRows();
    void Set(Of of, const std::string& text);
    void Write(Of of, const std::string& text); // what is no number changes nothing
    void OnPickColor(Colour colour);
    void ApplyData();
    std::vector<Amount> Amounts() const;
    std::vector<std::pair<Ref<engine::InputField>, Of>> Numbers() const;

    Shared<ObjComponentConfig::LightBinderSaveData> binder_; // none for one that always shines
    Shared<LightData> curdata;
    Ref<engine::Light> light_;
    Callback<> asBefore_; // a lamp to switch is only lit while the panel is open

    // From the template.
    Ref<engine::DropDown> lighttype, lightshadow, CullingMask;
    Ref<engine::Button> lightcolor;
    Ref<engine::Picture> colour;
    Ref<engine::Slider> lightintensity, lightStrength, lightNearPlane;
    Ref<engine::InputField> intensitytext, Strengthtext, NearPlanetext, range, spotinner, spotouter;
    Ref<Node> rangepan, InnerOutSpotAngle, shadowpan, More; // More: not for lamps to switch
};
