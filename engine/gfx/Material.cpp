#include "engine/gfx/Material.h"

#include "engine/base/Type.h"

namespace engine {

DESCRIBE(Material, Object)

Material::Material(std::string_view shader) { SetShader(Shader::Find(shader)); }

Material::Material(const Ref<Shader>& shader) { SetShader(shader); }

Ref<Material> Material::Copy() const {
    auto copy = Create<Material>();
    copy->name_ = name_;
    copy->shader_ = shader_;
    copy->values_ = values_;
    copy->keywords_ = keywords_;
    copy->keywordBits_ = keywordBits_;
    return copy;
}

void Material::SetShader(const Ref<Shader>& shader) {
    shader_ = shader;
    keywordBits_ = 0;
    if (shader)
        for (const std::string& keyword : keywords_)
            keywordBits_ |= shader->KeywordBit(keyword);
}

void Material::SetKeyword(std::string_view keyword, bool on) {
    if (on)
        keywords_.emplace(keyword);
    else if (auto place = keywords_.find(keyword); place != keywords_.end())
        keywords_.erase(place);
    SetShader(shader_);
}

bool Material::HasKeyword(std::string_view keyword) const { return keywords_.contains(keyword); }

const ShaderValue* Material::Find(ValueName name) const {
    if (const ShaderValue* own = values_.Find(name))
        return own;
    return shader_ ? shader_->Defaults().Find(name) : nullptr;
}

template <class T>
static T Read(const Material& material, ValueName name) {
    const ShaderValue* value = material.Find(name);
    const T* held = value ? std::get_if<T>(value) : nullptr;
    return held ? *held : T{};
}

float Material::GetFloat(ValueName name) const { return Read<float>(*this, name); }
Vector4 Material::GetVector(ValueName name) const { return Read<Vector4>(*this, name); }
Matrix4 Material::GetMatrix(ValueName name) const { return Read<Matrix4>(*this, name); }
Ref<Texture> Material::GetTexture(ValueName name) const { return Read<Ref<Texture>>(*this, name); }

Colour Material::GetColour(ValueName name) const {
    Vector4 value = GetVector(name);
    return {value.x, value.y, value.z, value.w};
}

ShaderProgram* Material::Program() const {
    return shader_ ? shader_->Program(keywordBits_) : nullptr;
}

} // namespace engine
