// QuickTweenComponent: small movements of a placed object, as its maker wrote them down. They are kept with the scene;
// nothing plays them.
#pragma once

#include "components/framework/CompoentEditorData.h"
#include "components/framework/GameObjComponent.h"

namespace ObjComponentConfig {

class QuickTweenData final : public Record {
    DESCRIBED(QuickTweenData)
    ENUM_INSIDE(editorId, name, loop, arriveandback, duration, arrivewait, backwait, lifetime,
                enablefalseback, lineVectory, angleVectory, rotatocenter, starteventkey,
                endeventkey, raystyle, space, delay)
    QuickTweenData(); // with every attribute

    List<Shared<CompoentEditorData>> editordic;
    void AddVectory(editorId id, editortype type, const Json& value); // does nothing if it is there
};

class QuickTweenComponentData final : public ComponentData {
    DESCRIBED(QuickTweenComponentData)
    List<Shared<QuickTweenData>> tweens;
};

} // namespace ObjComponentConfig

class QuickTweenComponent final : public GameObjComponent {
    DESCRIBED(QuickTweenComponent)
};
