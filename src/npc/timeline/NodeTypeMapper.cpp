/*
 * Makes the class name of a node from its type and number. The number is looked up in the fixed
 * table of that type, then among the kinds from AddKind, and the type gives the ending. A number
 * that neither knows gives an empty name.
 */
#include "npc/timeline/NodeTypeMapper.h"

// By their numbers, which documents have; "" is free.
static constexpr std::string_view triggers[] = {
    "",       "Continued", "Collider", "Condition",  "Item",    "Talk",    "",
    "Random", "",          "SPK_Task", "FirstEnter", "CurTask", "ClickObj"};
// The position is the number, so a new kind goes to the end or into a free place; putting one in
// between would change what existing documents mean.
static constexpr std::string_view actions[] = {"",
                                               "Teleport",
                                               "Delay",
                                               "CameraPath",
                                               "CreateItem",
                                               "",
                                               "Talk",
                                               "PlayerAnim",
                                               "",
                                               "NpcPath",
                                               "Voice",
                                               "Effect",
                                               "NpcActive",
                                               "SPK_RandomTask",
                                               "SPK_SubmitTask",
                                               "ActiveSceneUI",
                                               "CompleteTask",
                                               "StartGuide"};

PerWorld<NodeTypeMapper::Kinds> NodeTypeMapper::added_;

static std::string_view KindIn(std::span<const std::string_view> kinds, int typeId) {
    // Negative numbers and those past the end read like a free place.
    return typeId >= 0 && typeId < int(kinds.size()) ? kinds[std::size_t(typeId)] : "";
}

// Trigger 5 gives "TalkTriggerNode" and Action 6 gives "TalkActionNode". Trigger 6 is free and
// gives "" unless a kind was added for it.
std::string NodeTypeMapper::GetNodeClassName(NodeType type, int typeId) {
    std::string kind(type == NodeType::Trigger  ? KindIn(triggers, typeId)
                     : type == NodeType::Action ? KindIn(actions, typeId)
                                                : "");
    // Added kinds count only where the table has none, so they can't replace a fixed one. Comp has
    // no table: its names come from here alone.
    if (auto added = added_->find({type, typeId}); kind.empty() && added != added_->end())
        kind = added->second;
    if (kind.empty())
        return "";
    return kind + (type == NodeType::Trigger  ? "TriggerNode"
                   : type == NodeType::Action ? "ActionNode"
                                              : "CompNode");
}

void NodeTypeMapper::AddKind(NodeType type, int typeId, const std::string& kind) {
    (*added_)[{type, typeId}] = kind;
}
