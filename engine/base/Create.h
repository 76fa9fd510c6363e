// Create: the one way to make objects and records. Hooks that subclasses override run inside it,
// after the constructors.
#pragma once

#include "engine/base/Record.h"
#include "engine/base/Ref.h"

namespace engine {

// Create<ShopView>() gives a Ref<ShopView>; Create<CircleData>() gives a Shared<CircleData>.
template <class T, class... Arguments>
auto Create(Arguments&&... arguments) {
    if constexpr (std::derived_from<T, Record>) {
        return Shared<T>(new T(std::forward<Arguments>(arguments)...));
    } else {
        Creation::Begin();
        Ref<T> object = new T(std::forward<Arguments>(arguments)...);
        Creation::Finish(object.Get());
        return object;
    }
}

} // namespace engine
