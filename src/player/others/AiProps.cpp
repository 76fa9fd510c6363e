// What others wear, hold and turn into for games, and the effects around them.
#include "assets/scenebundle/ABLoader.h"
#include "player/others/Ai.h"
#include "proto/clients.pb.h"

void Ai::UpdataProp(const Protos::ShapeShiftSync& record) {
    if (record.Propid == "0")
        PlayerShapeShift(record.Args == "1", "");
}

void Ai::PlayerShapeShift(bool on, const std::string& key) {
    shapeshift = on;
    on ? ShapeShift(key) : ResumeShape();
}

void Ai::SyncMoxEffect(const Protos::MoxEffectSync& record) {
    auto offset = Vector3::Parse(record.Posoffest);
    auto duration = engine::ParseNumber(record.Duration);
    constexpr float Around = 5; // metres; further away, an effect would be on somebody else
    if (!offset || !(offset->Length() < Around) || !duration)
        return Log::Warning("a damaged effect");
    PlayEffect(record.Effectkey, float(*duration), *offset);
}

void Ai::UpdataSetNodeGobj(const Protos::HoldNodeGobjSync& record) {
    if (record.State == "1")
        SetGobjToNode(record.Gobj, record.Mes);
    else if (record.Gobj.empty()) // their client was restarted, and knows of nothing
        ClearAllNodeGobj();
    else
        ClearNodeGobj(record.Gobj);
}

void Ai::SetGobjToNode(const std::string& key, const std::string& mes) {
    if (nodegobjdic.contains(key))
        return;
    auto place = HoldPlace::Read(mes);
    if (!place)
        return Log::Warning("a damaged place for " + key);
    auto bone = ThisNode().FindDeep(place->node);
    if (!bone)
        return;
    nodegobjdic[key] = nullptr; // on its way
    auto hang = [=, this] {
        Ref<Node>* thing = nodegobjdic.Get(key);
        if (thing && !*thing && bone && !Hang(key, bone, *place))
            nodegobjdic.erase(key);
    };
    ABLoader::WhenThere(key, {this, hang});
}
