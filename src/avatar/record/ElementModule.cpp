#include "avatar/record/ElementModule.h"

namespace VantaClient {

DESCRIBE(ElementModule, Object)

Ref<ElementModule> ElementModule::Instance() {
    static Ref<ElementModule> instance;
    if (!instance)
        instance = Create<ElementModule>();
    return instance;
}

} // namespace VantaClient
