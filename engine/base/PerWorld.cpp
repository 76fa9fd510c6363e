/*
 * Keeps one list of the PerWorldBase values constructed, so that ForgetAll can reset them
 * together.
 */
#include "engine/base/PerWorld.h"

namespace engine {

static std::vector<PerWorldBase*>& Values() {
    static auto* values = new std::vector<PerWorldBase*>; // outlives every static value
    return *values;
}

PerWorldBase::PerWorldBase() { Values().push_back(this); }

void PerWorldBase::ForgetAll() {
    // By index, because a Forget may register more values and so move the list.
    for (std::size_t i = 0; i < Values().size(); ++i)
        Values()[i]->Forget();
}

} // namespace engine
