/*
 * Keeps what a material sets for its shader and answers questions from it. A read goes through
 * Find: the material's own table first, then the shader's defaults, then a zero of the type asked
 * for. keywords_ holds names, while keywordBits_ is their translation for the current shader, so a
 * new shader and a changed keyword both go through SetShader, which works the bits out again.
 * Texture places and the queue are ordinary values in the same table, under derived or fixed
 * names.
 */
#include "engine/gfx/Material.h"

#include "engine/base/Type.h"

namespace engine {

DESCRIBE(Material, Object)

Material::Material(std::string_view shader) { SetShader(Shader::Find(shader)); }

Material::Material(const Ref<Shader>& shader) { SetShader(shader); }

// The bits can be taken over as they are because the copy has the same shader. A member added to
// the class has to be added here too, or copies lose it.
Ref<Material> Material::Copy() const {
    auto copy = Create<Material>();
    copy->name_ = name_;
    copy->shader_ = shader_;
    copy->values_ = values_;
    copy->keywords_ = keywords_;
    copy->keywordBits_ = keywordBits_;
    copy->passesOff_ = passesOff_;
    copy->tags_ = tags_;
    return copy;
}

void Material::SetShader(const Ref<Shader>& shader) {
    shader_ = shader;
    // No value differs, but the defaults and the program behind the table do.
    values_.Changed();
    // Bits belong to one shader and can't be carried over to another. Without a shader they stay
    // 0, and the names wait in keywords_.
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

// An own value hides the default even if it has another type; Read then gives T{}, not the
// default.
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
Ref<Texture> Material::GetTexture(ValueName name) const { return Read<Ref<Texture>>(*this, name); }

Colour Material::GetColour(ValueName name) const {
    Vector4 value = GetVector(name);
    return {value.x, value.y, value.z, value.w};
}

ShaderProgram* Material::Program(std::uint64_t more) const {
    return shader_ ? shader_->Program(keywordBits_ | more) : nullptr;
}

// -- Where textures lie ------------------------------------------------------------------------------

static ValueName PlaceOf(ValueName texture) { return std::string(texture.Text()) + "Place"; }

static Vector4 TexturePlace(const Material& material, ValueName texture) {
    ValueName place = PlaceOf(texture);
    return material.Has(place) ? material.GetVector(place) : Vector4{1, 1, 0, 0};
}

Vector2 Material::TextureScale(ValueName name) const {
    Vector4 place = TexturePlace(*this, name);
    return {place.x, place.y};
}

Vector2 Material::TextureOffset(ValueName name) const {
    Vector4 place = TexturePlace(*this, name);
    return {place.z, place.w};
}

// Both halves share one vector, so the other is read first and written back: scale {2, 2}, then
// offset {0.5, 0}, ends as {2, 2, 0.5, 0}.
void Material::SetTextureScale(ValueName name, Vector2 scale) {
    Vector2 offset = TextureOffset(name);
    SetVector(PlaceOf(name), {scale.x, scale.y, offset.x, offset.y});
}

void Material::SetTextureOffset(ValueName name, Vector2 offset) {
    Vector2 scale = TextureScale(name);
    SetVector(PlaceOf(name), {scale.x, scale.y, offset.x, offset.y});
}

// -- How it is drawn ---------------------------------------------------------------------------------

void Material::SetPass(std::string_view pass, bool on) {
    values_.Changed();
    if (!on)
        passesOff_.emplace(pass);
    else if (auto place = passesOff_.find(pass); place != passesOff_.end())
        passesOff_.erase(place);
}

static ValueName QueueName() {
    static const ValueName name("_Queue");
    return name;
}

// A set queue of 2450 is returned as it is. With -1, `_DstBlend` decides: 0 gives 2000, anything
// else 3000. An own -1 also hides a queue among the shader's defaults.
int Material::Queue() const {
    static const ValueName lets("_DstBlend");
    const ShaderValue* value = Find(QueueName());
    const float* queue = value ? std::get_if<float>(value) : nullptr;
    return queue && *queue >= 0 ? int(*queue) : GetInt(lets) != 0 ? 3000 : 2000;
}

void Material::SetQueue(int queue) { SetInt(QueueName(), queue); }

// The empty string is static because the caller gets a reference that must outlive the call.
const std::string& Material::Tag(const std::string& name) const {
    static const std::string none;
    auto found = tags_.find(name);
    return found == tags_.end() ? none : found->second;
}

} // namespace engine
