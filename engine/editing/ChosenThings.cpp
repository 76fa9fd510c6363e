/*
 * Moves, turns and scales the nodes chosen in the Editor. Begin notes the middle, the axes and how
 * each node stands; Move, Rotate and Scale work from those notes, and End turns the difference
 * into one undo step. Place, Turn and Begin use the Editor unchecked, so IsThere has to hold
 * before they are called.
 */
#include "engine/editing/ChosenThings.h"

#include "engine/draw/Bounds.h"
#include "engine/editing/Editor.h"

namespace engine {

bool ChosenThings::IsThere() const { return Editor::Inst() && Editor::Inst()->Active(); }

Vector3 ChosenThings::Place() const {
    auto editor = Editor::Inst();
    Box all;
    // The box stays empty in Pivot mode, or if the nodes add nothing to it, and then the active
    // node's own position counts.
    if (editor->Pivot() == PivotMode::Center)
        for (const auto& node : editor->Selected())
            all.Add(BoundsOf(*node));
    return all.IsEmpty() ? editor->Active()->Position() : all.Centre();
}

// Sizes are the thing's own, so they are always pulled along its own sides.
Quaternion ChosenThings::Turn() const {
    auto editor = Editor::Inst();
    const bool isLocal =
        editor->Turning() == PivotRotation::Local || editor->Tool() == EditTool::Scale;
    return isLocal ? editor->Active()->Rotation() : Quaternion::Identity;
}

ChosenThings::Stand ChosenThings::StandOf(const Node& node) {
    return {node.Position(), node.LocalScale(), node.Rotation()};
}

void ChosenThings::Put(const Ref<Node>& node, const Stand& stand) {
    if (!node)
        return;
    node->SetRotation(stand.rotation);
    node->SetLocalScale(stand.scale);
    node->SetPosition(stand.position);
}

void ChosenThings::Begin() {
    middle_ = Place();
    turn_ = Turn();
    pulled_ = Editor::Inst()->Selected();
    auto chosen = pulled_;
    // Moving both a parent and its child by 1 would carry the child by 2. The check runs against a
    // copy, as the list itself is being changed.
    std::erase_if(pulled_, [&](const Ref<Node>& node) { // what hangs below another goes with it
        return std::ranges::any_of(
            chosen, [&](const Ref<Node>& other) { return other != node && node->IsUnder(*other); });
    });
    before_.clear();
    for (const auto& node : pulled_)
        before_.push_back(StandOf(*node));
}

void ChosenThings::Change(const std::function<void(Stand&)>& change) {
    for (std::size_t i = 0; i < pulled_.size(); ++i) {
        // From the stand at Begin and not the present one: calls with 1 and then 3 end at 3, not
        // 4.
        Stand stand = before_[i];
        change(stand);
        Put(pulled_[i], stand);
    }
}

void ChosenThings::Move(Vector3 way) {
    Change([&](Stand& stand) { stand.position += way; });
}

void ChosenThings::Rotate(Quaternion by) {
    Change([&](Stand& stand) {
        stand.position = middle_ + by * (stand.position - middle_);
        stand.rotation = (by * stand.rotation).Normalised();
    });
}

// A single thing grows from its origin, so that what stands on the ground doesn't sink into it.
void ChosenThings::Scale(Vector3 by) {
    Change([&](Stand& stand) {
        // Offsets from the middle are scaled along the handles' axes: 2 m along X with 1.5 becomes
        // 3 m.
        if (pulled_.size() > 1)
            stand.position =
                middle_ + turn_ * (by * (turn_.Inverse() * (stand.position - middle_)));
        stand.scale = stand.scale * by;
    });
}

void ChosenThings::End() {
    std::vector<Stand> after;
    // A node that has gone counts as unchanged, which keeps both lists the same length.
    for (std::size_t i = 0; i < pulled_.size(); ++i)
        after.push_back(pulled_[i] ? StandOf(*pulled_[i]) : before_[i]);
    auto editor = Editor::Inst();
    if (after == before_ || !editor)
        return;
    // Holds its own list of nodes, because the next Begin replaces pulled_.
    auto put = [nodes = pulled_](const std::vector<Stand>& stands) {
        for (std::size_t i = 0; i < nodes.size(); ++i)
            Put(nodes[i], stands[i]);
    };
    editor->steps.Add(
        {[=, stands = before_] { put(stands); }, [=, stands = after] { put(stands); }});
}

} // namespace engine
