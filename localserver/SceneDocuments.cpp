/*
 * Turns the YAML of a scene into the JSON document from which clients build a room. Both entry
 * points go through Make, which feeds the scene file, and then the room's own things if there are
 * any, to a Document and asks it to finish. Document walks the nodes and hands each model to
 * Place, where Record writes an entry in elements_ once for each model, and a record for each time
 * it stands somewhere. Doors and seats from world.yaml become components on the way.
 */
#include "localserver/SceneDocuments.h"

#include "engine/data/Yaml.h"
#include "engine/files/Files.h"
#include "localserver/Answers.h"
#include "localserver/Beginning.h"

#include <set>

using engine::Files;
using engine::Yaml;

namespace {

// What the client's catalogue calls them.
constexpr const char *BornPoint = "1", *House = "3", *Thing = "10", *Pool = "33";

// The full path decides, so this is asked before AddNode cuts it down to its last part.
// "prefab/places/pool" is a House, as "/places/" is looked for first.
const char* CategoryOf(const std::string& model) {
    return model.contains("/places/") ? House : model.ends_with("/pool") ? Pool : Thing;
}

// The items 1, 0 and 2.5 become "1,0,2.5"; a list without items gives otherwise.
std::string Numbers(const Yaml& list, const char* otherwise) {
    std::string text;
    for (const Yaml& item : list.Items())
        text += (text.empty() ? "" : ",") + item.AsText();
    return text.empty() ? otherwise : text;
}

class Document {
public:
    Document(std::string sceneId, bool isInBundle)
        : id_(std::move(sceneId)), isInBundle_(isInBundle) {}

    void Add(const Yaml& node) {
        // Nodes below this one have keys that begin with a slash; the other members are its
        // settings. A node that isn't shown takes all below it along, since only AddNode goes
        // deeper.
        for (const auto& [key, value] : node.Members())
            if (key.starts_with('/') && value["show"].AsText() != "false")
                AddNode(key, value);
    }

    // What stands in this room only; see README.md.
    void AddMore(const Yaml& more) {
        // These come in both modes: isInBundle_ is asked only in AddNode, so a room's own things
        // are listed even when its scene is a bundle.
        for (const Yaml& thing : more["things"].Items())
            Place(thing["model"].AsText(),
                  thing.Has("category") ? thing["category"].AsText() : Thing, thing);
        if (more.Has("concert"))
            concert_ = Json::Object({{"lightShowItems", more["concert"].ToJson()}}).Write();
        if (more.Has("light"))
            light_ = more["light"].ToJson().Write();
        if (more.Has("preset"))
            preset_ = engine::ToInt(more["preset"].AsText());
    }

    Json Finish() const {
        Json floors = Json::Array({things_}), heights = Json::Array({3});
        return Json::Object({{"scene_id", id_},
                             {"scene_light", preset_},
                             {"element_data", elements_},
                             {"scene_data", Json::Object({{"mbuilds", floors},
                                                          {"mfloorhights", heights},
                                                          {"lightRenderData", light_},
                                                          {"LightShowData", concert_}})}});
    }

private:
    void AddNode(const std::string& key, const Yaml& node) {
        std::string model = node["PlacedModel.model"].AsText();
        if (model.empty())
            model = node["PlacedModel"]["model"].AsText();
        if (model.empty())
            model = node["use"].AsText();
        // The entrance is placed in both modes, and as born_point whatever model it has. In a
        // bundle the other nodes are passed over, but what is below them is still walked, as the
        // entrance may be deeper down.
        if (key == "/Entrance")
            Place("born_point", BornPoint, node);
        else if (!model.empty() && !isInBundle_)
            Place(model.substr(model.rfind('/') + 1), CategoryOf(model), node);
        Add(node);
    }

    // Where a door leads, and how one goes through it; see world.yaml.
    Json ComponentsOf(const std::string& model) const {
        // For a door to 1001 and 1002, seen from room 1001, rooms ends as "1002". A door that
        // leads nowhere else gets no components.
        Json list = Json::Array();
        std::string rooms;
        for (const Yaml& room : WorldFile()["doors"][model].Items())
            if (room.AsText() != id_)
                rooms += (rooms.empty() ? "" : ",") + room.AsText();
        if (rooms.empty())
            return list;
        auto at = [](float x, float y, float z) {
            return Json::Object({{"x", x}, {"y", y}, {"z", z}});
        };
        const Json components[] = {Json::Object({{"componentkey", "BoxExtendSave"},
                                                 {"LocalPosition", at(0, 1, 1)},
                                                 {"LocalScale", at(2, 2, 2)}}),
                                   Json::Object({{"componentkey", "IconPositonSave"},
                                                 {"LocalPosition", at(0, 2.5f, 0.2f)}}),
                                   Json::Object({{"componentkey", "JumpSceneSave"},
                                                 {"roomid", rooms},
                                                 {"doorid", model},
                                                 {"triggerType", 0},
                                                 {"startlocalPoint", at(0, 0, 2)},
                                                 {"endLocalPoint", at(0, 0, 0.2f)}})};
        // Components travel as JSON text inside the JSON, here and in AddSeats and Record.
        for (const Json& component : components)
            list.Append(component.Write());
        return list;
    }

    // Where people sit on it; see world.yaml.
    static void AddSeats(const std::string& model, Json& components) {
        Json seats = Json::Array();
        auto at = [](float x, float y, float z) {
            return Json::Object({{"x", x}, {"y", y}, {"z", z}});
        };
        // Each seat needs its three numbers. One at 0.5, 0.4, 0.2 has its icon at height 1.3 and
        // its end position at 0.5, 0, 0.8.
        for (const Yaml& seat : WorldFile()["seats"][model].Items()) {
            float x = engine::ToFloat(seat.Items()[0].AsText()),
                  y = engine::ToFloat(seat.Items()[1].AsText()),
                  z = engine::ToFloat(seat.Items()[2].AsText());
            seats.Append(Json::Object({{"iconLoaclPosition", at(x, y + 0.9f, z)},
                                       {"LocalPosition", at(x, y, z)},
                                       {"endLocalPosition", at(x, 0, z + 0.6f)},
                                       {"actionDesc", "sitdown"}}));
        }
        if (seats.Size() == 0)
            return;
        components.Append(Json::Object({{"componentkey", "BoxExtendSave"},
                                        {"LocalPosition", at(0, 1, 0.5f)},
                                        {"LocalScale", at(2.6f, 2, 2.4f)}})
                              .Write());
        components.Append(Json::Object({{"componentkey", "IconPositonSave"}}).Write());
        components.Append(Json::Object({{"componentkey", "SingPersonActionSave"},
                                        {"personLimits", seats.Size()},
                                        {"BinderActionLists", seats}})
                              .Write());
    }

    // The guid counts the things placed so far: the third of room 1001 is "1001-2", and its first
    // part "1001-2-0". So the order of placing decides the guids.
    void Place(const std::string& model, const std::string& category, const Yaml& node) {
        things_.Append(Record(model, category, node, Format("{0}-{1}", id_, things_.Size())));
    }

    Json Record(const std::string& model, const std::string& category, const Yaml& node,
                const std::string& guid) {
        constexpr std::size_t soon = 12; // what shows first is near the entrance in the file too
        Json components = ComponentsOf(model);
        AddSeats(model, components);
        for (const auto& [kind, settings] : node["components"].Members()) {
            Json component = settings.IsMap() ? settings.ToJson() : Json::Object();
            component.Set("componentkey", kind);
            components.Append(component.Write());
        }
        // known_ counts different models, not things: the first twelve get level 1. The thirteenth
        // finds known_.size() at 12 and gets 2, unless it has components or a category other than
        // Thing.
        bool isFirst = category != Thing || known_.size() < soon || components.Size() > 0;
        // The first time a model comes up settles its category, level and surfaces; later ones of
        // that name add no element.
        if (known_.insert(model).second)
            elements_.Append(Json::Object(
                {{"element_id", model},
                 {"element_name", model},
                 {"element_category", category},
                 {"load_level", isFirst ? "1" : "2"},
                 {"model_prefab", model},
                 {"model_shard", node.Has("surfaces") ? node["surfaces"].ToJson().Write() : ""}}));
        // Parts can have parts of their own. They stay inside this record and don't join things_,
        // but their models do count in known_ and elements_.
        Json parts = Json::Array();
        for (const Yaml& part : node["parts"].Items())
            parts.Append(
                Record(part["model"].AsText(), Thing, part, Format("{0}-{1}", guid, parts.Size())));
        return Json::Object({{"id", model},
                             {"guid", guid},
                             {"pos", Numbers(node["position"], "0,0,0")},
                             {"erot", Numbers(node["angles"], "0,0,0")},
                             {"sca", Numbers(node["scale"], "1,1,1")},
                             {"objcomponents", components},
                             {"buildsDatas", parts}});
    }

    std::string id_, concert_, light_;
    int preset_ = 1; // noon
    bool isInBundle_;
    std::set<std::string> known_;
    Json elements_ = Json::Array(), things_ = Json::Array();
};

} // namespace

static Result<Yaml> ReadYaml(const std::string& folder, const std::string& name) {
    auto path = Files::Below(folder, name + ".yaml");
    // When there is no path, its failure is passed on as text, so one check covers both steps.
    auto text = path ? Files::Read(*path) : path;
    return text ? Yaml::Parse(*text, name) : engine::Failure(text.error());
}

static Result<Json> Make(const std::string& name, const std::string& sceneId, Document document) {
    auto scene = ReadYaml(Files::ContentFolder() + "/scenes", name);
    if (!scene)
        return engine::Failure(scene.error());
    document.Add(*scene);
    // The scene file goes by name and the room by sceneId, so rooms can share a scene and differ
    // in their things. These are added after the scene, which leaves the guids of its own things
    // as they are. A room without such a file is fine; one whose file can't be read fails as a
    // whole.
    std::string things = Answers::Folder() + "/things";
    if (Files::IsFile(things + "/" + sceneId + ".yaml")) {
        auto more = ReadYaml(things, sceneId);
        if (!more)
            return engine::Failure(more.error());
        document.AddMore(*more);
    }
    return document.Finish();
}

Result<Json> SceneDocuments::Of(const std::string& name, const std::string& sceneId) {
    return Make(name, sceneId, Document(sceneId, false));
}
Result<Json> SceneDocuments::InBundle(const std::string& name, const std::string& sceneId) {
    return Make(name, sceneId, Document(sceneId, true));
}
