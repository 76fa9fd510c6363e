/*
 * Edits a lamp through one LightData, curdata, whichever of two record types the panel was entered
 * with. DataSet takes curdata from the record itself or, for a lamp to switch, fills a fresh one
 * from LightBinderSaveData, and Show writes it to the controls. A change passes through Set, which
 * stores the text, adapts the visible rows and has ApplyData carry it to the saved record and the
 * light in the scene. For a lamp to switch, DataSet notes how its light was and Exit puts that
 * back.
 */
#include "editor/components/panels/LightComponentUI.h"

#include "components/framework/SceneElement.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/components/DecComponentTotal.h"
#include "engine/controls/Button.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Slider.h"
#include "engine/draw/Light.h"
#include "engine/ui/Picture.h"
#include "scene/document/BuildsData.h"
#include "util/ConstantUtils.h"

DESCRIBE(LightComponentUI, FoldingPanel,
         FIELDS(lighttype, lightshadow, CullingMask, lightcolor, colour, lightintensity,
                lightStrength, lightNearPlane, intensitytext, Strengthtext, NearPlanetext, range,
                spotinner, spotouter, rangepan, InnerOutSpotAngle, shadowpan, More))

using engine::LightKind;

// As the fields have room for it.
static std::string InHundredths(const std::string& text) {
    // For example, 0.456 becomes 45.6, is rounded to 46 and gives 0.46. Text that is no number
    // comes back as it was.
    const auto number = engine::ParseNumber(text);
    return number ? ToText(float(std::round(*number * 100) / 100)) : text;
}
static std::string WriteColour(Colour c) { return Format("{0},{1},{2},{3}", c.r, c.g, c.b, c.a); }

Shared<LightData> LightComponentUI::DataOf(const Ref<SceneElement>& lamp) {
    // The saved record itself is handed out, so edits go straight into it.
    if (lamp->buildsData && lamp->buildsData->lightdata)
        return lamp->buildsData->lightdata;
    // A record made here isn't yet put into buildsData; ApplyData does that at the first change.
    // Without a light below the lamp it stays as created.
    auto data = Create<LightData>();
    if (auto light = lamp->ThisNode().GetBelow<engine::Light>(Inactive::Include)) {
        data->SetData(Of::lighttype, ToText(int(light->kind)));
        data->SetData(Of::color, WriteColour(light->colour));
        data->SetData(Of::intensity, ToText(light->intensity));
        data->SetData(Of::shadowtype, ToText(int(light->shadows)));
        data->SetData(Of::shadowstrength, ToText(light->shadowStrength));
        data->SetData(Of::shadownearplane, ToText(light->shadowNear));
        data->SetData(Of::range, ToText(light->range));
        data->SetData(Of::Spotinner, ToText(light->innerAngle));
        data->SetData(Of::spotouter, ToText(light->outerAngle));
    }
    return data;
}

std::vector<ComponentClass> LightComponentUI::Relations() const {
    if (!binder_)
        return {};
    return {ComponentClass::BoxExtendSave, ComponentClass::IconPositonSave};
}

// Created and Show both walk this list, so a slider, its field and the value they stand for are
// tied in one place.
std::vector<LightComponentUI::Amount> LightComponentUI::Amounts() const {
    return {{lightintensity, intensitytext, Of::intensity},
            {lightStrength, Strengthtext, Of::shadowstrength},
            {lightNearPlane, NearPlanetext, Of::shadownearplane}};
}
std::vector<std::pair<Ref<engine::InputField>, LightData::LightDataType>>
LightComponentUI::Numbers() const {
    return {{range, Of::range}, {spotinner, Of::Spotinner}, {spotouter, Of::spotouter}};
}

void LightComponentUI::Created() {
    FoldingPanel::Created();
    lighttype->changed.Add({this, [this](int option) {
                                // A lamp to switch has no directional option, so its option 1 has
                                // to be turned into LightKind::Point. For the other lamps the
                                // option is the kind's own number.
                                const bool isBulb = binder_ && option > 0;
                                Set(Of::lighttype, ToText(isBulb ? int(LightKind::Point) : option));
                            }});
    lightshadow->changed.Add({this, [this](int type) { Set(Of::shadowtype, ToText(type)); }});
    CullingMask->changed.Add({this, [this](int) { Set(Of::CullingMask, CullingMask->Chosen()); }});
    lightcolor->clicked.Add({this, [this] {
                                 DecComponentTotal::Instance()->ShowPickColor(
                                     {this, &LightComponentUI::OnPickColor}, curdata->getcolor());
                             }});
    for (const Amount& amount : Amounts()) {
        amount.slider->changed.Add({this, [=, this](float value) {
                                        auto text = InHundredths(ToText(value));
                                        amount.text->SetTextSilently(text);
                                        // The rounded text is stored, so a slider at 0.456 leaves
                                        // 0.46 both in the field and in curdata.
                                        Set(amount.of, text);
                                    }});
        amount.text->ended.Add(
            {this, [=, this](const std::string& text) { Write(amount.of, text); }});
    }
    for (const auto& [field, of] : Numbers())
        field->ended.Add({this, [this, of](const std::string& text) { Write(of, text); }});
}

void LightComponentUI::DataSet() {
    FoldingPanel::DataSet();
    light_ = m_selement->ThisNode().GetBelow<engine::Light>(Inactive::Include);
    // m_data holds one of two record types, and the cast that doesn't fit gives null. From here on
    // binder_ tells which lamp it is.
    binder_ = m_data.As<ObjComponentConfig::LightBinderSaveData>();
    curdata = m_data.As<LightData>();
    List<std::string> kinds = {Translated("聚光灯"), Translated("平行光"), Translated("点光源")};
    if (binder_) // a lamp to switch can't be a sun
        kinds.erase(kinds.begin() + 1);
    lighttype->SetOptions(kinds);
    if (binder_) {
        curdata = Create<LightData>();
        curdata->SetData(Of::lighttype,
                         ToText(int(binder_->type == 0 ? LightKind::Spot : LightKind::Point)));
        curdata->SetData(Of::range, ToText(binder_->range));
        curdata->SetData(Of::color, WriteColour(binder_->color));
        // Noted before ApplyData below switches the light on and overwrites these values.
        if (light_)
            asBefore_ = {light_,
                         [light = light_, kind = light_->kind, range = light_->range,
                          colour = light_->colour, isOn = light_->ThisNode().IsSwitchedOn()] {
                             light->kind = kind;
                             light->range = range;
                             light->colour = colour;
                             light->ThisNode().SetActive(isOn);
                         }};
        ApplyData();
    }
    Show();
}

void LightComponentUI::Exit() {
    FoldingPanel::Exit();
    // Emptied as it runs, so a later Exit doesn't put an old state back on the light.
    std::exchange(asBefore_, {})();
}

Shared<ObjComponentConfig::ComponentData> LightComponentUI::NewData() const {
    return Create<ObjComponentConfig::LightBinderSaveData>();
}

// Nobody keeps how the lamp was in the catalogue, so it gets the usual light.
void LightComponentUI::ResetData() {
    if (binder_)
        return FoldingPanel::ResetData();
    // DataSet takes curdata from m_data, so the new record has to be in place first. It applies
    // nothing for this lamp, hence the call after it.
    m_data = Create<LightData>();
    DataSet();
    ApplyData();
}

// -- The controls ----------------------------------------------------------------------------------------------------

void LightComponentUI::Show() {
    const int kinds = int(lighttype->Options().size());
    // A point light is kind 2, but a lamp to switch has two options, so the clamp gives 1, its
    // last one, which is the point light.
    lighttype->SetValueSilently(std::clamp(curdata->getlighttype(), 0, kinds - 1));
    lightshadow->SetValueSilently(std::clamp(curdata->getshadowtype(), 0, 2));
    // A layer that isn't among the options shows as the first one.
    int layer = CullingMask->Options().IndexOf(curdata->GetData(Of::CullingMask));
    CullingMask->SetValueSilently(std::max(layer, 0));
    colour->SetFill(engine::Fill{curdata->getcolor()});
    for (const Amount& amount : Amounts()) {
        const std::string text = curdata->GetData(amount.of);
        amount.slider->SetValueSilently(engine::ToFloat(text));
        amount.text->SetTextSilently(InHundredths(text));
    }
    for (const auto& [field, of] : Numbers())
        field->SetTextSilently(InHundredths(curdata->GetData(of)));
    ShowRows();
}

void LightComponentUI::ShowRows() {
    auto kind = LightKind(curdata->getlighttype());
    More->SetActive(!binder_);
    rangepan->SetActive(kind != LightKind::Directional);
    InnerOutSpotAngle->SetActive(!binder_ && kind == LightKind::Spot);
    shadowpan->SetActive(!binder_ && curdata->getshadowtype() != 0);
}

void LightComponentUI::Write(Of of, const std::string& text) {
    const auto number = engine::ParseNumber(text);
    // The field shows hundredths while curdata may hold more: 0.456 shows as 0.46, and leaving the
    // field untouched mustn't store that. A new -3 is stored as 0.
    if (number && text != InHundredths(curdata->GetData(of)))
        Set(of, *number < 0 ? "0" : text); // below 0 it shines as at 0
    // Also after text that was not taken, so that the field gets its last good value back.
    Show();
}

// The text has to be stored first, since both calls after it read curdata and not the controls.
void LightComponentUI::Set(Of of, const std::string& text) {
    curdata->SetData(of, text);
    ShowRows();
    ApplyData();
}

void LightComponentUI::OnPickColor(Colour picked) {
    colour->SetFill(engine::Fill{picked});
    Set(Of::color, WriteColour(picked));
}

void LightComponentUI::ApplyData() {
    if (!binder_) {
        m_selement->buildsData->lightdata = curdata;
        if (light_)
            curdata->ApplyTo(*light_);
        return;
    }
    // It has a spot, or shines all round.
    binder_->type = curdata->getlighttype() == int(LightKind::Spot) ? 0 : 1;
    binder_->range = std::max(curdata->getrange(), 0.f);
    binder_->color = curdata->getcolor();
    // The record is complete by now, so a lamp without a light still keeps the change.
    if (!light_)
        return;
    light_->ThisNode().SetActive(true);
    light_->kind = binder_->type == 0 ? LightKind::Spot : LightKind::Point;
    light_->range = binder_->range;
    light_->colour = binder_->color;
}
