/*
 * Asks for a room's recorded walks, has a figure made for each, and sets it walking with SceneAi.
 * GetAiData passes the list on only while iscome is set and the visit still lasts, so iscome has
 * to be true before the answer comes. CreateAiModel notes an id in loadingids until OnFigure gets
 * its figure. LevelGame hands the ids still noted to ClearLoadingPlayer and destroys the ghosts in
 * sceneAis.
 */
#include "npc/ai/SceneAiCtr.h"

#include "avatar/CustomManager.h"
#include "core/world/Visit.h"
#include "engine/data/Encode.h"
#include "net/http/SharedCall.h"
#include "npc/ai/SceneAi.h"
#include "proto/clients.pb.h"

DESCRIBE(SceneAiCtr, CSingletion<SceneAiCtr>)
DESCRIBE(RoomAiData, Record, FIELDS(user_id, nickname, avatar, user_lines, user_mould))

void SceneAiCtr::GetAiData(const std::string& roomId,
                           const Callback<List<Shared<RoomAiData>>>& action) {
    auto come = [=, this, isStill = Visit::Still()](const List<Shared<RoomAiData>>& ghosts) {
        if (iscome && isStill())
            action(ghosts);
    };
    SharedCall::Ask(PROTOCOLS::roomAiList, {{"room_id", roomId}},
                    SharedCall::Read<RoomAiData>("ai_list", {this, come}), &SharedCall::Ignore,
                    Asking::Quiet);
}

void SceneAiCtr::CreateAiModel(const List<Shared<RoomAiData>>& ghosts) {
    for (const auto& ghost : ghosts) {
        if (ghost->user_lines.empty() || !ghost->user_mould)
            continue;
        // The running number keeps ids apart when a user is listed twice: user 7 gives 7_1 and
        // 7_2.
        std::string id = Format("{0}_{1}", std::string(ghost->user_id), ++index);
        loadingids.push_back(id);
        const auto& look = *ghost->user_mould;
        CustomManager::Instance()->CreatePlayer(
            id, look.mould_gender,
            {this, [=, this](const Ref<Node>& figure) { OnFigure(ghost, id, figure); }},
            look.mould_wear, {.combine = true, .clotheffect = false, .pieces = look.element_data});
    }
}

void SceneAiCtr::OnFigure(const Shared<RoomAiData>& ghost, const std::string& id,
                          const Ref<Node>& figure) {
    std::erase(loadingids, id);
    auto bytes = engine::FromBase64(ghost->user_lines);
    // An error in the Base64 is carried over into path, so the one test below covers both ways to
    // fail.
    auto path = bytes ? Protos::PlayerPathRecord::Parse(*bytes) : engine::Failure(bytes.error());
    if (!figure || !path) {
        Log::Warning("a ghost doesn't come: " + (path ? "it has no figure" : path.error()));
        return Destroy(figure);
    }
    // SceneAi moves the holder; the figure stays at its origin and is destroyed along with it.
    auto holder = Create<Node>(id);
    figure->SetParent(holder, Keep::LocalPlace);
    figure->SetLocalPosition(Vector3::Zero);
    figure->SetLocalAngles(Vector3::Zero);
    auto walker = holder->Add<SceneAi>();
    walker->Init(Create<Protos::PlayerPathRecord>(*std::move(path)));
    sceneAis.push_back(walker);
}

void SceneAiCtr::LevelGame() {
    iscome = false;
    for (const auto& id : std::exchange(loadingids, {}))
        CustomManager::Instance()->ClearLoadingPlayer(id);
    for (const auto& ghost : std::exchange(sceneAis, {}))
        if (ghost)
            Destroy(&ghost->ThisNode());
}
