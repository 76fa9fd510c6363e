// TimeLinesData: what happens in a scene, step by step, as its makers wrote it down. A line is a graph of nodes;
// each kind of node has a record of its own, which stands beside its behaviour: see NodeTypeMapper.
// Not in use yet: CreateByData.
#pragma once

#include "core/module/HDictionary.h"
#include "npc/timeline/NodeTypeMapper.h"
#include "scene/MoxSceneConfig.h"

class NodeData : public Record {
    DESCRIBED(NodeData)
    int id = 0; // within its line; 0 stands for the line's start
    NodeType type = NodeType::Trigger;
    int typeId = 0;
    Vector2 uiPos;            // for those who draw the graph
    bool isWaitInput = false; // for all the nodes before it

    // For those who write documents. A plain NodeData when the kind has no record.
    static Shared<NodeData> CreateByData(NodeType type, int typeId, int id, Vector2 uiPos,
                                         bool isWaitInput);
};

class TimeLineData final : public Record {
    DESCRIBED(TimeLineData)
    int id = 0;
    Text name; // lines are started and ended by it
    bool playOnAwake = true;
    bool plotMode = false;                    // the user looks on, and copies play the characters
    HDictionary<int, List<int>> nextNodeDict; // what follows each node, and 0
    List<Shared<NodeData>> nodes;

    static Shared<TimeLineData> Read(const Json& line); // none when it is no line
    void CreateNode(const Json& node);                  // leaves out unknown kinds
};

class TimeLinesData final : public Record {
    DESCRIBED(TimeLinesData)
    List<Shared<TimeLineData>> lines;
    List<Shared<Mox_HL::ColliderBoxData>> colliderBoxies;
    // The tid by which nodes name a thing, by its guid.
    HDictionary<std::string, std::string> idDict;

    // "" and "null" give an empty one, anything that can't be read none.
    static Shared<TimeLinesData> Read(const std::string& text);
};
