/*
 * Builds each template once, as an original on a hidden shelf, and answers later requests with
 * copies of it. Find is the way in for templates: it loads the file, looks for its original and
 * builds one when there is none. Mistakes stay with the original, so a later LoadTemplate can
 * return them again. Scenes aren't kept; BuildScene builds them anew each time.
 */
#include "engine/templates/Template.h"

#include "engine/Classes.h"
#include "engine/base/Log.h"
#include "engine/base/PerWorld.h"
#include "engine/base/Text.h"
#include "engine/controls/ListView.h"
#include "engine/scene/SceneTree.h"
#include "engine/templates/TemplateBuilder.h"

#include <map>

namespace engine {

static TemplateBuilder::Samples samples = TemplateBuilder::Samples::Skip;

// Acts only on what is built from now on; originals on the shelf stay as they are.
void ShowSamples(bool show) {
    samples = show ? TemplateBuilder::Samples::Show : TemplateBuilder::Samples::Skip;
    ListView::ShowTemplates(show);
}

namespace {

struct Built {
    Ref<Node> original; // instances are its copies
    std::vector<std::string> mistakes;
    bool logged = false;
};

// The originals stand below a node that is switched off and in no scene, where nobody finds them.
struct Shelf {
    Shelf() {
        node->SetActive(false);
        node->Persist();
        std::erase(SceneTree::Tops(), node.Get());
    }
    Ref<Node> node = Create<Node>("Templates");
    // By the file object, not its path: where Load hands out another object, the template is built
    // anew.
    std::map<const TemplateFile*, Built> built;
};
PerWorld<Shelf> shelf;

// The pointer stays good until ForgetTemplates, since a map doesn't move its entries.
Result<Built*> Find(std::string_view path) {
    auto file = TemplateFile::Load(path);
    if (!file)
        return Failure(file.error());
    if (auto known = shelf->built.find(*file); known != shelf->built.end())
        return &known->second;
    RegisterClasses();
    Built built;
    built.original = Create<Node>((*file)->Name(), shelf->node);
    TemplateBuilder builder(samples);
    builder.Build(**file, *built.original);
    built.mistakes = std::move(builder.mistakes);
    return &(shelf->built[*file] = std::move(built));
}

} // namespace

bool TemplateExists(std::string_view path) {
    return TemplateFile::Exists("templates/" + std::string(path));
}

Ref<Node> BuildTemplate(std::string_view path, const Ref<Node>& parent) {
    return BuildTemplateFile("templates/" + std::string(path), parent);
}

Ref<Node> BuildTemplateFile(std::string_view path, const Ref<Node>& parent) {
    auto built = Find(path);
    if (!built) {
        Log::Error("the template " + std::string(path) + " can't be built: " + built.error());
        return {};
    }
    // LoadTemplate sets `logged` as well, since its caller gets the mistakes as an error.
    if (!std::exchange((*built)->logged, true))
        for (const std::string& mistake : (*built)->mistakes)
            Log::Error(mistake);
    const Node& original = *(*built)->original;
    return original.CopyAs(original.Name(), parent);
}

void ForgetTemplates() {
    // The map is emptied first, so it never points to a node that is gone.
    for (const auto& [file, built] : std::exchange(shelf->built, {}))
        DestroyNow(built.original);
}

Result<void> LoadTemplate(std::string_view path) {
    auto built = Find("templates/" + std::string(path));
    if (!built)
        return Failure(built.error());
    (*built)->logged = true;
    if (!(*built)->mistakes.empty())
        return Failure(Join((*built)->mistakes, "\n"));
    return {};
}

bool SceneFileExists(std::string_view name) {
    return TemplateFile::Exists("scenes/" + std::string(name));
}

Result<void> BuildScene(std::string_view name) {
    RegisterClasses();
    auto file = TemplateFile::Load("scenes/" + std::string(name));
    if (!file)
        return Failure(file.error());
    // Everything is built before the first behaviour runs.
    auto holder = Create<Node>((*file)->Name());
    holder->SetActive(false);
    TemplateBuilder builder(samples);
    builder.Build(**file, *holder);
    // A copy of the list, which shrinks as each node leaves. Leaving also takes the nodes out from
    // under the switched-off holder, and only then can their behaviours run.
    auto tops = holder->Children();
    for (Node* top : tops)
        top->SetParent({}, Keep::LocalPlace);
    DestroyNow(holder);
    if (!builder.mistakes.empty())
        return Failure(Join(builder.mistakes, "\n"));
    return {};
}

} // namespace engine
