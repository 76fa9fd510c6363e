#include "localserver/SceneDocuments.h"

#include "engine/data/Yaml.h"
#include "engine/files/Files.h"

#include <set>

using engine::Files;
using engine::Yaml;

namespace {

// What the client's catalogue calls them.
constexpr const char *BornPoint = "1", *House = "3", *Thing = "10";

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
        for (const auto& [key, value] : node.Members())
            if (key.starts_with('/') && value["show"].AsText() != "false")
                AddNode(key, value);
    }

    Json Finish(int light) const {
        Json floors = Json::Array({things_}), heights = Json::Array({3});
        return Json::Object(
            {{"scene_id", id_},
             {"scene_light", light},
             {"element_data", elements_},
             {"scene_data", Json::Object({{"mbuilds", floors}, {"mfloorhights", heights}})}});
    }

private:
    void AddNode(const std::string& key, const Yaml& node) {
        std::string model = node["PlacedModel.model"].AsText();
        if (model.empty())
            model = node["PlacedModel"]["model"].AsText();
        if (key == "/Entrance")
            Place("born_point", BornPoint, node);
        else if (!model.empty() && !isInBundle_)
            Place(model.substr(model.rfind('/') + 1), model.contains("/places/") ? House : Thing,
                  node);
        Add(node);
    }

    void Place(const std::string& model, const std::string& category, const Yaml& node) {
        constexpr std::size_t soon = 12; // what shows first is near the entrance in the file too
        bool isFirst = category != Thing || known_.size() < soon;
        if (known_.insert(model).second)
            elements_.Append(Json::Object({{"element_id", model},
                                           {"element_name", model},
                                           {"element_category", category},
                                           {"load_level", isFirst ? "1" : "2"},
                                           {"model_prefab", model}}));
        things_.Append(Json::Object({{"id", model},
                                     {"guid", Format("{0}-{1}", id_, things_.Size())},
                                     {"pos", Numbers(node["position"], "0,0,0")},
                                     {"erot", Numbers(node["angles"], "0,0,0")},
                                     {"sca", Numbers(node["scale"], "1,1,1")}}));
    }

    std::string id_;
    bool isInBundle_;
    std::set<std::string> known_;
    Json elements_ = Json::Array(), things_ = Json::Array();
};

} // namespace

static Result<Json> Make(const std::string& name, Document document) {
    auto path = Files::Below(Files::ContentFolder() + "/scenes", name + ".yaml");
    auto text = path ? Files::Read(*path) : path;
    if (!text)
        return engine::Failure(text.error());
    auto scene = Yaml::Parse(*text, name);
    if (!scene)
        return engine::Failure(scene.error());
    document.Add(*scene);
    constexpr int noon = 1;
    return document.Finish(noon);
}

Result<Json> SceneDocuments::Of(const std::string& name, const std::string& sceneId) {
    return Make(name, Document(sceneId, false));
}
Result<Json> SceneDocuments::InBundle(const std::string& name, const std::string& sceneId) {
    return Make(name, Document(sceneId, true));
}
