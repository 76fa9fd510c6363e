/*
 * Describes the settings that components share and gives access to them as vectors or as texts.
 * The text functions find a field through the name of its ComponentDataType entry, so each entry
 * must be spelled exactly like its field.
 */
#include "components/framework/ComponentData.h"

namespace ObjComponentConfig {

DESCRIBE(ComponentData, Record,
         FIELDS(componentkey, collidertrigger, istrigger, isInstance, hlstatic, colliderboxpos,
                colliderboxerot, colliderboxscale, iseditor, enabled, defulat, priorityLoad),
         WRITE_ONLY(getboxpos, getboxerot, getboxscale))

Vector3 ComponentData::getboxpos() const {
    return Vector3::Parse(colliderboxpos).value_or(Vector3::Zero);
}
Vector3 ComponentData::getboxerot() const {
    return Vector3::Parse(colliderboxerot).value_or(Vector3::Zero);
}
Vector3 ComponentData::getboxscale() const {
    return Vector3::Parse(colliderboxscale).value_or(Vector3::Zero);
}

std::string ComponentData::OldGetData(ComponentDataType type) const {
    Any value = engine::GetField(*this, EnumName(type));
    if (auto flag = value.TryAs<bool>())
        return *flag ? "1" : "0";
    // Numbers are treated as flags too: 1 gives "1", while 0 and 2 both give "0".
    if (auto flag = value.TryAs<int>())
        return *flag == 1 ? "1" : "0";
    auto text = value.As<std::string>();
    return text == "null" ? "" : text;
}

void ComponentData::SetData(ComponentDataType type, const std::string& text) {
    OldSetData(type, text == "null" ? "" : text);
}

void ComponentData::OldSetData(ComponentDataType type, const std::string& text) {
    std::string field = EnumName(type);
    // The type the field has now decides: a text is stored as it is, anything else becomes a flag,
    // so "true" switches it off.
    bool isText = engine::GetField(*this, field).Is<std::string>();
    engine::SetField(*this, field, isText ? Any(text) : Any(text == "1"));
}

} // namespace ObjComponentConfig
