// Material: how a surface looks: a shader and a table of named values for it. The table is the
// material's own: values stay and read back when the shader changes, known to it or not.
//
//   auto glass = Create<Material>("surface");
//   glass->SetColour("_BaseColor", {1, 1, 1, 0.4f});
//   glass->SetInt("_DstBlend", int(BlendFactor::OneMinusSourceAlpha));
//   glass->SetKeyword("_EMISSION", true);
#pragma once

#include "engine/gfx/Shader.h"

#include <map>
#include <set>

namespace engine {

class Material final : public Object {
    DESCRIBED(Material)

    Material() = default;
    explicit Material(std::string_view shader); // by its name
    explicit Material(const Ref<Shader>& shader);
    Ref<Material> Copy() const;

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }

    Ref<Shader> GetShader() const { return shader_; }
    void SetShader(const Ref<Shader>& shader);

    // What was never set reads as the shader's default, else as 0, black or none.
    float GetFloat(ValueName name) const;
    int GetInt(ValueName name) const { return int(GetFloat(name)); }
    Colour GetColour(ValueName name) const;
    Vector4 GetVector(ValueName name) const;
    Ref<Texture> GetTexture(ValueName name) const;

    void SetFloat(ValueName name, float value) { values_.Set(name, value); }
    void SetInt(ValueName name, int value) { values_.Set(name, float(value)); }
    void SetColour(ValueName name, Colour c) { values_.Set(name, Vector4{c.r, c.g, c.b, c.a}); }
    void SetVector(ValueName name, Vector4 value) { values_.Set(name, value); }
    void SetMatrix(ValueName name, const Matrix4& value) { values_.Set(name, value); }
    void SetTexture(ValueName name, const Ref<Texture>& value) { values_.Set(name, value); }

    // How a texture lies on the surface: uv * scale + offset. The shader has it as NAMEPlace.
    Vector2 TextureScale(ValueName name) const;
    Vector2 TextureOffset(ValueName name) const;
    void SetTextureScale(ValueName name, Vector2 scale);
    void SetTextureOffset(ValueName name, Vector2 offset);

    // Set on the material or known to its shader.
    bool Has(ValueName name) const { return Find(name) != nullptr; }

    // A keyword that the shader lacks is kept for the next one.
    void SetKeyword(std::string_view keyword, bool on);
    bool HasKeyword(std::string_view keyword) const;
    const std::set<std::string, std::less<>>& Keywords() const { return keywords_; }

    // The shader's further passes are drawn unless they are switched off here.
    void SetPass(std::string_view pass, bool on);
    bool HasPass(std::string_view pass) const { return !passesOff_.contains(pass); }

    // When cameras draw it; see Shader. While unset or -1, it follows from whether light comes
    // through.
    int Queue() const;
    void SetQueue(int queue);

    // Notes for whoever looks for materials of a kind.
    const std::string& Tag(const std::string& name) const; // "" when unset
    void SetTag(const std::string& name, std::string value) { tags_[name] = std::move(value); }

    const ShaderValue* Find(ValueName name) const;
    const ValueTable& Values() const { return values_; }
    // Of the shader, with the material's keywords and more.
    ShaderProgram* Program(std::uint64_t more = 0) const;

private:
    std::string name_;
    Ref<Shader> shader_;
    ValueTable values_;
    std::set<std::string, std::less<>> keywords_;
    std::uint64_t keywordBits_ = 0;
    std::set<std::string, std::less<>> passesOff_;
    std::map<std::string, std::string> tags_;
};

} // namespace engine
