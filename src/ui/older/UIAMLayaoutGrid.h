// UIAMLayaoutGrid: the settings of a grid in templates of the animation maker; it lays nothing out.
#pragma once

namespace VantaClient {

class UIAMLayaoutGrid final : public Behaviour {
    DESCRIBED(UIAMLayaoutGrid)

    int line = 0, column = 0;
    float childWidth = 10, childHeight = 10;
    List<int> data = List<int>::Empty();
    List<Ref<Node>> objs = List<Ref<Node>>::Empty();
    Ref<Node> Item;
    float parWidth = 0, parHeight = 0;
};

} // namespace VantaClient
