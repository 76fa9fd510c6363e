/*
 * Calls a behaviour's method by its name, with the receiver found while a template is read. Read
 * splits the text into class, method and argument and leaves the search for the receiver to
 * FindAbove; Refer checks an object against both names before it is taken. A call runs under
 * Guarded, so a failure is logged and doesn't reach the caller.
 */
#include "engine/scene/Handler.h"

#include "engine/base/Type.h"
#include "engine/base/ValueNames.h"
#include "engine/scene/Frame.h"

namespace engine {

void Handler::operator()(const Any& argument) const {
    Object* receiver = receiver_.Get();
    if (!receiver)
        return;
    Guarded(method_, [&] {
        auto result = CallMethod(*receiver, method_, argument_ ? Any(*argument_) : argument);
        if (!result)
            throw Error(result.error());
    });
}

// A reference like any other, so that copies of a node call into the copy.
class ValueTypeFor<Handler>::Value final : public ReferenceValue {
public:
    bool Read(void* field, const Json& json) const override {
        std::string text = json.AsText();
        ValueNames* names = ValueNames::Current();
        if (!names || !json.IsText())
            return false;
        Handler handler;
        // "ShowTab(2)" has its bracket at 7 and 10 characters, so 10 - 7 - 2 = 1 of them is the
        // argument. It is cut off before the search for a dot, which could otherwise hit one in
        // the argument, as in "Grow(1.5)".
        if (std::size_t open = text.find('('); open != std::string::npos && text.back() == ')') {
            handler.argument_ = text.substr(open + 1, text.size() - open - 2);
            text.resize(open);
        }
        std::size_t dot = text.rfind('.');
        handler.method_ = text.substr(dot == std::string::npos ? 0 : dot + 1);
        handler.class_ = text.substr(0, dot == std::string::npos ? 0 : dot);
        *static_cast<Handler*>(field) = handler;
        return names->FindAbove(*this, field);
    }
    void Copy(void* to, const void* from) const override {
        *static_cast<Handler*>(to) = *static_cast<const Handler*>(from);
    }
    Any Get(const void* field) const override {
        return Any(static_cast<const Handler*>(field)->receiver_);
    }
    bool Set(void*, const Any&) const override { return false; }
    bool Refer(void* field, Object* object) const override {
        Handler& handler = *static_cast<Handler*>(field);
        const Type* type = object ? &object->GetType() : nullptr;
        // An empty class name fits any type. A null object passes this check and clears the
        // receiver, but still gives false.
        if (type && (!type->FindMethod(handler.method_) || !IsNamed(*type, handler.class_)))
            return false;
        handler.receiver_ = Ref<Object>(object);
        return type != nullptr;
    }

private:
    // By the name of the class or of one of its bases, full or short.
    static bool IsNamed(const Type& type, std::string_view name) {
        for (const Type* one = &type; one; one = one->Base())
            if (name.empty() || one->Name() == name || one->ShortName() == name)
                return true;
        return false;
    }
};

const ValueType& ValueTypeFor<Handler>::Instance() {
    static const Value value;
    return value;
}

} // namespace engine
