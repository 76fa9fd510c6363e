// BehaviourTree: what somebody does by themselves. A file of content/behaviours says it in tasks, which go by
// the names of their classes, and orders (see Orders.h):
//
//   variables: {CanMove: true}
//   tree:
//     selector:
//       - sequence:
//           - IsMoving: {CanMove: $CanMove}
//           - WalkForwardAction: {Speed: 1.2, CanMove: $CanMove, name: stroll}
//       - wait: {seconds: 2}
#pragma once

#include "engine/behaviour/Task.h"
#include "engine/files/Content.h"
#include "engine/scene/Behaviour.h"

namespace engine {

class Yaml;

// The file, for FindAsset<TreeFile>("passer-by"). Many trees may be built from one.
class TreeFile final : public Object {
    DESCRIBED(TreeFile)

    static Result<Ref<Object>> Load(const std::string& name, const ContentFile& file);
    static Result<Ref<TreeFile>> Parse(const std::string& name, std::string_view text);

private:
    friend class BehaviourTree;
    std::shared_ptr<const Yaml> yaml_;
};

class BehaviourTree final : public Behaviour {
    DESCRIBED(BehaviourTree)

    std::string name;
    Ref<TreeFile> file; // another one counts from the next start
    bool startWhenEnabled = true;
    bool restartWhenComplete = false;

    void Start(); // from the beginning, also when it runs
    void Stop();
    bool IsGoing() const { return isGoing_; }

    // Variables are there once somebody asks for them, and stay when the tree starts anew.
    template <class T>
    T Get(const std::string& variable) {
        return Find(variable)->As<T>();
    }
    template <class T>
    void Set(const std::string& variable, const T& value) {
        Find(variable)->Take(value);
    }
    using Behaviour::Get;
    Ref<Task> FindTask(std::string_view name) const; // that the file named so

private:
    void Enabled() override;
    void Disabled() override { Stop(); }
    void PerFrame() override;
    void Destroyed() override { Clear(); }
    const Shared<TreeValue>& Find(const std::string& variable);
    void Build();
    void Clear();
    Result<Ref<Task>> Make(const Yaml& from);
    Result<void> Fill(const Ref<Task>& task, const Yaml& from);
    Result<void> FillOne(const Ref<Task>& task, const std::string& field, const Yaml& value);

    Ref<TreeFile> builtFrom_;
    Ref<Task> root_;
    std::vector<Ref<Task>> tasks_;
    Map<std::string, Shared<TreeValue>> variables_;
    bool isGoing_ = false;
};

} // namespace engine
