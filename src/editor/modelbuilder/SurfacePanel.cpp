// The panel of the model builder for all about a surface but its plain colour. Rows that would change nothing aren't there.
#include "editor/modelbuilder/RTCApplyPlaneView.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "scene/materials/RTCAdvanceComponent.h"
#include "ui/attributes/DECAttrCreater.h"

DESCRIBE(RTCAdvanceComponent, AnimatorEditor::AddGroupBase, FIELDS(creater))

// Rows for values of the shader, which show those of one material and tell of changes.
class RTCAdvanceComponent::Rows {
public:
    // Lives only while Group_Show runs. The callbacks of the rows outlast it, so they capture the
    // panel and never this object.
    Rows(RTCAdvanceComponent& panel, const engine::Material& material)
        : panel_(panel), make_(*panel.creater), material_(material) {}

    bool IsOn(const char* value) const { return material_.GetFloat(value) == 1; }
    void Title(const char* name) { make_.CreateTitleAttr(name); }
    // Other rows follow from these two.
    bool Switch(const char* name, const char* value) {
        // Compares pointers, not text, so callers must pass Glow itself. It is a keyword of the
        // shader, while the other switches are numbers that are on at 1. The callback also keeps
        // the pointer, so a name has to outlive the row, as literals do.
        const bool isOn = value == Glow ? material_.HasKeyword(value) : IsOn(value);
        make_.CreateGroupToggleAttr(name, isOn, {&panel_, [=, &panel = panel_](bool on) {
                                                     // The value goes first, because Group_Show reads the
                                                     // material again to decide which rows there are.
                                                     panel.SetValue(value, on ? "1" : "0");
                                                     panel.Group_Show();
                                                 }});
        return isOn;
    }
    int Choice(const char* name, const char* value, const std::vector<std::string>& options) {
        // Callers use the result as an index, so a stored number beyond the options is brought
        // into range: with four options, 7 becomes 3.
        const int chosen = std::clamp(material_.GetInt(value), 0, int(options.size()) - 1);
        make_.CreateEnumAttr(name, options, chosen, {&panel_, [=, &panel = panel_](int option) {
                                                         panel.SetValue(value, ToText(option));
                                                         panel.Group_Show();
                                                     }});
        return chosen;
    }
    Ref<RangeFloatAttr> Amount(const char* name, const char* value, float least = 0,
                               float most = 1) {
        // The row is returned so that a caller can restrict it further. No rebuild follows a
        // change: no other row depends on an amount, and clearing the rows would take away the one
        // in use.
        return make_.CreateRangeFloatAttr(name, least, most, material_.GetFloat(value),
                                          {&panel_, [=, &panel = panel_](float amount) {
                                               panel.SetValue(value, ToText(amount));
                                           }});
    }
    void Tint(const char* name, const char* value) { // its alpha says how strong it is
        make_.CreateColorAttr(name, material_.GetColour(value),
                              {&panel_, [=](Colour colour) {
                                   // The alpha of the chosen colour is dropped: red picked over a
                                   // colour with alpha 0.4 gives red with alpha 0.4.
                                   SetColour(value,
                                             [=](Colour own) { return colour.WithAlpha(own.a); });
                               }});
    }
    // Shows the opposite of alpha: an alpha of 0.3 stands at 0.7. The row ends at 0.95, so alpha
    // can't go below 0.05 here and the model can't be made to vanish entirely.
    void Clearness(const char* name) {
        make_.CreateRangeFloatAttr(
            name, 0, 0.95f, 1 - material_.GetColour("_BaseColor").a,
            {&panel_, [](float clear) {
                 SetColour("_BaseColor", [=](Colour own) { return own.WithAlpha(1 - clear); });
             }});
    }
    static constexpr const char* Glow = "_EMISSION";

private:
    // Takes a function of the present colour instead of a finished one, so that Tint can replace
    // the colour and Clearness the alpha without touching the rest.
    static void SetColour(const char* value, const std::function<Colour(Colour own)>& change) {
        (*RTCApplyPlaneView::Instance)->SetColour(value, change);
    }

    RTCAdvanceComponent& panel_;
    DECAttrCreater& make_;
    const engine::Material& material_;
};

// -- What there is -------------------------------------------------------------------------------------------------------------

template <class Rows>
static void AddShade(Rows& rows) {
    // The order is shared by the options below, the numbers stored in _CelPrimaryMode and the
    // entries of shades, so a new kind has to be added to all of them at the same place.
    enum { Soft, TwoTones, Steps, Smooth };
    const int kind = rows.Choice("明暗", "_CelPrimaryMode", {"柔和", "两色", "分层", "渐变"});
    if (kind == Soft)
        return;
    // The first entry is never read, as Soft has returned by now; it keeps the others at the index
    // of their kind.
    const char* const shades[] = {"", "_ColorDim", "_ColorDimSteps", "_ColorDimCurve"};
    rows.Tint("暗部颜色", shades[kind]);
    if (kind == TwoTones) {
        rows.Amount("暗部大小", "_SelfShadingSize");
        rows.Amount("边缘柔和", "_ShadowEdgeSize");
        rows.Amount("平整", "_Flatness");
    }
    // Steps are counted, so the slider from 1 to 8 is held to whole numbers.
    if (kind == Steps)
        rows.Amount("层数", "_CelNumSteps", 1, 8)->SetWhole();
    // Offered for each kind but Soft.
    if (rows.Switch("第二层暗部", "_CelExtraEnabled")) {
        rows.Tint("颜色", "_ColorDimExtra");
        rows.Amount("大小", "_SelfShadingSizeExtra");
        rows.Amount("边缘柔和", "_ShadowEdgeSizeExtra");
        rows.Amount("平整", "_FlatnessExtra");
    }
}

// Only drawn with bands of shade.
template <class Rows>
static void AddLight(Rows& rows) {
    // These follow the order of the options and the numbers stored in _BuiltinShadowMode.
    enum { None, Darker, Coloured };
    const int kind = rows.Choice("影子", "_BuiltinShadowMode", {"没有影子", "变暗", "染色"});
    if (kind == Darker)
        rows.Amount("深浅", "_BuiltinShadowPower");
    if (kind == Coloured)
        rows.Tint("颜色", "_BuiltinShadowColor");
    // Applies to darkened and to coloured shadows alike, so it stands outside both cases.
    if (kind != None)
        rows.Amount("清晰", "_BuiltinShadowSharpness", 1, 10);
    rows.Title("光线");
    rows.Amount("受光影响", "_LightContribution");
    if (rows.Switch("固定光线方向", "_OverrideLightmapDir")) {
        rows.Amount("倾斜", "_LightmapDirectionPitch", 0, 90);
        rows.Amount("方向", "_LightmapDirectionYaw", 0, 360);
    }
}

// Each switch returns what the material held when the rows were built. Rows under it therefore
// appear or go only with the rebuild that a tap sets off.
template <class Rows>
static void AddEffects(Rows& rows) {
    if (rows.Switch("高光", "_SpecularEnabled")) {
        rows.Tint("颜色", "_FlatSpecularColor");
        rows.Amount("大小", "_FlatSpecularSize");
        rows.Amount("边缘柔和", "_FlatSpecularEdgeSmoothness");
    }
    if (rows.Switch("边缘光", "_RimEnabled")) {
        rows.Tint("颜色", "_FlatRimColor");
        rows.Amount("大小", "_FlatRimSize");
        rows.Amount("边缘柔和", "_FlatRimEdgeSmoothness");
        rows.Amount("朝向光线", "_FlatRimLightAlign");
    }
    if (rows.Switch("渐变色", "_GradientEnabled")) {
        rows.Tint("颜色", "_ColorGradient");
        // Begins at 0.1, so a length of 0 can't be chosen.
        rows.Amount("长度", "_GradientSize", 0.1f, 10);
        rows.Amount("方向", "_GradientAngle", 0, 360);
        rows.Amount("左右", "_GradientCenterX", -3, 3);
        rows.Amount("上下", "_GradientCenterY", -3, 3);
    }
    if (rows.Switch("描边", "_OutlineEnabled")) {
        rows.Tint("颜色", "_OutlineColor");
        rows.Amount("粗细", "_OutlineWidth", 0, 10);
        rows.Amount("远处变细", "_CameraDistanceImpact");
        rows.Amount("只留外框", "_OutlineDepthOffset");
    }
    if (rows.Switch("发光", Rows::Glow))
        rows.Tint("颜色", "_EmissionColor");
    // Alpha is offered only while the surface is switched to transparent.
    if (rows.Switch("透明", "_Surface"))
        rows.Clearness("透明度");
}

// Opens the panel and also refreshes it, since switches and choices call it after each change. The
// order of the calls below is the order of the rows.
void RTCAdvanceComponent::Group_Show() {
    ThisNode().SetActive(true);
    // Cleared before looking for a model, so that without one, or without a material, the panel is
    // empty and doesn't show rows of the model before.
    creater->ClearAllAttr();
    auto model = engine::Editor::Inst()->Active();
    auto material = model ? model->Get<engine::MeshRenderer>()->GetMaterial() : nullptr;
    if (!material)
        return;
    Rows rows(*this, *material);
    AddShade(rows);
    // 0 is the soft kind, for which AddShade stops after its first row as well.
    if (material->GetInt("_CelPrimaryMode") != 0)
        AddLight(rows);
    AddEffects(rows);
}

// The rows stay in the hidden node until the next Group_Show clears them.
void RTCAdvanceComponent::Group_Hide() { ThisNode().SetActive(false); }

// Switches, choices and amounts come through here as text, whatever the shader holds: a switch
// sends "1" or "0", a choice its index. Colours go through Rows::SetColour instead.
void RTCAdvanceComponent::SetValue(const char* name, const std::string& text) {
    (*RTCApplyPlaneView::Instance)->SetValue(name, text);
}
