/*
 * Keeps what is chosen, the outlines round it and the settings of the handles, and tells listeners
 * when the choice or a setting changes. selected_ may for a while hold nodes that have gone or are
 * switched off; Selected and Active pass over them, and LateFrame drops them for good, so a
 * dropped node that is switched on again doesn't come back into the choice.
 */
#include "engine/editing/Editor.h"

#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/draw/ModelOutline.h"

#include <algorithm>

namespace engine {

DESCRIBE(Editor, Behaviour, FIELDS(outline))

static PerWorld<Ref<Editor>> editor;

Ref<Editor> Editor::Inst() { return *editor; }
void Editor::Created() { *editor = this; }
void Editor::Destroyed() {
    // Another editor may have taken the place since, and must keep it.
    if (*editor == this)
        *editor = nullptr;
}

static bool IsThere(const Ref<Node>& node) { return node && node->IsActive(); }

std::vector<Ref<Node>> Editor::Selected() const {
    auto there = selected_;
    std::erase_if(there, [](const Ref<Node>& node) { return !IsThere(node); });
    return there;
}

Ref<Node> Editor::Active() const {
    auto last = std::ranges::find_if(selected_.rbegin(), selected_.rend(), &IsThere);
    return last == selected_.rend() ? Ref<Node>() : *last;
}

void Editor::Select(const Ref<Node>& node) {
    Select(node ? std::vector{node} : std::vector<Ref<Node>>());
}

void Editor::Select(std::vector<Ref<Node>> nodes) {
    std::erase_if(nodes, [](const Ref<Node>& node) { return !node; });
    // Compared before the move empties `nodes`. Order counts, as the last node is the active one.
    const bool isNew = nodes != selected_;
    selected_ = std::move(nodes);
    ShowOutlines();
    if (isNew)
        selectionChanged();
}

void Editor::LateFrame() {
    // Selected only leaves nodes out, so equal sizes mean equal lists.
    if (auto there = Selected(); there.size() != selected_.size())
        Select(std::move(there));
}

// Copies of what was chosen bring an outline along.
void Editor::ShowOutlines() const {
    for (const auto& line : Node::FindBehaviours<ModelOutline>(Inactive::Include))
        if (!isOutlined_ ||
            std::ranges::find(selected_, Ref<Node>(&line->ThisNode())) == selected_.end())
            DestroyNow(line);
    if (isOutlined_)
        for (const auto& node : selected_)
            node->GetOrAdd<ModelOutline>()->colour = outline;
}

void Editor::SetOutlined(bool isShown) {
    isOutlined_ = isShown;
    ShowOutlines();
}

void Editor::SetTool(EditTool tool) {
    // The new tool is in place before listeners hear of it, and setting the same one again tells
    // nobody.
    if (std::exchange(tool_, tool) != tool)
        toolChanged();
}

void Editor::SetPivot(PivotMode pivot) {
    if (std::exchange(pivot_, pivot) != pivot)
        pivotChanged();
}

void Editor::SetTurning(PivotRotation turning) {
    if (std::exchange(turning_, turning) != turning)
        turningChanged();
}

} // namespace engine
