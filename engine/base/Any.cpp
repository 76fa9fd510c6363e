/*
 * Tells whether an Any holds something, and words the error for a wrong type. An emptied reference
 * keeps its type_, so HasValue looks at the reference itself; a stored 0 or false counts as a
 * value.
 */
#include "engine/base/Any.h"

#include "engine/base/Type.h"

namespace engine {

bool Any::HasValue() const {
    if (!type_)
        return false;
    if (*type_ == typeid(Object))
        return bool(object_);
    if (*type_ == typeid(Record))
        return bool(record_);
    return true;
}

void Any::ThrowWrongType(const std::type_info& wanted) const {
    std::string held = object_   ? std::string(object_->GetType().Name())
                       : record_ ? std::string(record_->GetType().Name())
                       : type_   ? ReadableName(*type_)
                                 : "none";
    throw Error("a value of " + held + " was read as " + ReadableName(wanted));
}

} // namespace engine
