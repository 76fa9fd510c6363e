// What avatars turn into, hold and have around them; and when they can't be seen.
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "components/framework/SceneElement.h"
#include "engine/draw/ModelOutline.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Physics.h"
#include "games/framework/GameComponentManager.h"
#include "games/shooter/FpsPlayerController.h"
#include "games/stage/DANTPSPlayerController.h"
#include "games/stage/DANTpsPlayer.h"
#include "player/DelayDestory.h"
#include "player/RoleBase.h"

// The bundle's template, as a new node.
static Ref<Node> Make(const std::string& key) {
    return ResourceManager::GetInstance()->LoadPrefab(key, {}, "", true);
}

// -- Hiding ------------------------------------------------------------------------------------------------

void RoleBase::HideModel(bool hide) {
    modelhide = hide;
    ShowParts();
}

void RoleBase::HideFrom(Vector3 camera) {
    constexpr float HeadRadius = 0.45f, Height = 1.9f; // with hair and hat
    Vector3 way = camera - ThisNode().Position();
    isAroundCamera_ =
        Vector2(way.x, way.z).Length() < HeadRadius && way.y > -HeadRadius && way.y < Height;
    ShowParts();
}

// Some parts are switched off for other reasons, and stay so.
void RoleBase::ShowParts() {
    if (showshape)
        showshape->SetActive(!isAroundCamera_);
    bool hide = modelhide || isAroundCamera_;
    if (hide == std::exchange(isHidden_, hide))
        return;
    if (hide)
        for (const auto& renderer : ThisNode().GetAllBelow<engine::Renderer>())
            if (renderer->IsEnabled())
                hidden_.push_back(renderer);
    for (const auto& renderer : hidden_)
        if (renderer)
            renderer->SetEnabled(!hide);
    if (!hide)
        hidden_.clear();
}

// -- Disguises -----------------------------------------------------------------------------------------------

Ref<Node> RoleBase::NearBuildObj() const {
    auto things = Mox_HL::GameComponentManager::Instance();
    Ref<Node> nearest;
    float least = 100000;
    for (const auto& thing : things ? things->GetDMMShapeComponents() : List<Ref<SceneElement>>()) {
        float distance = (thing->ThisNode().Position() - ThisNode().Position()).Length();
        if (distance >= least)
            continue;
        least = distance;
        nearest = &thing->ThisNode();
    }
    return nearest;
}

// Only what it looks like: the thing itself stays where it is, with all that it does.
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
    auto loaded = [=, this, asked = shapesAsked_](bool isThere) {
        if (isThere && asked == shapesAsked_)
            TurnInto(Make(wanted));
    };
    DownLoadController::GetInstance()->Download(wanted, {this, loaded}, DownType::SceneDef, true);
}

void RoleBase::TurnInto(const Ref<Node>& thing) {
    if (!thing)
        return;
    const int layer = engine::Layers::Number("player");
    engine::Physics::SetLayersMeet(layer, layer, false); // or it would push who is inside
    for (const auto& collider : thing->GetAllBelow<engine::Collider>(Inactive::Include))
        collider->ThisNode().SetLayer(layer);
    thing->SetActive(true);
    thing->SetParent(&ThisNode());
    thing->SetLocalPosition({});
    showshape = thing;
}

void RoleBase::ResumeShape() {
    ++shapesAsked_;
    HideModel(false);
    if (showshape)
        Destroy(showshape);
    showshape = nullptr;
}

// -- Effects -------------------------------------------------------------------------------------------------

void RoleBase::PlayEffect(const std::string& key, float duration, Vector3 offset,
                          const Callback<Ref<Node>>& callback) {
    auto loaded = [=, this, asked = ++effectsAsked_](bool isThere) {
        auto effect = isThere && asked == effectsAsked_ ? Make(key) : nullptr;
        if (!effect)
            return;
        effect->SetPosition(ThisNode().Position() + offset);
        constexpr float Longest = 10;
        effect->Add<DelayDestory>()->StartDelayDestory(duration > 0 ? std::min(duration, Longest)
                                                                    : Longest);
        callback(effect);
    };
    DownLoadController::GetInstance()->Download(key, {this, loaded}, DownType::Fx, true);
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
    for (const auto& collider : thing->GetAllBelow<engine::Collider>(Inactive::Include))
        DestroyNow(collider);
    thing->SetParent(bone);
    thing->SetLocalPosition(place.position);
    thing->SetLocalAngles(place.angles);
    thing->SetLocalScale(place.scale);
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
