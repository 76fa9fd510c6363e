/*
 * Fetches what a room's scene is built from and keeps versioned replies on the device.
 * GetRoomSceneData and InitBuildMap turn replies into documents for their callbacks.
 * GetCustomScenesData hands on the raw JSON instead: it compares the wanted version with the one
 * remembered for this user and scene, then answers from the file or sends the request and stores
 * the reply. A file that is gone or can't be parsed leads back to the request.
 */
#include "scene/RefreshSceneProxy.h"

#include "config/account/MainAccountData.h"
#include "engine/files/Files.h"
#include "net/http/SharedCall.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "scene/document/GameSceneConfig.h"
#include "scene/document/SceneDetailInfo.h"
#include "scene/materials/ReadBuildMaterial.h"
#include "util/GameTool.h"
#include "vehicles/transport/TrackManager.h"

DESCRIBE(RefreshSceneProxy, brask::uikit::BaseProxy)

using engine::Files;
using SharedCall::Ask;

void RefreshSceneProxy::GetRoomSceneData(
    const std::string& scene_id,
    const Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>& action,
    const Callback<Shared<SceneDetailInfo>>& detailAction, const Callback<Json>& failed,
    Asking how) {
    Log::Info("room_id:" + scene_id);
    Ask(
        PROTOCOLS::roomroomScene, {{"room_id", scene_id}},
        [=](const Json& reply) {
            Track::TrackManager::GetInstance()->SetRoomroomSceneDetail(reply);
            auto scene = engine::FromJson<CustomScenesData>(reply["scene"]);
            auto room = engine::FromJson<CustomSceneInfo>(reply["room"]);
            // A reply lacking either document goes to `failed` whole, as both are used below
            // without another test. When both are missing, the log names just the scene.
            if (!scene || !room) {
                SharedCall::LogMissing(scene ? "room" : "scene");
                return failed(reply);
            }
            auto detail = engine::FromJson<SceneDetailInfo>(reply["scene_info"]);
            // Both callbacks wait for this check of the scene's data. `detail` isn't tested, so
            // `detailAction` may get none.
            GameSceneConfig::CheckSceneDataByCustomData(scene->scene_id, scene, [=] {
                detailAction(detail);
                action(scene, room);
            });
        },
        failed, how);
}

void RefreshSceneProxy::InitBuildMap(
    const std::string& sceneid,
    const Callback<Shared<MoxSaveMaterial::ReadBuildMaterial>>& callback,
    const Callback<Json>& refused) {
    auto read = [callback](const Json& reply) { // the document comes as a text
        // A JSON document inside a JSON string, hence the second parse. A text that doesn't parse
        // becomes a null Json; `callback` still runs then, and `refused` doesn't.
        callback(engine::FromJson<MoxSaveMaterial::ReadBuildMaterial>(
            Json::Parse(reply["scene_shard"].AsText()).value_or(Json())));
    };
    Ask(PROTOCOLS::sceneMineShard, {{"scene_id", sceneid}}, Callback<Json>(read), refused);
}

// -- Replies that are kept ---------------------------------------------------------------------------

// Replies say whether the scene is the user's own, so each user of a phone has their own files. They have a folder to
// themselves, as the server chooses the names.
static std::string NameOf(const std::string& scene_id) { return OwnId() + "_" + scene_id; }
// User 7, scene 12 and version 3 give 7_12_3.json. The Result may hold no path, so test it before
// use.
static Result<std::string> FileOf(const std::string& scene_id, const std::string& version) {
    return Files::Below(Files::DataFolder() + "/scenes",
                        NameOf(scene_id) + "_" + version + ".json");
}
// The key has no version in it: storing version 4 replaces 3 here, and a request for 3 is then
// sent again.
static std::string VersionKey(const std::string& scene_id) { return "scene_" + NameOf(scene_id); }

void RefreshSceneProxy::GetCustomScenesData(const std::string& scene_id,
                                            const std::string& versions,
                                            const std::string& protocols,
                                            const Map<std::string, std::string>& dic,
                                            const Callback<Json>& completecb,
                                            const Callback<Json>& errorcb) {
    // Used from two places: at once when nothing fitting is kept, or after the file turned out to
    // be unreadable.
    Callback<> ask = [=] {
        Ask(
            protocols, dic,
            [=](const Json& reply) {
                persistentDataWrite(scene_id, versions, reply);
                completecb(reply);
            },
            errorcb);
    };
    std::string kept = GameTool::GetString(VersionKey(scene_id));
    if (kept.empty() || kept != versions)
        return ask();
    persistentDataGet(scene_id, versions, [=](const Json& reply) {
        // The remembered version is no proof of a readable file, as it is set before the writing
        // begins.
        if (reply.IsNull())
            ask();
        else
            completecb(reply);
    });
}

void RefreshSceneProxy::persistentDataGet(const std::string& scene_id, const std::string& versions,
                                          const Callback<Json>& completecb) {
    auto file = FileOf(scene_id, versions);
    if (!file || !Files::IsFile(*file)) {
        Log::Info("persistent 场景数据不存在");
        return completecb({});
    }
    Log::Info("persistent 场景数据已存在" + scene_id + "  " + versions);
    GameTool::ReadStrASync(*file, [completecb](const Result<std::string>& text) {
        completecb(Json::Parse(text.value_or("")).value_or(Json()));
    });
}

void RefreshSceneProxy::persistentDataWrite(const std::string& scene_id,
                                            const std::string& versions, const Json& jsonData) {
    // Asked for without a version, the reply is filed under its own scene_version. A reply without
    // one isn't kept, since nothing could be compared with it later.
    std::string version = versions.empty() ? jsonData["scene_version"].AsText() : versions;
    auto file = FileOf(scene_id, version);
    if (version.empty() || !file)
        return;
    Log::Info("persistent 写入场景数据:" + scene_id + "  " + version);
    GameTool::SetString(VersionKey(scene_id), version);
    GameTool::WriteStrASync(*file, jsonData.Write());
}
