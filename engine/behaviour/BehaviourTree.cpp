/*
 * Turns a parsed file into a tree of tasks and runs it. Start builds when there is no root or
 * another file is set; Build reads the variables, then Make and Fill call each other down the
 * file, one task for each name. PerFrame drives only the root, which as an order passes Run on to
 * its children. Each task made is also in tasks_, by which it is found and destroyed, while
 * variables_ outlives the build.
 */
#include "engine/behaviour/BehaviourTree.h"

#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/behaviour/Orders.h"
#include "engine/data/Yaml.h"

#include <algorithm>

namespace engine {

DESCRIBE(TreeFile, Object)
DESCRIBE(BehaviourTree, Behaviour, FIELDS(name, file, startWhenEnabled, restartWhenComplete))

// -- The file ----------------------------------------------------------------------------------------

Result<Ref<Object>> TreeFile::Load(const std::string& name, const ContentFile& file) {
    auto text = file.Read();
    auto tree = text ? Parse(name, *text) : Failure(text.error());
    if (!tree)
        return Failure(tree.error());
    return *tree;
}

Result<Ref<TreeFile>> TreeFile::Parse(const std::string& name, std::string_view text) {
    auto yaml = Yaml::Parse(text, name + ".yaml");
    if (!yaml)
        return Failure(yaml.error());
    if (!yaml->Has("tree"))
        return Failure(yaml->Place() + ": it has no \"tree\"");
    auto file = Create<TreeFile>();
    file->yaml_ = std::make_shared<const Yaml>(*std::move(yaml));
    return file;
}

// -- Building ----------------------------------------------------------------------------------------

static Ref<Task> MakeNamed(const std::string& name) {
    static const std::pair<std::string_view, Ref<Task> (*)()> words[] = {
        {"sequence", [] { return Ref<Task>(Create<Sequence>()); }},
        {"selector", [] { return Ref<Task>(Create<Selector>()); }},
        {"random", [] { return Ref<Task>(Create<RandomOrder>()); }},
        {"together", [] { return Ref<Task>(Create<Together>()); }},
        {"while", [] { return Ref<Task>(Create<While>()); }},
        {"not", [] { return Ref<Task>(Create<Not>()); }},
        {"wait", [] { return Ref<Task>(Create<WaitTask>()); }},
    };
    for (const auto& [word, make] : words)
        if (word == name)
            return make();
    // Any other word is taken as the name of a task class; an unknown one gives null, which Make
    // reports.
    return CreateNamed<Task>(name);
}

void BehaviourTree::Build() {
    Clear();
    builtFrom_ = file;
    if (!file)
        return;
    // Before the tasks, since tying a field to $CanMove would create that variable and the file's
    // value would then be skipped. A variable that exists keeps its value: if code set CanMove to
    // false before the first start, the file's true doesn't replace it.
    for (const Yaml::Member& variable : (*file->yaml_)["variables"].Members())
        if (!variables_.contains(variable.key))
            Find(variable.key)->Read(variable.value.AsText());
    auto root = Make((*file->yaml_)["tree"]);
    if (!root) {
        Log::Error("a behaviour tree can't be built: " + root.error());
        // Tasks made before the error are already in tasks_, so this destroys them too.
        return Clear();
    }
    root_ = *root;
    // Parents come before their children here, and FindTask already sees the whole tree.
    for (const Ref<Task>& task : tasks_)
        task->OnAwake();
}

void BehaviourTree::Clear() {
    for (const Ref<Task>& task : tasks_)
        Destroy(task);
    tasks_.clear();
    root_ = nullptr;
}

// "PetIdle", or a map of one name and what belongs to it.
Result<Ref<Task>> BehaviourTree::Make(const Yaml& from) {
    bool isMap = from.IsMap() && from.Members().size() == 1;
    if (!isMap && !from.IsText())
        return Failure(from.Place() + ": a task is a name, or a name with its fields");
    const std::string& name = isMap ? from.Members()[0].key : from.AsText();
    auto task = MakeNamed(name);
    if (!task)
        return Failure(from.Place() + ": there is no task \"" + name + "\"");
    tasks_.push_back(task);
    task->owner = Ref<Node>(&ThisNode());
    task->tree = Ref<BehaviourTree>(this);
    if (isMap)
        if (auto filled = Fill(task, from.Members()[0].value); !filled)
            return Failure(filled.error());
    return task;
}

Result<void> BehaviourTree::Fill(const Ref<Task>& task, const Yaml& from) {
    if (!task->HoldsChildren()) {
        for (const Yaml::Member& field : from.Members())
            if (auto filled = FillOne(task, field.key, field.value); !filled)
                return filled;
        return {};
    }
    // Each item goes through Make, so orders nest, and children keep the order of the file, which
    // sequence and selector rely on.
    for (const Yaml& item : from.Items()) {
        auto child = Make(item);
        if (!child)
            return Failure(child.error());
        task->AddChild(*child);
    }
    if (from.Items().empty())
        return Failure(from.Place() + ": there are no tasks in it");
    return {};
}

Result<void> BehaviourTree::FillOne(const Ref<Task>& task, const std::string& field,
                                    const Yaml& value) {
    auto [type, place] = FindField(*task, field);
    if (!type || !type->Read(place, value.ToJson()))
        return Failure(value.Place() + ": " + std::string(task->GetType().ShortName()) +
                       (type ? " can't take this as its " : " has no ") + field);
    // Reading "$CanMove" has only noted the name. Tie now swaps the field's own value for the
    // tree's, so two tasks that write $CanMove share one TreeValue.
    if (dynamic_cast<const VariableValue*>(type))
        if (AnyVariable& variable = VariableValue::In(place); !variable.Name().empty())
            variable.Tie(Find(variable.Name()));
    return {};
}

const Shared<TreeValue>& BehaviourTree::Find(const std::string& variable) {
    auto& value = variables_[variable];
    // A name met for the first time, even one the file doesn't declare, starts as 0 and an empty
    // text.
    if (!value)
        value = Create<TreeValue>();
    return value;
}

Ref<Task> BehaviourTree::FindTask(std::string_view wanted) const {
    auto found =
        std::ranges::find_if(tasks_, [&](const auto& task) { return task->name == wanted; });
    return found == tasks_.end() ? nullptr : *found;
}

// -- Running -----------------------------------------------------------------------------------------

void BehaviourTree::Enabled() {
    if (startWhenEnabled)
        Start();
}

void BehaviourTree::Start() {
    Stop();
    // With the same file the tasks are used again, so what they keep survives a restart unless
    // their OnStart resets it.
    if (!root_ || builtFrom_ != file)
        Build();
    isGoing_ = bool(root_);
}

void BehaviourTree::Stop() {
    isGoing_ = false;
    if (root_)
        root_->Stop();
}

void BehaviourTree::PerFrame() {
    // isGoing_ is read again after Run, since a task may have stopped the tree meanwhile; that
    // wins over restartWhenComplete. With a restart, the next frame's Run begins at the root's
    // OnStart.
    if (isGoing_ && root_->Run() != Task::Status::Running)
        isGoing_ = restartWhenComplete && isGoing_;
}

} // namespace engine
