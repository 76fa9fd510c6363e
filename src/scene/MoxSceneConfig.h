// MoxSceneConfig: the pictures on the photo walls of the scene that is shown.
#pragma once

#include "core/module/HDictionary.h"
#include "core/world/Visit.h"

namespace Mox_HL {

// A named box that the timelines of a scene know.
class ColliderBoxData final : public Record {
    DESCRIBED(ColliderBoxData)
    Text boxName;
    Vector3 pos, euler, scale;
};

class MoxSceneConfig {
public:
    // Takes the reply of scene/scenePhotoList; the walls hear EventType::InitScenePhoto.
    static void ScenePhotoInit(const Json& jsonData);
    static void HangUp(const std::string& guid, const std::string& photo);

    static inline PerVisit<HDictionary<std::string, std::string>> photodic; // by the walls' guids
};

} // namespace Mox_HL
