/*
 * Sets up a stage with its own camera and puts copies of avatars on it. Enabling it hides the
 * course's camera and buttons, and disabling it brings them back and destroys the names. A model
 * has to stand in its place before Ban, which copies that place for the sign.
 */
#include "games/race/results/SugarPodium.h"

#include "chat/heads/VoiceUISet.h"
#include "core/events/MessageTypes.h"
#include "editor/tools/FollowBar.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Assets.h"
#include "games/race/flow/SugarGameData.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "player/others/AvatarOf.h"
#include "scene/light/OwnLight.h"
#include "ui/stack/AskedNow.h"
#include "util/CameraWidth.h"
#include "util/GameTool.h"

DESCRIBE(SugarPodium, Behaviour, FIELDS(Camera, ban))

Ref<SugarPodium> SugarPodium::Build(const std::string& path) {
    auto podium = OwnLight::Build(path)->Get<SugarPodium>();
    const int layer = podium->ThisNode().Layer();
    GameTool::SetLayer(layer, &podium->ThisNode());
    // The camera draws the podium's layer alone: layer 8, for example, gives the mask 256.
    podium->Camera->layers = 1 << layer;
    KeepWidthSideways(*podium->Camera);
    return podium;
}

void SugarPodium::Close() {
    // Switched off first, as the way back to the course runs through Disabled.
    ThisNode().SetActive(false);
    Destroy(&ThisNode());
}

// -- In place of the course --------------------------------------------------------------------------------------------

static void ShowCourse(bool show) {
    if (!show) {
        Watcher::Dispatch(MessageTypes::movehandleholdup); // a thumb may still be on the joystick
        AskedNow::ToAct(); // whatever was open would hide how it ended
    }
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->ThisNode().SetActive(show);
    for (const auto& buttons : Node::FindBehaviours<RefreshSceneSliderUi>(Inactive::Include))
        buttons->setPartItemShow(show);
    VoiceUISet::StateTransform(show);
}

void SugarPodium::Enabled() { ShowCourse(false); }
void SugarPodium::Disabled() {
    // The names hang in a page, not below this node, so they have to be destroyed separately. The
    // exchange leaves names_ empty for the next time.
    for (const auto& name : std::exchange(names_, {}))
        Destroy(name);
    ShowCourse(true);
}

// -- Who stands there --------------------------------------------------------------------------------------------------

Ref<Node> SugarPodium::ModelOf(const std::string& userId, const SugarGameData& race) {
    // The avatar in the scene comes first. If there is none, or it can't be copied, the model kept
    // by the race is copied and itself stays as it is.
    if (auto avatar = AvatarOf(userId))
        if (auto copy = SugarGameData::CopyGo(*avatar))
            return copy;
    auto kept = race.GetUserModel(userId);
    return kept ? kept->Copy() : nullptr;
}

void SugarPodium::Stand(const Ref<Node>& who, Vector3 place) {
    who->SetParent(&ThisNode(), Keep::LocalPlace);
    who->SetPosition(place);
    Vector3 eye = Camera->ThisNode().Position();
    // The target is at the model's own height, so it turns towards the camera without tilting.
    who->LookAt({eye.x, place.y, eye.z});
    who->SetActive(true);
}

// Many stand in two rows, few far enough apart for long names, so that all faces and names show. Those behind need more
// room, as they look smaller.
float SugarPodium::StandInRow(const Ref<Node>& who, int index, int count) {
    constexpr int Few = 5;
    constexpr float Head = 1.95f; // above hair and hats
    // From six on, even indexes go behind: of six, those are 0, 2 and 4.
    const bool isFull = count > Few, isBehind = isFull && index % 2 == 0;
    const float back = isBehind ? 0.9f : 0;
    const float distance = -Camera->ThisNode().LocalPosition().z;
    // Seen from the camera, the wider gap behind looks the same as the one in front: at a distance
    // of 9, 0.84 becomes 0.924. The camera has to stand at a negative local z for this.
    const float gap = (isFull ? 0.84f : 1.45f) * (1 + back / distance);
    // Centred on the podium: three in a row stand at -1.45, 0 and 1.45.
    Stand(who, ThisNode().PointToWorld({(float(index) - float(count - 1) / 2) * gap, 0, back}));
    return isBehind ? Head + 0.35f : Head;
}

// Who stood still so far has the moves of an ordinary room.
void SugarPodium::Cheer(const Node& who) {
    auto animator = who.GetBelow<engine::Animator>();
    if (!animator)
        return;
    if (!animator->HasState("win"))
        animator->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("sugarAni"));
    animator->Play("win");
}

// who is only switched off and stays below the podium.
void SugarPodium::Ban(const Ref<Node>& who) {
    auto sign = ban->Copy(&ThisNode());
    sign->SetPosition(who->Position());
    sign->SetRotation(who->Rotation());
    sign->SetActive(true);
    who->SetActive(false);
}

Ref<Node> SugarPodium::AddName(const Node& label, const Ref<Node>& who, float height) {
    // The copy goes beside its pattern, which may itself be switched off, hence the SetActive.
    auto name = label.Copy(label.Parent());
    name->SetActive(true);
    auto bar = name->Get<FollowBar>();
    bar->Init(who);
    // A negative height is allowed: SugarSettlementPanel passes -0.2 to put names below the feet.
    bar->SetFollow(0, height, 0);
    names_.push_back(name);
    return name;
}
