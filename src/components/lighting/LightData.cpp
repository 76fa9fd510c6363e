/*
 * Holds a lamp's settings as a list of texts indexed by LightDataType, and turns them into
 * numbers, a colour and a layer mask when ApplyTo writes them to a light.
 */
#include "components/lighting/LightData.h"

#include "engine/draw/Light.h"
#include "util/ConstantUtils.h"

DESCRIBE(LightData, ComponentData, FIELDS(d))

List<Text> LightData::Defaults() {
    // In the order of LightDataType: entry 7, "10", is the range. A change to one needs the same
    // change in the other.
    return {"1", "1,1,1,1", "0.01", "0", "1", "0.1", "Everything", "10", "21.8", "30"};
}

std::string LightData::GetData(LightDataType type) const {
    // A list shorter than the enum gives an empty text here, and Number then falls back to the
    // default.
    return size_t(type) < d.size() ? std::string(d[size_t(type)]) : "";
}
void LightData::SetData(LightDataType type, const std::string& text) {
    if (size_t(type) < d.size())
        d[size_t(type)] = text;
}

float LightData::Number(LightDataType type) const {
    return engine::ToFloat(GetData(type), engine::ToFloat(std::string(Defaults()[size_t(type)])));
}

Colour LightData::getcolor() const {
    return ConstantUtils::StringToColor(GetData(LightDataType::color));
}

int LightData::getCullingMask(const std::string& layer) {
    // -1 has all bits set, so every layer is lit.
    if (layer == "Everything")
        return -1;
    return engine::Layers::Mask({layer == "TransparentFX"    ? "Effects"
                                 : layer == "Ignore Raycast" ? "NoRays"
                                                             : layer});
}

void LightData::ApplyTo(engine::Light& light) const {
    light.colour = getcolor();
    light.layers = getCullingMask(GetData(LightDataType::CullingMask));
    light.kind = engine::LightKind(std::clamp(getlighttype(), 0, 2));
    light.shadows = engine::LightShadows(std::clamp(getshadowtype(), 0, 2));
    light.intensity = std::max(0.f, getintensity());
    light.shadowStrength = std::clamp(getshadowstrength(), 0.f, 1.f);
    light.shadowNear = std::max(0.f, getshadownearplane());
    light.range = std::max(0.f, getrange());
    light.innerAngle = std::clamp(getSpotinner(), 0.f, 179.f);
    // Never narrower than the inner angle: 40 inside and 30 outside give 40 for both.
    light.outerAngle = std::clamp(getspotouter(), light.innerAngle, 179.f);
}
