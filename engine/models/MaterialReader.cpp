/*
 * Turns the materials of a glTF file into "surface" materials and keeps them by number, so that
 * meshes share them. Find makes a material on first demand and Read fills it, fetching textures
 * through FindTexture, which has a store of its own. A texture that is absent gives an empty
 * reference and no mistake; one that can't be had fails the whole file through Fail, and no
 * texture is looked up after that.
 */
#include "engine/models/MaterialReader.h"

#include "engine/gfx/TextureImage.h"
#include "engine/models/Conversions.h"
#include "engine/models/Weaves.h"

namespace engine {

// Numbers that are missing count as 1 and the others are held between 0 and 1: [0.5, 2] is taken
// as 0.5, 1, 1, 1. The fourth, the opacity, doesn't go through ToScreen.
static Colour ColourOf(const Json& factor) {
    auto part = [&](int i) { return std::clamp(factor[i].AsFloat(1), 0.0f, 1.0f); };
    return {ToScreen(part(0)), ToScreen(part(1)), ToScreen(part(2)), part(3)};
}

Ref<Material> MaterialReader::Find(const Json& number) {
    // A reference into the map, so what is made below is stored at once. No number at all gives
    // the key -1.
    Ref<Material>& material = materials[number.AsLong(-1)];
    if (material)
        return material;
    material = Create<Material>("surface");
    if (!number.IsNull())
        Read(file_.Entry("materials", number), *material);
    return material;
}

void MaterialReader::Read(const Json& from, Material& material) {
    material.SetName(from["name"].AsText());
    const Json& surface = from["pbrMetallicRoughness"];
    material.SetColour("_BaseColor", ColourOf(surface["baseColorFactor"]));
    material.SetFloat("_Metallic", surface["metallicFactor"].AsFloat(1));
    // The file tells how rough a surface is, the shader how smooth: 0.3 becomes 0.7, and a missing
    // number 0.
    material.SetFloat("_Smoothness", 1 - surface["roughnessFactor"].AsFloat(1));
    if (auto texture = FindTexture(surface["baseColorTexture"]))
        material.SetTexture("_BaseMap", texture);
    if (auto texture = FindTexture(from["normalTexture"])) {
        material.SetTexture("_BumpMap", texture);
        material.SetFloat("_BumpScale", from["normalTexture"]["scale"].AsFloat(1));
        material.SetKeyword("_NORMALMAP", true);
    }
    if (auto texture = FindTexture(from["occlusionTexture"])) {
        material.SetTexture("_OcclusionMap", texture);
        material.SetFloat("_OcclusionStrength", from["occlusionTexture"]["strength"].AsFloat(1));
    }
    // A missing factor means black here, though ColourOf would make it 1. Without a glow the
    // emissive texture isn't looked up, as the factor would multiply it away.
    Colour glow = from.Has("emissiveFactor") ? ColourOf(from["emissiveFactor"]) : Colour::Black;
    if (glow != Colour::Black) {
        material.SetColour("_EmissionColor", glow);
        if (auto texture = FindTexture(from["emissiveTexture"]))
            material.SetTexture("_EmissionMap", texture);
        material.SetKeyword("_EMISSION", true);
    }
    if (from["doubleSided"].AsBool())
        material.SetInt("_Cull", 0);
    std::string alpha = from["alphaMode"].AsText();
    if (alpha == "MASK") {
        material.SetFloat("_Cutoff", from["alphaCutoff"].AsFloat(0.5f));
        material.SetKeyword("_ALPHATEST_ON", true);
    } else if (alpha == "BLEND") {
        material.SetInt("_SrcBlend", int(BlendFactor::SourceAlpha));
        material.SetInt("_DstBlend", int(BlendFactor::OneMinusSourceAlpha));
        // What is seen through must not hide what is drawn behind it later.
        material.SetInt("_ZWrite", 0);
        material.SetKeyword("_ALPHABLEND_ON", true);
    }
    GiveWeave(material);
}

Ref<Texture> MaterialReader::FindTexture(const Json& info) {
    if (!info.IsObject() || !file_.Mistake().empty())
        return {};
    // By the number of the texture, not of its picture: two textures may show one picture with
    // different samplers.
    Ref<Texture>& texture = textures[info["index"].AsLong(-1)];
    if (texture)
        return texture;
    const Json& from = file_.Entry("textures", info["index"]);
    const auto image = file_.Picture(from["source"]);
    if (!file_.Mistake().empty())
        return {};
    if (!image) {
        file_.Fail("a picture can't be read: " + image.error());
        return {};
    }
    if (std::max(image->Width(), image->Height()) > Texture::LargestSide)
        return file_.Fail("a picture is too large"), Ref<Texture>();
    TextureInfo like{.wrap = TextureInfo::Wrap::Repeat, .mipMaps = true};
    if (from.Has("sampler")) {
        const Json& sampler = file_.Entry("samplers", from["sampler"]);
        int wrap = sampler["wrapS"].AsInt();
        // A sampler without a wrap repeats, as the standard has it.
        like.wrap = wrap == 33071   ? TextureInfo::Wrap::Clamp
                    : wrap == 33648 ? TextureInfo::Wrap::Mirror
                                    : TextureInfo::Wrap::Repeat;
        if (sampler["magFilter"].AsInt() == 9728)
            like.filter = TextureInfo::Filter::Nearest;
    }
    texture = MakeTexture(*image, like);
    texture->SetName(file_.Entry("images", from["source"])["name"].AsText());
    return texture;
}

} // namespace engine
