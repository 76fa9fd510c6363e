// TagComponent: a name by which games find a thing. StartEndComponent is the line where a course begins or ends.
#pragma once

#include "components/framework/GameObjComponent.h"

namespace ObjComponentConfig {

class TagComponentData final : public ComponentData {
    DESCRIBED(TagComponentData)
    Text tag = "0", args = "";
};

class StartEndComponentData final : public ComponentData {
    DESCRIBED(StartEndComponentData)
    int triggertype = 0; // the game's
};

} // namespace ObjComponentConfig

class TagComponent final : public GameObjComponent {
    DESCRIBED(TagComponent)

    void OnInit() override;
    std::string Tag, Value;
};

class StartEndComponent final : public GameObjComponent {
    DESCRIBED(StartEndComponent)

    void TriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider) override;
};
