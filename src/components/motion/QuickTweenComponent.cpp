/*
 * Gives a new tween record one attribute for every editorId, so that each is there with a default
 * of its type.
 */
#include "components/motion/QuickTweenComponent.h"

#include <algorithm>

DESCRIBE(QuickTweenComponent, GameObjComponent)

namespace ObjComponentConfig {

DESCRIBE(QuickTweenData, Record, FIELDS(editordic))
DESCRIBE(QuickTweenComponentData, ComponentData, FIELDS(tweens))

QuickTweenData::QuickTweenData() {
    using enum editorId;
    for (editorId id : {name, starteventkey, endeventkey})
        AddVectory(id, editortype::strIng, {});
    // The comparison picks the default: duration, arrivewait and lifetime start at 1, the other
    // four at 0.
    for (editorId id : {raystyle, space, delay, duration, arrivewait, backwait, lifetime})
        AddVectory(id, editortype::number,
                   int(id == duration || id == arrivewait || id == lifetime));
    for (editorId id : {loop, arriveandback, enablefalseback})
        AddVectory(id, editortype::boolean, false);
    for (editorId id : {lineVectory, angleVectory, rotatocenter})
        AddVectory(id, editortype::vector, Json::Object({{"x", 0}, {"y", 0}, {"z", 0}}));
}

void QuickTweenData::AddVectory(editorId id, editortype type, const Json& value) {
    // An id is added once: a second call with the same id keeps the first value, and its own is
    // dropped.
    if (std::ranges::any_of(editordic, [id](const auto& one) { return one->editorid == int(id); }))
        return;
    auto attribute = Create<CompoentEditorData>();
    attribute->editorid = int(id);
    attribute->editortype = type;
    attribute->editorvalue = value;
    editordic.push_back(attribute);
}

} // namespace ObjComponentConfig
