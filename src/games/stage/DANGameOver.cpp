// The end of a match: the podium with the best three, seen from a fixed place.
#include "components/framework/GameComponentManager.h"
#include "components/framework/SceneElement.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "games/module/MoxGameStateManager.h"
#include "games/module/MoxScene.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/DANGameStage.h"
#include "net/http/SharedCall.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/ShownFrom.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/playing/DANAudioMananer.h"
#include "room/GameExit.h"
#include "scene/document/CustomScenesData.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/GameCustomEvent.h"

namespace DANGame {

using Mox_HL::GameState, Mox_HL::MoxScene;

void DANGameMain::GameOver(const HDictionary<std::string, Shared<DanEScore>>& scores) {
    curEggScore = scores;
    // False when the stage has ended already, and people cheer.
    if (std::exchange(createrole, false))
        EndStage();
    music_ = "";
    audiomanager->Stop(); // a stage that still loads may have begun its music
    GameExit::GetInstance()->OnResult();
    LoadOverScene();
    LeaveQuestion::GameIsOver(); // last: whoever was called elsewhere goes now
}

// Without a podium there is still the ranking.
void DANGameMain::LoadOverScene() {
    SharedCall::Ask(PROTOCOLS::sceneMineData, {{"scene_id", AppSettings::Get("podium_scene")}},
                    SharedCall::Read("scene", Callback<Shared<CustomScenesData>>(
                                                  this, &DANGameMain::OnOverScene)),
                    Callback<Json>(this, [this](const Json&) { ShowOver(); }), Asking::Quiet);
}

void DANGameMain::OnOverScene(const Shared<CustomScenesData>& scene) {
    moverscene = Create<MoxScene>(scene);
    auto stands = [this](bool isThere) {
        if (isThere)
            SetWinnerSeat();
        ShowOver();
    };
    auto loaded = [=, this](bool isThere) {
        if (!isThere)
            return ShowOver();
        if (auto last = std::exchange(mstage, nullptr))
            last->Clear();
        moverscene->Generate(&ThisNode(), {this, stands});
    };
    moverscene->LoadScene({this, loaded});
}

void DANGameMain::ShowOver() {
    audiomanager->PlayClip("party_win");
    // LoadOverScene has closed it only with a podium.
    SendMessage(GameCustomEvent::CLOSE_DANGAME_VIEW);
    SendMessage(GameCustomEvent::CLOSE_DANLOADSCENE_VIEW);
    if (!mstatemanager) // no stage ever stood here
        mstatemanager = ThisNode().Add<Mox_HL::MoxGameStateManager>();
    mstatemanager->ChangeState(GameState::Over);
}

// -- The podium --------------------------------------------------------------------------------------------------------

static void LookAtPodium() {
    Watcher::Dispatch(MessageTypes::camerablockenable, false);
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    rig->SetField(60);
    rig->GetCameraTran()->SetPosition({7.131f, 2.28f, 1.83f});
    rig->GetCameraTran()->SetAngles({-4.64f, -107.32f, 0});
}

struct Step {
    const char* model; // its name ends so
    float height;
};
constexpr std::array steps = {Step{"_ljt01", 1}, Step{"_ljt02", 0.61f}, Step{"_ljt03", 0.45f}};

static std::optional<Vector3> TopOf(const Step& step) {
    for (const auto& element : Mox_HL::GameComponentManager::Instance()->m_elements())
        if (element && element->elementData &&
            std::string_view(element->elementData->model_prefab).ends_with(step.model))
            return element->ThisNode().Position() + Vector3::Up * step.height;
    return std::nullopt;
}

static Vector3 BesideOthers(int others) {
    float away = float((others + 2) / 2) * 0.4f - 0.2f;
    return {0, 0, others % 2 == 0 ? away : -away};
}

// Those who share a place stand side by side, the user first.
std::optional<Vector3> DANGameMain::PlaceOnPodium(const std::string& userId) const {
    auto score = curEggScore.getDataByKey(userId);
    const unsigned rank = score ? score->Rank : 0;
    auto top = rank >= 1 && rank <= steps.size() ? TopOf(steps[rank - 1]) : std::nullopt;
    if (!top)
        return std::nullopt;
    auto together = scores();
    std::erase_if(together, [=](const auto& one) { return one->Rank != rank; });
    std::ranges::sort(together, {}, [](const auto& one) {
        const std::string id = one->UserID;
        return std::pair(id != OwnId(), id);
    });
    return *top + BesideOthers(int(std::ranges::find(together, score) - together.begin()));
}

bool DANGameMain::StandOnPodium(const std::string& userId, RoleBase& avatar) const {
    auto place = PlaceOnPodium(userId);
    if (!place)
        return false;
    avatar.ThisNode().SetPosition(*place);
    avatar.ThisNode().SetAngles({0, 90, 0});
    avatar.HideModel(false);
    return true;
}

// Their bodies stay there when they leave.
void DANGameMain::StandOnPodium(Ai& ai) {
    const std::string userId = ai.AiUserId;
    ai.SetSyncAniState("idle");
    if (!StandOnPodium(userId, ai) || !ai.animator || &ai.animator->ThisNode() == &ai.ThisNode())
        return;
    ai.HideFrom(FarCamera); // the stage's last camera may have hidden them
    Ref<Node> body = &ai.animator->ThisNode();
    body->SetParent(&ThisNode());
    // Removes the body that they had before changing clothes.
    Destroy(std::exchange(showais[userId], body));
}

void DANGameMain::SetWinnerSeat() {
    ShowPeople(false);
    camera_.Hold();
    LookAtPodium();
    PlayerController::GetInstance()->EnableCharacterController(false);
    if (auto player = OwnPlayer()) {
        player->ThisNode().SetActive(true);
        player->Stand();
        StandOnPodium(OwnId(), *player);
    }
    for (const auto& [id, ai] : AiController::GetInstance()->All())
        if (ai)
            StandOnPodium(*ai);
}

} // namespace DANGame
