// NodeTypeMapper: the kinds of nodes in timelines. A document names a kind by two numbers; its behaviour is the
// class that this table gives, its record that class with "Data" at the end. Both also stand in Classes.cpp.
// Not in use yet: AddKind.
#pragma once

ENUM(NodeType, Trigger, Action, Comp)

class NodeTypeMapper {
public:
    static std::string GetNodeClassName(NodeType type, int typeId); // "" for an unknown kind
    // For games with nodes of their own; into a free number.
    static void AddKind(NodeType type, int typeId, const std::string& kind);

private:
    using Kinds = std::map<std::pair<NodeType, int>, std::string>;
    static PerWorld<Kinds> added_;
};
