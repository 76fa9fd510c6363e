// FreeParts: the parts of a room's pages over which no sign of a thing shows, though these lie in front of the pages,
// nor anything said, which lies behind them.
//
//   FreeParts::Add(panel); // for as long as it is there and seen
#pragma once

class FreeParts {
public:
    static void Add(const Ref<Node>& part);
    // Where nothing is seen: only buttons give way to it.
    static void AddEmpty(const Ref<Node>& part);
    // One that gives way to the parts by itself. What is said keeps off it, too.
    static void AddButton(const Ref<Node>& button);
    static bool Touch(const Node& sign);
    static bool TouchButton(const Node& button);
    // With the buttons, in the layer's own space.
    static std::vector<engine::Rect> In(const Node& layer);
};
