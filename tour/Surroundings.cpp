/*
 * Prints people, things, looks and words around the user, one line for each, and puts the user
 * beside one of them. The methods keep nothing between calls: each searches the world anew.
 * TellThings and GoBeside both rely on UsableThings, so an id that was printed is found again as
 * long as its thing remains. TellSeen passes everything through IsForOne, which drops what differs
 * from one client to the next.
 */
#include "tour/Surroundings.h"

#include "chat/heads/VoiceMessage.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/furniture/WatchTvInterAction.h"
#include "components/motion/TweenComponent.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/DetailLevels.h"
#include "engine/draw/Light.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Texture.h"
#include "engine/input/Touch.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Label.h"
#include "home/musicbox/MusicBoxBar3D.h"
#include "inventory/garden/CropFarmSeedMode.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/others/FreePlace.h"
#include "tour/OwnAvatar.h"
#include "vehicles/VehicleManager.h"

#include <cstdio>

void Surroundings::TellPeople() {
    for (const Ref<RoleBase>& role : Node::FindBehaviours<RoleBase>()) {
        const Node& node = role->ThisNode();
        auto other = role.As<Ai>();
        // Other people go by their user id, the user by OwnId, and any other role, which has
        // neither, by its node's name.
        const std::string who = other                 ? other->AiUserId
                                : role == OwnPlayer() ? OwnId()
                                                      : node.Name();
        const Vector3 place = node.Position();
        // A set sorts the names and keeps each once, so the line doesn't depend on the order of
        // the nodes.
        std::set<std::string> parts;
        for (const auto& part : node.GetAllBelow<engine::Renderer>())
            parts.insert(engine::Replace(part->ThisNode().Name(), " ", "_"));
        std::printf("%s %.1f %.1f %.1f %.0f %.2f %s", who.c_str(), double(place.x), double(place.y),
                    double(place.z), double(node.Angles().y), double(node.Scale().y),
                    role->curClipname.c_str());
        for (const std::string& part : parts)
            std::printf(" %s", part.c_str());
        std::puts("");
    }
}

// What everybody has for themselves. What people wear and hold is told with them.
static bool IsForOne(const Node& node) {
    using enum ComponentClass;
    constexpr std::array kinds{ChipBinderSave, SeedSave, LightBinderSave, NpcBinderSave};
    // Letters in bottles. Rankings have one's own place. Homes on plots come once one is near. Who dives hears it gurgle.
    constexpr std::array names{"letter_bottle", "paihangbang", "FaceModel", "underwater"};
    // The names are looked for anywhere in the path, so what lies below such a node is left out
    // with it.
    const std::string path = engine::Touch::PathOf(node);
    if (std::ranges::any_of(names, [&](auto name) { return path.contains(name); }))
        return true;
    // Crops are as they were when one came in. Keys are for who is near.
    if (node.GetAbove<CropFarmSeedMode>() || node.GetAbove<Mox_HL::MusicBoxBar3D>())
        return true;
    // A shared tween doesn't settle the matter: the node must still pass the tests below.
    auto way = node.GetAbove<TweenComponent>();
    if (way && way->data->triggerObjectType != TweenComponent::Data::Shared) // doors
        return true;
    // Empty for a node outside any scene element, hence the check before its use. The search for a
    // television starts at the whole element, so all its parts are left out and not just the
    // screen.
    auto thing = node.GetAbove<SceneElement>();
    return node.GetAbove<RoleBase>() || node.Name() == "FaceLight" ||
           (thing && (thing->ThisNode().GetBelow<WatchTvInterAction>() || // which channel
                      std::ranges::any_of(kinds, [&](auto kind) { return thing->Has(kind); })));
}

// Things with detail levels come first, since the loop over single renderers needs the full list
// of those already told. Lights, labels and sounds follow.
void Surroundings::TellSeen() {
    auto tell = [](const Behaviour& one, const std::string& look) {
        const Node& node = one.ThisNode();
        const Vector3 place = node.Position(), ahead = node.Forward();
        // The dash keeps the last field from being empty: no text gives "-", and "Good morning"
        // gives "-Good_morning", still one word.
        if (!IsForOne(node))
            std::printf("%s %.2f %.2f %.2f %.1f %.1f %.1f %s\n",
                        engine::Replace(node.Name(), " ", "_").c_str(), double(place.x),
                        double(place.y), double(place.z), double(ahead.x), double(ahead.y),
                        double(ahead.z), engine::Replace("-" + look, " ", "_").c_str());
    };
    auto surfaces = [](const std::vector<Ref<engine::Renderer>>& parts) {
        // Equal surfaces melt into one entry and the rest are sorted, so two clients that hold the
        // parts in different orders print the same text.
        std::set<std::string> all;
        for (const auto& part : parts)
            if (auto material = part->GetMaterial(); material && !IsForOne(part->ThisNode())) {
                auto picture = material->GetTexture("_BaseMap");
                all.insert(material->GetColour("_BaseColor").ToHex() +
                           (picture ? picture->Name() : ""));
            }
        return engine::Join({all.begin(), all.end()}, ",");
    };
    std::set<const engine::Renderer*> inLevels; // which of them is drawn depends on who looks
    for (const auto& thing : Node::FindBehaviours<engine::DetailLevels>()) {
        std::vector<Ref<engine::Renderer>> all;
        // Levels may hold empty references; they are dropped here because the loops below follow
        // each one without asking.
        for (const auto& level : thing->levels)
            std::ranges::copy_if(level->renderers, std::back_inserter(all),
                                 &Ref<engine::Renderer>::operator bool);
        tell(*thing, surfaces(all));
        for (const auto& part : all)
            inLevels.insert(&*part);
    }
    for (const auto& part : Node::FindBehaviours<engine::Renderer>()) {
        auto effect = part.As<engine::Particles>();
        // Particles with none alive show nothing at the moment. For other renderers the cast is
        // empty and this stays false.
        const bool isOver = effect && effect->Count() == 0;
        if (part->IsEnabled() && !isOver && !inLevels.contains(&*part))
            tell(*part, surfaces({part}));
    }
    for (const auto& light : Node::FindBehaviours<engine::Light>())
        if (light->IsEnabled())
            tell(*light, "light");
    // Only labels on scene elements count, which leaves out the texts of pages.
    for (const auto& text : Node::FindBehaviours<engine::Label>())
        if (text->ThisNode().GetAbove<SceneElement>())
            tell(*text, text->Text());
    // Sounds that play just once are left out, as they may be over when the next client is asked.
    for (const auto& sound : Node::FindBehaviours<engine::SoundSource>())
        if (sound->IsPlaying() && sound->loops)
            tell(*sound, sound->Clip()->Name());
}

// Each bubble gives one line with the texts of all its labels, joined by spaces; a bubble without
// labels gives an empty line.
void Surroundings::TellHeard() {
    for (const auto& bubble : Node::FindBehaviours<VoiceMessage>()) {
        std::vector<std::string> texts;
        for (const auto& label : bubble->ThisNode().GetAllBelow<engine::Label>())
            texts.push_back(label->Text());
        std::puts(engine::Join(texts, " ").c_str());
    }
}

// By their ids. Who tries clothes on or talks to townspeople is alone with that.
static std::map<std::string, Ref<SceneElement>> UsableThings() {
    // Several boxes can belong to one element; with its guid as the key it appears once, and the
    // list comes out sorted by id.
    std::map<std::string, Ref<SceneElement>> things;
    // Generic, as the two searches return different types; that is also why the call below needs
    // the word template. Boxes outside any element are skipped.
    auto add = [&](const auto& boxes) {
        for (const auto& box : boxes)
            if (auto thing = box->ThisNode().template GetAbove<SceneElement>();
                thing && !thing->Has(ComponentClass::WearClothSave) &&
                !thing->Has(ComponentClass::NpcBinderSave))
                things[thing->guid] = thing;
    };
    add(Node::FindBehaviours<TriggerExtendComponent>());
    add(Node::FindBehaviours<InteractionFurnitureBase>());
    return things;
}

void Surroundings::TellThings() {
    for (const auto& [id, thing] : UsableThings())
        std::puts((id + " " + thing->ThisNode().Name()).c_str());
}

// People are looked up before things. An Error is thrown while the user moves, rides or is in a
// traffic system, and when the id fits nobody and nothing.
void Surroundings::GoBeside(const std::string& id) {
    if (OwnPlayer()->curClipname != "idle" ||
        Vehicle::VehicleManager::GetInstance()->PlayerIsEnterVehicle() ||
        OwnPlayer()->mTrafficSystemId != "0")
        throw Error("the user is busy with something else");
    if (auto other = AiController::GetInstance()->GetAi(id)) {
        const Node& node = other->ThisNode();
        // The offset is in the other's own axes and so turns with them. Half a turn more makes the
        // two face opposite ways: 90 becomes 270.
        return StandAt(FreePlace::At(node.PointToWorld({1, 0.1f, 2})), node.Angles().y + 180);
    }
    // The map is returned by value and must stay in a variable, for the iterator below points into
    // it.
    const auto things = UsableThings();
    auto thing = things.find(id);
    if (thing == things.end())
        throw Error("nobody and nothing here has the id " + id);
    const Node& node = thing->second->ThisNode();
    // A movepoint, where there is one, wins over the place 1.2 along the thing's own z axis;
    // either is raised a little.
    auto start = node.FindDeep("movepoint"); // of furniture
    const Vector3 place =
        start ? start->Position() + Vector3::Up / 10 : node.PointToWorld({0, 0.1f, 1.2f});
    StandAt(FreePlace::At(place), node.Angles().y + 180);
}
