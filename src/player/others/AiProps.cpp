// What others wear, hold and turn into for games, and the effects around them.
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABLoader.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Collider.h"
#include "player/DelayDestory.h"
#include "player/others/Ai.h"
#include "proto/clients.pb.h"

// The bundle's template, as a new node.
static Ref<Node> Copy(const std::string& key) {
    return ResourceManager::GetInstance()->LoadPrefab(key, {}, "", true);
}

static std::optional<Vector3> ReadVector(const std::string& text) {
    auto parts = engine::Split(text, ",");
    if (parts.size() != 3)
        return std::nullopt;
    float numbers[3];
    for (int i = 0; i < 3; ++i) {
        auto number = engine::ParseNumber(parts[i]);
        if (!number)
            return std::nullopt;
        numbers[i] = float(*number);
    }
    return Vector3{numbers[0], numbers[1], numbers[2]};
}

// -- Disguises ----------------------------------------------------------------------------------------------

void Ai::UpdataProp(const Protos::ShapeShiftSync& record) {
    if (record.Propid == "0")
        PlayerShapeShift(record.Args == "1", "");
}

void Ai::PlayerShapeShift(bool on, const std::string& key) {
    shapeshift = on;
    HideModel(on);
    if (showshape)
        Destroy(showshape);
    showshape = nullptr;
    if (!on)
        return;
    shapekey = key.empty() ? "pot_01" : key;
    PlayEffect("mox_shape", 0.5f, {0, 1, 0});
    DownLoadController::GetInstance()->Download(shapekey,
                                                {this,
                                                 [this, wanted = shapekey](bool isThere) {
                                                     if (isThere && shapeshift && !showshape &&
                                                         wanted == shapekey)
                                                         Disguise(Copy(wanted));
                                                 }},
                                                DownType::SceneDef, true);
}

void Ai::Disguise(const Ref<Node>& thing) {
    if (!thing)
        return;
    for (const auto& collider : thing->GetAllBelow<engine::Collider>(Inactive::Include))
        collider->ThisNode().SetLayer(engine::Layers::Number("player"));
    thing->SetParent(&ThisNode());
    thing->SetLocalPosition({0, 0, 0});
    showshape = thing;
}

void Ai::HideModel(bool hide) {
    if (modelhide == hide)
        return;
    modelhide = hide;
    for (const auto& renderer : ThisNode().GetAllBelow<engine::Renderer>())
        renderer->SetEnabled(!hide);
}

// -- Effects ------------------------------------------------------------------------------------------------

void Ai::SyncMoxEffect(const Protos::MoxEffectSync& record) {
    auto offset = ReadVector(record.Posoffest);
    auto duration = engine::ParseNumber(record.Duration);
    if (!offset || !duration)
        return Log::Warning("a damaged effect");
    PlayEffect(record.Effectkey, float(*duration), *offset);
}

void Ai::PlayEffect(const std::string& key, float duration, Vector3 offset,
                    const Callback<Ref<Node>>& callback) {
    cureffectkey = key;
    DownLoadController::GetInstance()->Download(
        key,
        {this,
         [=, this](bool isThere) {
             if (!isThere || key != cureffectkey)
                 return;
             auto effect = Copy(key);
             if (!effect)
                 return;
             effect->SetPosition(ThisNode().Position() + offset);
             if (duration > 0)
                 effect->Add<DelayDestory>()->StartDelayDestory(duration);
             callback(effect);
         }},
        DownType::Fx, true);
}

// -- Things on their bones ----------------------------------------------------------------------------------

void Ai::UpdataSetNodeGobj(const Protos::HoldNodeGobjSync& record) {
    if (record.State == "1")
        SetGobjToNode(record.Gobj, record.Mes);
    else
        ClearNodeGobj(record.Gobj);
}

void Ai::SetGobjToNode(const std::string& key, const std::string& mes) {
    if (nodegobjdic.contains(key))
        return;
    auto parts = engine::Split(mes, "|");
    std::optional<Vector3> places[3];
    for (std::size_t i = 0; i < 3 && parts.size() == 4; ++i)
        places[i] = ReadVector(parts[i + 1]);
    if (!places[0] || !places[1] || !places[2])
        return Log::Warning("a damaged place for " + key);
    auto bone = ThisNode().FindDeep(parts[0]);
    if (!bone)
        return;
    nodegobjdic[key] = nullptr; // on its way
    auto hang = [=, this](const std::string&, const Ref<AssetBundle>& bundle) {
        Ref<Node>* place = nodegobjdic.Get(key);
        if (!place || *place || !bone)
            return;
        *place = bundle ? Copy(key) : nullptr;
        if (!*place) {
            nodegobjdic.erase(key);
            return;
        }
        Node& thing = **place;
        thing.SetParent(bone);
        thing.SetLocalPosition(*places[0]);
        thing.SetLocalAngles(*places[1]);
        thing.SetLocalScale(*places[2]);
    };
    Create<ABLoader>(key, true, ABLoader::Loaded(this, hang))->StartCheckManifest();
}

void Ai::ClearNodeGobj(const std::string& key) {
    if (auto* thing = nodegobjdic.Get(key); thing && *thing)
        Destroy(*thing);
    nodegobjdic.erase(key);
}

void Ai::ClearAllNodeGobj() {
    for (const auto& [key, thing] : std::exchange(nodegobjdic, {}))
        if (thing)
            Destroy(thing);
}
