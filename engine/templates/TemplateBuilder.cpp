/*
 * Turns a template's words into nodes, behaviours and values below a given node. The first pass
 * walks the file and what it includes; it makes nodes and behaviours at once, but only collects
 * field values and places. Once the tree stands, Build gives out rectangles, sets the values in
 * the order they were collected, fills empty references by name and places the rectangles. A later
 * value thus wins over an earlier one, and a value can name a node that is written further down.
 * Mistakes are gathered, and the rest goes on.
 */
#include "engine/templates/TemplateBuilder.h"

#include "engine/base/Type.h"
#include "engine/draw/Renderer.h"
#include "engine/layout/RowLayout.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Behaviour.h"
#include "engine/templates/TemplateNames.h"
#include "engine/templates/TemplateWords.h"
#include "engine/ui/Canvas.h"

namespace engine {

void TemplateBuilder::Build(const TemplateFile& file, Node& top) {
    Include(file, Yaml(), top);
    AddRectangles(top, false);
    for (const Value& value : values_)
        Set(value);
    for (const Ref<Behaviour>& behaviour : behaviours_)
        if (behaviour)
            FillByName(*behaviour);
    Place(top);
}

// For behaviours that aren't the engine's own: a field that refers to something other than an
// asset, and that no value has filled, gets what bears its name below the node.
void TemplateBuilder::FillByName(Behaviour& behaviour) {
    behaviour.GetType().EachValue([&](const Member& member, const Type& owner) {
        const Type* target = member.value ? member.value->TargetType() : nullptr;
        if (member.kind != Member::Kind::Field || !target || IsAsset(*target))
            return;
        void* field = member.In(owner.Address(behaviour));
        if (!member.value->Get(field))
            TemplateNames(behaviour.ThisNode()).FindBelow(member.name, *member.value, field);
    });
}

// -- Words -------------------------------------------------------------------------------------------

static const Type* FindBehaviourType(std::string_view name) {
    // The name as written goes first, then the one with "engine." before it: "SoundSource" finds
    // "engine.SoundSource".
    const Type* type = Type::Find(name);
    if (!type)
        type = Type::Find("engine." + std::string(name));
    return type && type->Is(Behaviour::StaticType()) ? type : nullptr;
}

// Whether a component of the map has an option of this name.
static bool IsOption(const std::string& name, const Yaml& map) {
    return std::ranges::any_of(map.Members(), [&](const Yaml::Member& member) {
        // A component is no option of itself. One that can't be loaded counts as having no
        // options; ApplyOwn reports it later.
        if (member.key == name || !TemplateFile::IsComponent(member.key))
            return false;
        auto file = TemplateFile::LoadComponent(member.key);
        return file && (*file)->Options().Has(name);
    });
}

// Included templates come first, then the short words in the order in which they are drawn, then the
// rest as it is written.
void TemplateBuilder::Apply(const Yaml& map, Node& node) {
    if (!map.IsMap() && !map.IsNone() && !(map.IsText() && map.AsText().empty()))
        return Mistake(map, "expected words with their values, not \"" + map.AsText() + "\"");
    std::vector<std::pair<long, const Yaml::Member*>> members; // each with its order
    for (const Yaml::Member& member : map.Members()) {
        // The lowest goes first: `model` at -2, `use` and components at -1, short words by their
        // index in the table, the rest at 1000. What is included is so collected before the map's
        // own values, which win over it. A component's name that another component has as an
        // option waits until that one has been included.
        long order = 1000;
        if (const TemplateWord* word = FindTemplateWord(member.key))
            order = word - TemplateWords().data();
        else if (member.key == "model")
            order = -2;
        else if (member.key == "use" || TemplateFile::IsComponent(member.key))
            order = IsOption(member.key, map) ? 1000 : -1;
        members.emplace_back(order, &member);
    }
    std::ranges::sort(members); // of one order, as they lie in memory: as in the file
    for (const auto& [order, member] : members) {
        if (ends_)
            return;
        try {
            ApplyOne(member->key, member->value, node);
        } catch (const Error& error) {
            Mistake(member->value, error.what());
        }
    }
}

// `/Name` makes a child and `in Name` changes one that is there. Other words go to the options of
// the node's components first, so a component can take over a word such as `text` for an inner
// node.
void TemplateBuilder::ApplyOne(const std::string& key, const Yaml& value, Node& node) {
    if (key.starts_with('/')) {
        std::string name = key.substr(1);
        if (name.empty() || name.contains('/'))
            return Mistake(value, "\"" + key + "\" is no name of a node");
        if (node.Find(name))
            return Mistake(value, "there is a node \"" + name + "\" already: change it with \"in " +
                                      name + "\"");
        return Apply(value, *Create<Node>(name, &node));
    }
    if (key.starts_with("in ")) {
        Ref<Node> inner = node.Find(key.substr(3));
        if (!inner)
            return Mistake(value, "there is no node \"" + key.substr(3) + "\" here");
        return Apply(value, *inner);
    }
    if (!ApplyOption(key, value, node))
        ApplyOwn(key, value, node);
}

// What the node itself understands, whatever the options of its components are.
void TemplateBuilder::ApplyOwn(const std::string& key, const Yaml& value, Node& node) {
    // ApplyOption comes here for options that point to the node itself. Through ApplyOne, an
    // option `text` that means the node's own `text` would find itself forever.
    if (ApplyNodeWord(key, value, node))
        return;
    bool isPath = key == "use";
    if (isPath || TemplateFile::IsComponent(key)) {
        auto file = isPath ? TemplateFile::Load("templates/" + value.AsText())
                           : TemplateFile::LoadComponent(key);
        return file ? Include(**file, isPath ? Yaml() : value, node) : Mistake(value, file.error());
    }
    if (TemplatePlace::IsWord(key)) {
        if (IsHiddenSample())
            return;
        TemplateNames names(node);
        return places_[&node].Read(key, value);
    }
    if (const TemplateWord* word = FindTemplateWord(key))
        return ApplyWord(*word, value, node);
    if (const Type* type = FindBehaviourType(key))
        return ApplyClass(*type, value, node);
    // The last dot parts them, as class names may hold dots: "engine.SoundSource.volume" is the
    // field `volume` of "engine.SoundSource".
    std::size_t dot = key.rfind('.');
    if (const Type* type = dot != key.npos ? FindBehaviourType(key.substr(0, dot)) : nullptr)
        return ApplyField(*type, key.substr(dot + 1), value, node);
    Mistake(value, "\"" + key + "\" is no word, component or behaviour");
}

// True when the word is one that nodes know. A value that doesn't fit is thrown as an Error, which
// Apply turns into a mistake.
bool TemplateBuilder::ApplyNodeWord(const std::string& key, const Yaml& value, Node& node) {
    auto vector = [&] {
        Vector3 result;
        if (!ValueTypeOf<Vector3>().Read(&result, value.ToJson()))
            throw Error("expected three numbers");
        return result;
    };
    if (key == "show") {
        bool show = true;
        if (!ValueTypeOf<bool>().Read(&show, value.ToJson()))
            throw Error("expected true or false");
        if (!IsHiddenSample())
            node.SetActive(show);
    } else if (key == "tag") {
        node.SetTag(value.AsText());
    } else if (key == "layer") {
        int layer = Layers::Number(value.AsText());
        if (layer < 0)
            throw Error("there is no layer \"" + value.AsText() + "\"");
        node.SetLayer(layer);
    } else if (key == "model") {
        auto model = FindAsset<Model>(value.AsText());
        if (!model)
            throw Error(model.error());
        AddModel(**model, node);
    } else if (key == "position") {
        node.SetLocalPosition(vector());
        inSpace_.push_back(&node);
    } else if (key == "angles") {
        node.SetLocalAngles(vector());
    } else if (key == "scale") {
        node.SetLocalScale(vector());
    } else if (key == "sample") {
        inSample_ = true;
        // `sample: Hello` is short for a map with `text: Hello`.
        if (value.IsText())
            ApplyOne("text", value, node);
        else
            Apply(value, node);
        inSample_ = false;
    } else {
        return key == "kinds" || key == "options"; // of a component; see Include
    }
    return true;
}

// Its parts stand right below the node, so that `in Head` and references find them.
void TemplateBuilder::AddModel(const Model& model, Node& node) {
    // A top with a Renderer stays as a child. Another one goes, after its parts have moved up;
    // they are walked in a copy, as moving changes the list.
    Ref<Node> top = model.Build(&node);
    if (top->Get<Renderer>())
        return;
    for (Node* part : std::vector(top->Children()))
        part->SetParent(&node, Keep::LocalPlace);
    DestroyNow(top);
    inSpace_.push_back(&node);
}

void TemplateBuilder::ApplyWord(const TemplateWord& word, const Yaml& value, Node& node) {
    // A word can serve several classes: one of them on the node is enough, otherwise a word that
    // adds makes the first.
    auto has = [&](const Type* type) { return bool(node.GetBehaviour(*type)); };
    if (word.adds && std::ranges::none_of(word.classes, has)) {
        // The node may have another layout from a component, whose column becomes a row here: that one's gap goes, too.
        if (auto before = node.Get<LayoutGroup>();
            before && word.classes[0]->Is(LayoutGroup::StaticType())) {
            // A value for the removed class alone would find no taker in Set and become a mistake.
            // One that names several classes may suit the new layout and stays.
            std::erase_if(values_, [&](const Value& value) {
                return value.node == &node && value.classes.size() == 1 &&
                       value.classes[0] == &before->GetType();
            });
            DestroyNow(before);
        }
        node.AddBehaviour(*word.classes[0]);
        // Takes effect at once, so an alignment among the collected values still wins.
        if (auto row = node.Get<RowLayout>(); row && word.word == "row")
            row->SetAlign(Align::Left);
    }
    // An empty value keeps the default, except for `text`, where empty is a value of its own.
    bool keepsDefault = value.IsNone() || (value.IsText() && value.AsText().empty());
    if (IsHiddenSample() || (keepsDefault && word.field != "text"))
        return; // `row:` only adds the behaviour
    TemplateNames names(node);
    values_.push_back({Ref<Node>(&node), word.classes, std::string(word.field),
                       word.convert ? word.convert(value) : value.ToJson(), value.Place(),
                       std::string(word.word)});
}

void TemplateBuilder::ApplyClass(const Type& type, const Yaml& value, Node& node) {
    if (!value.IsMap() && !(value.IsNone() || value.AsText().empty()))
        return Mistake(value, "expected fields of " + std::string(type.Name()));
    if (!node.GetBehaviour(type)) {
        if (!type.CanMake())
            return Mistake(value, std::string(type.Name()) + " can't be made by itself");
        Ref<Behaviour> added = node.AddBehaviour(type);
        if (!type.Name().starts_with("engine."))
            behaviours_.push_back(added);
    }
    for (const auto& [field, fieldValue] : value.Members())
        ApplyField(type, field, fieldValue, node);
}

void TemplateBuilder::ApplyField(const Type& type, const std::string& field, const Yaml& value,
                                 Node& node) {
    if (!node.GetBehaviour(type))
        ApplyClass(type, Yaml(), node);
    if (IsHiddenSample())
        return;
    values_.push_back({Ref<Node>(&node),
                       {&type},
                       field,
                       value.ToJson(),
                       value.Place(),
                       std::string(type.ShortName()) + "." + field});
}

// -- Components --------------------------------------------------------------------------------------

void TemplateBuilder::Include(const TemplateFile& file, const Yaml& kinds, Node& node) {
    // Twenty includes may lie in each other; the next is taken for a circle. Merely returning
    // wouldn't do: a template that uses itself twice would still come to about a million includes
    // (2 to the 20th), so `ends_` stops everything.
    constexpr int Deepest = 20;
    if (depth_ >= Deepest) {
        ends_ = true;
        return Mistake(file.Top(), "\"" + file.Name() + "\" includes itself");
    }
    struct Inside {
        int& depth;
        ~Inside() { --depth; }
    } inside{++depth_};
    // The file's own words run before it joins `components_`, so they can't be taken for its own
    // options. Its kinds come after and can use these options.
    Apply(file.Top(), node);
    components_[&node].push_back(&file);
    ApplyKinds(file, kinds, node);
}

// "button: second small" takes two kinds. Without kinds, the value is for the first option.
void TemplateBuilder::ApplyKinds(const TemplateFile& file, const Yaml& value, Node& node) {
    const auto& kinds = file.Kinds();
    // Without a value the first kind is the default. A named kind replaces it: "button: small"
    // applies `small` alone.
    if (value.IsNone() || value.AsText().empty()) {
        if (!kinds.Members().empty())
            Apply(kinds.Members()[0].value, node);
        return;
    }
    if (kinds.Members().empty()) {
        const auto& options = file.Options().Members();
        if (options.empty() || !ApplyOption(options[0].key, value, node))
            Mistake(value, "\"" + file.Name() + "\" takes no value");
        return;
    }
    // In the order given, so of "second small" the latter wins where both set the same field.
    for (const std::string& kind : Split(value.AsText(), " "))
        if (kinds.Has(kind))
            Apply(kinds[kind], node);
        else
            Mistake(value, "there is no " + file.Name() + " of the kind \"" + kind + "\"");
}

// An option is handed on to a word of an inner node: "Label/text", or several of them. A part that
// is switched off shows once it is given something.
bool TemplateBuilder::ApplyOption(const std::string& key, const Yaml& value, Node& node) {
    auto components = components_.find(&node);
    if (components == components_.end())
        return false;
    // The first component with the option takes it, even when the node it points to is missing;
    // later ones aren't asked.
    for (const TemplateFile* file : components->second) {
        const Yaml& target = file->Options()[key];
        if (target.IsNone())
            continue;
        for (const Yaml& one : target.IsList() ? target.Items() : std::vector{target}) {
            // "Body/Label/text" parts into the path "Body/Label" and the word `text`. Without a
            // slash the path is empty and means the node itself, and `npos` + 1 wraps to 0, so the
            // whole text is the word.
            std::size_t slash = one.AsText().rfind('/');
            std::string path = slash == std::string::npos ? "" : one.AsText().substr(0, slash);
            Ref<Node> inner = node.Find(path);
            if (!inner) {
                Mistake(one, "there is no node \"" + path + "\" here");
                continue;
            }
            std::string word = one.AsText().substr(slash + 1);
            if (inner == &node) {
                ApplyOwn(word, value, node);
                continue;
            }
            // Also for a sample: in the real client, code fills the part.
            for (Node* up = inner.Get(); up != &node && word != "show"; up = up->Parent().Get())
                up->SetActive(true);
            // Through ApplyOne, so that components on the inner node can hand the value on again.
            ApplyOne(word, value, *inner);
        }
        return true;
    }
    return false;
}

// -- Once the tree stands ----------------------------------------------------------------------------

// Everything in a piece of UI has a rectangle, also the nodes that only hold others together.
bool TemplateBuilder::AddRectangles(Node& node, bool parentHasOne) {
    // A rectangle spreads down from a parent and up from a child. It doesn't go up out of a
    // Canvas, nor into or through a node that stands in space.
    bool isInSpace = std::ranges::find(inSpace_, &node) != inSpace_.end();
    bool has = !isInSpace && (parentHasOne || node.HasRectangle() || places_.contains(&node));
    for (Node* child : node.Children())
        has |= AddRectangles(*child, has) && !isInSpace && !child->Get<Canvas>();
    if (!has || node.HasRectangle())
        return has;
    node.AddRectangle();
    // Once more, since children visited before a sibling brought the rectangle were told that
    // their parent had none.
    for (Node* child : node.Children())
        AddRectangles(*child, true);
    return true;
}

void TemplateBuilder::Place(Node& node) {
    if (node.HasRectangle())
        places_[&node].Apply(node);
    for (std::size_t i = 0; i < node.Children().size(); ++i)
        Place(*node.Children()[i]);
}

// With the class that declares it, from which its place counts.
static const Member* FindField(const Type& type, std::string_view name, const Type*& owner) {
    // Goes from the class up through its bases, so the nearest declaration wins. `owner` ends as
    // the class that has the field, or null when none does.
    for (owner = &type; owner; owner = owner->Base())
        for (const Member& member : owner->OwnMembers())
            if (member.name == name && member.kind == Member::Kind::Field)
                return &member;
    return nullptr;
}

void TemplateBuilder::Set(const Value& value) {
    Ref<Behaviour> behaviour;
    for (const Type* type : value.classes)
        if (!behaviour)
            behaviour = value.node->GetBehaviour(*type);
    auto mistake = [&](const std::string& message) {
        mistakes.push_back(value.place + ": " + message);
    };
    if (!behaviour)
        return mistake("nothing on this node takes \"" + value.name + "\"");

    const Type* owner = nullptr;
    // Looks in the behaviour's real type, since the class in the list may be just a base of it.
    const Member* member = FindField(behaviour->GetType(), value.field, owner);
    if (!member)
        return mistake(std::string(behaviour->GetType().Name()) + " has no field \"" + value.field +
                       "\"");

    // Must stand before the reading: Read isn't given it, yet what goes wrong with names is found
    // in `complaint` afterwards.
    TemplateNames names(*value.node, behaviour.Get());
    void* place = member->In(owner->Address(*behaviour));
    bool read = false;
    try {
        // First as written, then, for a text, as the name of an enum value. A complaint about a
        // name skips the second try and is reported instead of "doesn't take".
        read = member->value->Read(place, value.json) ||
               (value.json.IsText() && names.complaint.empty() &&
                member->value->Read(place, TemplateEnumName(value.json.AsText())));
    } catch (const Error& error) {
        names.complaint = error.what();
    }
    if (!names.complaint.empty())
        mistake(names.complaint);
    else if (!read)
        mistake(value.name + " doesn't take \"" + value.json.AsText() + "\"");
}

} // namespace engine
