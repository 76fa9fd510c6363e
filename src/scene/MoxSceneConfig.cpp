#include "scene/MoxSceneConfig.h"

#include "core/module/HEventMain.h"

namespace Mox_HL {

DESCRIBE(ColliderBoxData, Record, FIELDS(boxName, pos, euler, scale))

void MoxSceneConfig::ScenePhotoInit(const Json& jsonData) {
    photodic->Clear();
    for (const Json& photo : jsonData["photo_list"].Items())
        photodic->TryAdd(photo["zujian_id"].AsText(), photo["album_url"].AsText());
    HEventMain::EventTrigger(EventType::InitScenePhoto);
}

} // namespace Mox_HL
