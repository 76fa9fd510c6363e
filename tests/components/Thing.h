// PlaceThing: makes a node a thing of the room, as its document would: with a box to enter, an icon and one component more.
//
//   auto node = Create<Node>("board");
//   PlaceThing(node, "a", R"({"componentkey": "WriteCharSave"})");
//   auto board = node->Get<WriteCharComponent>();
#pragma once

#include "components/framework/SceneElement.h"
#include "scene/document/BuildsData.h"

inline void PlaceThing(const Ref<Node>& node, const std::string& guid, const std::string& component,
                       const std::string& box = R"({"componentkey": "BoxExtendSave"})") {
    auto record = Create<BuildsData>();
    record->guid = guid;
    record->objcomponents = {box, R"({"componentkey": "IconPositonSave"})", component};
    node->Add<SceneElement>()->SetInfo(record, nullptr, false, false);
}
