/*
 * Turns a YAML file into a material. LoadMaterial parses the text, finds the shader and creates
 * the material, then passes each remaining member to Read, which tells from the form of the value
 * what kind it is. The first failure ends the loading, with the place in the file added to errors
 * from Read.
 */
#include "engine/draw/MaterialFile.h"

#include "engine/base/Numbers.h"
#include "engine/data/Yaml.h"
#include "engine/scene/Assets.h"

namespace engine {

static Result<void> Read(const Yaml::Member& member, Material& material) {
    const auto& [name, value] = member;
    // Has to come before the test for lists, as these two are lists as well and would be taken for
    // vectors.
    if (name == "keywords" || name == "passes off") {
        for (const Yaml& item : value.Items())
            if (name == "keywords")
                material.SetKeyword(item.AsText(), true);
            else
                material.SetPass(item.AsText(), false);
    } else if (value.IsList()) {
        // Missing parts stay 0 and those after the fourth are ignored: [4, 4] gives 4, 4, 0, 0.
        float parts[4] = {};
        for (std::size_t i = 0; i < std::min<std::size_t>(4, value.Items().size()); ++i)
            parts[i] = ToFloat(value.Items()[i].AsText());
        material.SetVector(name, {parts[0], parts[1], parts[2], parts[3]});
    } else if (value.AsText().starts_with('#')) {
        auto colour = Colour::Parse(value.AsText());
        if (!colour)
            return Failure("\"" + value.AsText() + "\" is no colour");
        material.SetColour(name, *colour);
    } else if (auto number = ParseNumber(value.AsText())) {
        material.SetFloat(name, float(*number));
    } else {
        // What is neither colour nor number is taken for the name of a picture.
        auto texture = FindAsset<Texture>(value.AsText());
        if (!texture)
            return Failure(texture.error());
        (*texture)->SetWrap(TextureInfo::Wrap::Repeat);
        material.SetTexture(name, *texture);
    }
    return {};
}

Result<Ref<Object>> LoadMaterial(const std::string& name, const ContentFile& from) {
    auto text = from.Read();
    auto file = text ? Yaml::Parse(*text, name + ".yaml") : Failure(text.error());
    if (!file)
        return Failure(file.error());
    Ref<Shader> shader = Shader::Find((*file)["shader"].AsText());
    if (!shader)
        return Failure((*file)["shader"].Place() + ": there is no such shader");
    auto material = Create<Material>(shader);
    // "sky/dusk" becomes "dusk". Without a slash, npos + 1 wraps round to 0 and the whole name
    // stays.
    material->SetName(name.substr(name.rfind('/') + 1));
    for (const Yaml::Member& member : file->Members())
        if (member.key != "shader")
            if (auto read = Read(member, *material); !read)
                return Failure(member.value.Place() + ": " + read.error());
    return material;
}

} // namespace engine
