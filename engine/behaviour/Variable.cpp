/*
 * Takes task variables from text and back: what starts with "$" is kept as a name, which the tree
 * then ties to a shared TreeValue, and anything else is read into the value itself.
 */
#include "engine/behaviour/Variable.h"

#include "engine/base/Type.h"

namespace engine {

DESCRIBE(TreeValue, Record, FIELDS(number, text))

void TreeValue::Read(const std::string& written) {
    text = written;
    // "true" is 1 and what ParseNumber can't read is 0, while text keeps it as written.
    number = written == "true" ? 1 : ParseNumber(written).value_or(0);
}

Json VariableValue::Write(const void* field) const {
    const AnyVariable& variable = In(field);
    return variable.name_.empty() ? Json(variable.value_->text) : Json("$" + variable.name_);
}

bool VariableValue::Read(void* field, const Json& json) const {
    if (json.IsArray() || json.IsObject())
        return false;
    std::string written = json.AsText();
    AnyVariable& variable = In(field);
    if (written.starts_with("$"))
        variable.name_ = written.substr(1);
    else
        variable.value_->Read(written);
    return true;
}

void VariableValue::Copy(void* to, const void* from) const {
    // Only the name is copied, not the tie: the value goes into whatever TreeValue the target
    // holds already.
    In(to).name_ = In(from).name_;
    *In(to).value_ = *In(from).value_;
}

Any VariableValue::Get(const void* field) const { return In(field).value_; }

bool VariableValue::Set(void* field, const Any& from) const {
    auto written = from.TryAs<std::string>();
    return written && Read(field, Json(*written));
}

} // namespace engine
