// LightData: how a placed lamp shines, as texts by their kind.
#pragma once

#include "components/framework/ComponentData.h"

namespace engine {
class Light;
}

class LightData final : public ObjComponentConfig::ComponentData {
    DESCRIBED(LightData)
    // The angles are a spot's.
    ENUM_INSIDE(LightDataType, lighttype, color, intensity, shadowtype, shadowstrength,
                shadownearplane, CullingMask, range, Spotinner, spotouter)

    std::string GetData(LightDataType type) const;
    void SetData(LightDataType type, const std::string& text);

    int getlighttype() const { return int(Number(LightDataType::lighttype)); }
    int getshadowtype() const { return int(Number(LightDataType::shadowtype)); }
    float getintensity() const { return Number(LightDataType::intensity); }
    float getshadowstrength() const { return Number(LightDataType::shadowstrength); }
    float getshadownearplane() const { return Number(LightDataType::shadownearplane); }
    float getrange() const { return Number(LightDataType::range); }
    float getSpotinner() const { return Number(LightDataType::Spotinner); }
    float getspotouter() const { return Number(LightDataType::spotouter); }
    Colour getcolor() const;

    void ApplyTo(engine::Light& light) const;
    static int getCullingMask(const std::string& layer); // "Everything", "Nothing" or one layer

    List<Text> d = Defaults();

private:
    static List<Text> Defaults();
    float Number(LightDataType type) const; // what is no number reads as the default
};
