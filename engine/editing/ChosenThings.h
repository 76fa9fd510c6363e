// ChosenThings: what the editor has chosen, to pull at. Part of Handles.
#pragma once

#include "engine/editing/HandleTarget.h"
#include "engine/scene/Node.h"

namespace engine {

class ChosenThings final : public HandleTarget {
public:
    const std::vector<Ref<Node>>& Pulled() const { return pulled_; } // since the last Begin

    bool IsThere() const override;
    Vector3 Place() const override;
    Quaternion Turn() const override;
    void Begin() override;
    void Move(Vector3 way) override;
    void Rotate(Quaternion by) override;
    void Scale(Vector3 by) override;
    void End() override;

private:
    struct Stand {
        Vector3 position, scale;
        Quaternion rotation;
        bool operator==(const Stand&) const = default;
    };
    static Stand StandOf(const Node& node);
    static void Put(const Ref<Node>& node, const Stand& stand);
    void Change(const std::function<void(Stand&)>& change);

    std::vector<Ref<Node>> pulled_;
    std::vector<Stand> before_; // one for each
    Vector3 middle_;
    Quaternion turn_;
};

} // namespace engine
