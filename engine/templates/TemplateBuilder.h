// TemplateBuilder: makes nodes from a template's file. Only for the template sources.
#pragma once

#include "engine/data/Json.h"
#include "engine/scene/Node.h"
#include "engine/templates/TemplateFile.h"
#include "engine/templates/TemplatePlace.h"

#include <map>

namespace engine {

struct Member;
class Model;
struct TemplateWord;

class TemplateBuilder {
public:
    enum class Samples { Skip, Show };
    explicit TemplateBuilder(Samples samples) : samples_(samples) {}

    // Makes what the file says of `top` and below it. `top` is switched off meanwhile.
    void Build(const TemplateFile& file, Node& top);

    std::vector<std::string> mistakes; // with file and line

private:
    // A value that is set once the whole tree stands, since it may refer to any part of it.
    struct Value {
        Ref<Node> node;
        std::vector<const Type*> classes; // the first that the node has
        std::string field;
        Json json;
        std::string place;
        std::string name; // for messages
    };

    void Apply(const Yaml& map, Node& node);
    void ApplyOne(const std::string& key, const Yaml& value, Node& node);
    void ApplyOwn(const std::string& key, const Yaml& value, Node& node);
    bool ApplyOption(const std::string& key, const Yaml& value, Node& node);
    bool ApplyNodeWord(const std::string& key, const Yaml& value, Node& node);
    void AddModel(const Model& model, Node& node);
    void ApplyWord(const TemplateWord& word, const Yaml& value, Node& node);
    void ApplyClass(const Type& type, const Yaml& value, Node& node);
    void ApplyField(const Type& type, const std::string& field, const Yaml& value, Node& node);
    void Include(const TemplateFile& file, const Yaml& kinds, Node& node);
    void ApplyKinds(const TemplateFile& file, const Yaml& value, Node& node);

    bool AddRectangles(Node& node, bool parentHasOne);
    void Place(Node& node);
    void Set(const Value& value);
    // References that are unset and have a node of their name.
    void FillByName(Behaviour& behaviour);

    bool IsHiddenSample() const { return inSample_ && samples_ == Samples::Skip; }
    void Mistake(const Yaml& at, const std::string& message) {
        mistakes.push_back(at.Place() + ": " + message);
    }

    Samples samples_;
    bool inSample_ = false;
    int depth_ = 0;     // of templates in templates
    bool ends_ = false; // it would go on without end, so nothing more is applied
    std::vector<Value> values_;
    std::vector<Ref<Behaviour>> behaviours_; // of the client, not the engine's own
    std::map<const Node*, std::vector<const TemplateFile*>> components_;
    std::map<const Node*, TemplatePlace> places_;
    std::vector<const Node*> inSpace_; // placed by `position`
};

} // namespace engine
