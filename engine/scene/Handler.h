// Handler: a described method of a behaviour, as a template names it for a button or a slider:
// `click: OnBuy`, `click: ShopPage.OnBuy` or, with its argument, `click: ShowTab(2)`.
#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Value.h"

namespace engine {

class Handler {
public:
    // An argument in the template comes before the one given here. Does nothing when unset or when
    // the behaviour is gone; errors are logged.
    void operator()(const Any& argument = {}) const;
    bool IsSet() const { return !method_.empty(); }

private:
    friend struct ValueTypeFor<Handler>;
    Ref<Object> receiver_;
    std::string class_, method_;
    std::optional<std::string> argument_;
};

template <>
struct ValueTypeFor<Handler> {
    class Value;
    static const ValueType& Instance();
};

} // namespace engine
