/*
 * Keeps the pictures of the walls by guid, and swaps them for the server's list without losing
 * those that were hung up meanwhile.
 */
#include "scene/MoxSceneConfig.h"

#include "core/module/HEventMain.h"
#include "net/http/Meanwhile.h"

namespace Mox_HL {

DESCRIBE(ColliderBoxData, Record, FIELDS(boxName, pos, euler, scale))

static PerVisit<Meanwhile<std::string>> hung;

void MoxSceneConfig::HangUp(const std::string& guid, const std::string& photo) {
    hung->Note(guid, photo);
    photodic->AddOrReplace(guid, photo);
}

void MoxSceneConfig::ScenePhotoInit(const Json& jsonData) {
    const auto before = std::exchange(*photodic, {});
    // Pictures that hung still returns go in first, as TryAdd then leaves them alone where the
    // reply names the same wall.
    for (const std::string& guid : before.m_base_key())
        if (const std::string* photo = hung->Get(guid))
            photodic->Add(guid, *photo);
    for (const Json& photo : jsonData["photo_list"].Items())
        photodic->TryAdd(photo["zujian_id"].AsText(), photo["album_url"].AsText());
    HEventMain::EventTrigger(EventType::InitScenePhoto);
}

} // namespace Mox_HL
