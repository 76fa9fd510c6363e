// What avatars turn into, hold and have around them; and when they can't be seen.
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "avatar/body/CustomRoleController.h"
#include "components/framework/GameComponentManager.h"
#include "components/framework/SceneElement.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Bounds.h"
#include "engine/draw/ModelOutline.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneTree.h"
#include "player/Belongings.h"
#include "player/DelayDestory.h"
#include "player/PlayerController.h"
#include "player/RoleBase.h"
#include "player/ShownFrom.h"
#include "player/guns/DANTPSPlayerController.h"
#include "player/guns/DANTpsPlayer.h"
#include "player/guns/FpsPlayerController.h"

#include <algorithm>
#include <deque>

// The bundle's template, as a new node.
static Ref<Node> Make(const std::string& key) {
    return ResourceManager::GetInstance()->LoadPrefabByBundle(key);
}

// -- Hiding ------------------------------------------------------------------------------------------------

void RoleBase::HideModel(bool hide) {
    modelhide = hide;
    ShowParts();
}

void RoleBase::HideFrom(Vector3 camera, std::optional<Vector3> watched) {
    const float shown = ShownFrom(ThisNode().Position(), camera, watched);
    if (std::exchange(isAroundCamera_, shown <= 0) || isAroundCamera_ || modelhide)
        ShowParts(); // clothes may have changed since
    if (std::exchange(shown_, shown) == 1 && shown == 1)
        return;
    for (const auto& renderer : Parts())
        renderer->SetShown(shown); // anew each time, as it may have changed clothes
}

void RoleBase::LeaveOut(bool isOut) {
    isLeftOut_ = isOut;
    ShowParts();
}

// Kept until nodes change: avatars near the camera need them in each frame, and have some hundred bones to look
// through.
const std::vector<Ref<engine::Renderer>>& RoleBase::Parts() {
    const unsigned changes = engine::SceneTree::Changes();
    if (std::exchange(partsAt_, changes) != changes) {
        parts_.clear();
        FindParts(ThisNode(), parts_);
    }
    return parts_;
}

// Leaves out other avatars, whom this one carries.
void RoleBase::FindParts(const Node& node, std::vector<Ref<engine::Renderer>>& found) const {
    for (const auto& renderer : node.GetAll<engine::Renderer>())
        found.push_back(renderer);
    for (const Node* child : node.Children())
        if (child != showshape.Get() && !child->Get<RoleBase>())
            FindParts(*child, found);
}

// Worked out anew each time, as clothes and held things come and go. Parts that something else has switched off stay
// so.
void RoleBase::ShowParts() {
    bool isUnseen = isAroundCamera_ || isLeftOut_;
    if (showshape)
        showshape->SetActive(!isUnseen);
    std::vector<Ref<engine::Renderer>> parts;
    if (modelhide || isUnseen)
        parts = Parts();
    std::erase_if(hidden_, [&](const auto& renderer) {
        if (std::ranges::find(parts, renderer) != parts.end())
            return false;
        if (renderer)
            renderer->SetEnabled(true);
        return true;
    });
    for (const auto& renderer : parts)
        if (renderer->IsEnabled()) {
            renderer->SetEnabled(false);
            hidden_.push_back(renderer);
        }
}

Ref<Node> RoleBase::CopyModel() const {
    auto body = ThisNode().GetBelow<VantaClient::CustomRoleController>(Inactive::Include);
    if (!body)
        return {};
    auto show = [this](bool on) {
        for (const auto& renderer : hidden_)
            if (renderer)
                renderer->SetEnabled(on);
    };
    auto asleep = Create<Node>(); // behaviours of the copy don't begin below it
    asleep->SetActive(false);
    show(true);
    auto copy = body->ThisNode().Copy(asleep);
    show(false);
    // The copy only moves: its other behaviours go, and so does whoever it carries.
    for (auto* behaviour : std::vector(copy->Behaviours()))
        if (!dynamic_cast<engine::Animator*>(behaviour))
            DestroyNow(behaviour);
    for (const auto& held : copy->GetAllBelow<RoleBase>(Inactive::Include))
        DestroyNow(&held->ThisNode());
    copy->SetParent({}, Keep::LocalPlace);
    DestroyNow(asleep);
    return copy;
}

// -- Disguises -----------------------------------------------------------------------------------------------

Vector3 RoleBase::NewestPosition() const { return ThisNode().Position(); }

// Clients aren't told which thing it is: each looks for the nearest one itself.
Ref<Node> RoleBase::NearBuildObj() const {
    auto things = Mox_HL::GameComponentManager::Instance();
    Ref<Node> nearest;
    const Vector3 here = NewestPosition();
    float least = 100000;
    for (const auto& thing : things ? things->GetDMMShapeComponents() : List<Ref<SceneElement>>()) {
        float distance = (thing->ThisNode().Position() - here).Length();
        if (distance >= least)
            continue;
        least = distance;
        nearest = &thing->ThisNode();
    }
    return nearest;
}

// A copy of the thing's looks, without what it does.
static Ref<Node> LooksOf(const Ref<Node>& thing) {
    auto copy = thing->Copy();
    for (const auto& part : copy->GetAllBelow<engine::Behaviour>(Inactive::Include))
        if (!part->GetType().Name().starts_with("engine.") || part.As<engine::ModelOutline>())
            DestroyNow(part);
    return copy;
}

void RoleBase::ShapeShift(const std::string& key) {
    ResumeShape();
    HideModel(true);
    PlayEffect("mox_shape", 0.5f, {0, 1, 0});
    if (auto thing = key.empty() ? NearBuildObj() : nullptr)
        return TurnInto(LooksOf(thing));
    std::string wanted = key.empty() ? "pot_01" : key;
    auto loaded = [=, this](bool isThere) { TurnInto(isThere ? Make(wanted) : nullptr); };
    DownLoadController::GetInstance()->Download(wanted, shape_.IfWanted(loaded), DownType::SceneDef,
                                                true);
}

// Lifts things that hang from a wall or ceiling, which would otherwise be in the ground.
static void StandUp(Node& thing) {
    constexpr float Roots = 0.3f; // the part of a plant, say, that may be there
    const engine::Box bounds = engine::BoundsOf(thing);
    const float below = thing.Position().y - bounds.low.y;
    if (below > Roots * bounds.Size().y)
        thing.SetPosition(thing.Position() + Vector3::Up * below);
}

void RoleBase::TurnInto(const Ref<Node>& thing) {
    if (!thing)
        return HideModel(false); // the thing couldn't be loaded: shows the avatar again
    const int layer = engine::Layers::Number("player");
    // The thing would push the avatar that is inside.
    engine::Physics::SetLayersMeet(layer, layer, false);
    for (const auto& collider : thing->GetAllBelow<engine::Collider>(Inactive::Include))
        collider->ThisNode().SetLayer(layer);
    // The camera watches the user, who mustn't dissolve.
    const bool isOwn = OwnPlayer().Get() == this;
    for (const auto& renderer : thing->GetAllBelow<engine::Renderer>(Inactive::Include))
        renderer->SetGivesWay(!isOwn);
    thing->SetActive(true);
    thing->SetParent(&ThisNode());
    thing->SetLocalPosition({});
    StandUp(*thing);
    const Vector3 place = thing->Position();
    if (const engine::Box bounds = engine::BoundsOf(*thing); !bounds.IsEmpty())
        Create<Node>("nameNode", thing)->SetPosition({place.x, bounds.high.y, place.z});
    showshape = thing;
}

void RoleBase::ResumeShape() {
    shape_.Next();
    HideModel(false);
    if (showshape)
        Destroy(showshape);
    showshape = nullptr;
}

// -- Effects -------------------------------------------------------------------------------------------------

// Limits effects that others ask for, in number and time: the oldest ones make room.
static void LetEnd(const Ref<Node>& effect, float seconds, const Ref<RoleBase>& whose) {
    static PerWorld<std::deque<std::pair<Ref<RoleBase>, Ref<Node>>>> effects;
    constexpr int Most = 3; // of one person
    constexpr float Longest = 10;
    std::erase_if(*effects, [](const auto& one) { return !one.second; });
    auto isTheirs = [&](const auto& one) { return one.first == whose; };
    if (std::ranges::count_if(*effects, isTheirs) == Most) {
        auto oldest = std::ranges::find_if(*effects, isTheirs);
        Destroy(oldest->second);
        effects->erase(oldest);
    }
    effects->emplace_back(whose, effect);
    effect->Add<DelayDestory>()->StartDelayDestory(seconds > 0 ? std::min(seconds, Longest)
                                                               : Longest);
}

void RoleBase::PlayEffect(const std::string& key, float duration, Vector3 offset,
                          const Callback<Ref<Node>>& callback) {
    effect_.Next();
    auto loaded = [=, this](bool isThere) {
        auto effect = isThere ? Make(key) : nullptr;
        if (!effect)
            return;
        effect->SetPosition(ThisNode().Position() + offset);
        Belongings::Keep(effect, 10);
        LetEnd(effect, duration, this);
        callback(effect);
    };
    DownLoadController::GetInstance()->Download(key, effect_.IfWanted(loaded), DownType::Fx, true);
}

// -- Things on their bones --------------------------------------------------------------------------------------

std::optional<HoldPlace> HoldPlace::Read(const std::string& text) {
    auto parts = engine::Split(text, "|");
    if (parts.size() != 4)
        return std::nullopt;
    auto position = Vector3::Parse(parts[1]), angles = Vector3::Parse(parts[2]),
         scale = Vector3::Parse(parts[3]);
    if (!position || !angles || !scale)
        return std::nullopt;
    return HoldPlace{parts[0], *position, *angles, *scale};
}

std::string HoldPlace::Write() const {
    auto numbers = [](Vector3 v) { return Format("{0},{1},{2}", v.x, v.y, v.z); };
    return engine::Join({node, numbers(position), numbers(angles), numbers(scale)}, "|");
}

Ref<Node> RoleBase::Hang(const std::string& key, const Ref<Node>& bone, const HoldPlace& place) {
    auto thing = Make(key);
    if (!thing)
        return {};
    thing->SetName(key);
    thing->SetParent(bone);
    thing->SetLocalPosition(place.position);
    thing->SetLocalAngles(place.angles);
    thing->SetLocalScale(place.scale);
    Belongings::Keep(thing);
    nodegobjdic[key] = thing;
    return thing;
}

void RoleBase::ClearNodeGobj(const std::string& key) {
    if (auto* thing = nodegobjdic.Get(key); thing && *thing)
        Destroy(*thing);
    nodegobjdic.erase(key);
}

void RoleBase::ClearAllNodeGobj() {
    while (!nodegobjdic.empty())
        ClearNodeGobj(std::string(nodegobjdic.begin()->first));
}

// -- Toy guns -----------------------------------------------------------------------------------------------------

void RoleBase::TakeGun(const Ref<DANGame::DANTpsPlayer>& shooter, const Ref<Node>& model,
                       const Shared<DANGame::TPSWeaponData>& data) {
    gettps = true;
    shooter->TryGetWeapon(model, data);
    tpsplayercontroller = ThisNode().Add<DANGame::DANTPSPlayerController>();
    tpsplayercontroller->Init();
    tpsplayercontroller->GetPlayer(shooter);
}

void RoleBase::DropGuns() {
    gettps = getfps = false;
    if (auto shooter = std::exchange(tpsplayercontroller, {}))
        shooter->Clear();
    if (auto shooter = std::exchange(fpsplayercontroller, {}))
        shooter->Clear();
}
