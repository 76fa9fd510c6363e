/*
 * Gives a material a woven picture and the values that go with it, if the YAML file lists its
 * name. The file is read into a map by material name when the Weaves are made, and GiveWeave looks
 * each material up there. If it can't be read, the error is logged and the map stays empty.
 */
#include "engine/models/Weaves.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/PerWorld.h"
#include "engine/data/Yaml.h"
#include "engine/scene/Assets.h"

#include <map>

namespace engine {

namespace {

struct Weaves {
    struct Weave {
        std::string picture;
        float smoothest = 1; // what shines more isn't made of it
        std::vector<std::pair<std::string, float>> values;
    };
    std::map<std::string, Weave, std::less<>> of; // by the names of materials

    Weaves() {
        auto text = Content::Read("pictures/weaves/weaves.yaml");
        auto file = text ? Yaml::Parse(*text, "weaves.yaml") : Failure(text.error());
        if (file)
            for (const auto& [name, about] : file->Members())
                Add(name, about);
        else
            Log::Error(file.error());
    }

    // "on" lists the materials and "smoothest" sets the limit; any other key is taken as a float
    // setting of the material. A name listed under two weaves gets the one added last.
    void Add(const std::string& name, const Yaml& about) {
        Weave weave{.picture = "weaves/" + name, .values = {}};
        for (const auto& [key, value] : about.Members())
            if (key == "smoothest")
                weave.smoothest = ToFloat(value.AsText());
            else if (key != "on")
                weave.values.emplace_back(key, ToFloat(value.AsText()));
        for (const Yaml& material : about["on"].Items())
            of[material.AsText()] = weave;
    }
};

} // namespace

void GiveWeave(Material& material) {
    static PerWorld<Weaves> weaves;
    auto found = weaves->of.find(material.Name());
    // A smoothness equal to the limit still gets the weave.
    if (found == weaves->of.end() || material.GetFloat("_Smoothness") > found->second.smoothest)
        return;
    auto picture = FindAsset<Texture>(found->second.picture);
    if (!picture)
        return Log::Error(picture.error());
    (*picture)->SetWrap(TextureInfo::Wrap::Repeat);
    material.SetTexture("_Weave", *picture);
    for (const auto& [name, value] : found->second.values)
        material.SetFloat(name, value);
    // Switched on last, so a material whose picture wasn't found stays as it was.
    material.SetKeyword("_WEAVE", true);
}

} // namespace engine
