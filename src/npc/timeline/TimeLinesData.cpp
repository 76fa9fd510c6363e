/*
 * Turns the text of a scene's document into records. The text is parsed and passed through
 * WithoutGaps, the described fields are filled in, and then the lines and their nodes are read one
 * by one, since the class of a node's record depends on its type and typeId. A line or node that
 * can't be read is left out, and the others stay.
 */
#include "npc/timeline/TimeLinesData.h"

#include "net/http/WithoutGaps.h"

DESCRIBE(NodeData, Record, FIELDS(id, type, typeId, uiPos, isWaitInput))
DESCRIBE(TimeLineData, Record, FIELDS(id, name, playOnAwake, plotMode, nextNodeDict))
DESCRIBE(TimeLinesData, Record, FIELDS(colliderBoxies, idDict))

static Shared<NodeData> RecordOf(NodeType type, int typeId) {
    std::string kind = NodeTypeMapper::GetNodeClassName(type, typeId);
    // The record is found by name: a kind "X" needs a record registered as "XData".
    return kind.empty() ? Shared<NodeData>() : engine::CreateNamed<NodeData>(kind + "Data");
}

Shared<NodeData> NodeData::CreateByData(NodeType type, int typeId, int id, Vector2 uiPos,
                                        bool isWaitInput) {
    auto node = RecordOf(type, typeId);
    if (!node)
        node = Create<NodeData>();
    node->type = type;
    node->typeId = typeId;
    node->id = id;
    node->uiPos = uiPos;
    node->isWaitInput = isWaitInput;
    return node;
}

void TimeLineData::CreateNode(const Json& node) {
    if (!node["type"].IsNumber() || !node["typeId"].IsNumber())
        return Log::Warning("a node without its kind, in the line " + std::string(name));
    auto record = RecordOf(NodeType(node["type"].AsInt()), int(node["typeId"].AsInt()));
    if (record && engine::FromJson(*record, node))
        nodes.push_back(record);
}

Shared<TimeLineData> TimeLineData::Read(const Json& line) {
    auto data = engine::FromJson<TimeLineData>(line);
    if (!data)
        return {};
    for (const Json& node : line["nodes"].Items())
        data->CreateNode(node);
    return data;
}

Shared<TimeLinesData> TimeLinesData::Read(const std::string& text) {
    // Not null, so a scene without timelines still counts as having its document:
    // TimeLineManager::HasDocument tests the pointer.
    if (text.empty())
        return Create<TimeLinesData>();
    auto json = Json::Parse(text);
    if (!json || !(json->IsObject() || json->IsNull())) {
        Log::Warning("the timelines of a scene can't be read");
        return {};
    }
    // A step that fails over one would keep the user in its plot.
    const Json whole = WithoutGaps(*json);
    auto data = Create<TimeLinesData>();
    engine::FromJson(*data, whole);
    // FIELDS names neither lines nor nodes, so FromJson above doesn't fill them.
    for (const Json& line : whole["lines"].Items())
        if (auto read = TimeLineData::Read(line))
            data->lines.push_back(read);
    return data;
}
