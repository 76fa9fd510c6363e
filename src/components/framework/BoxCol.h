// BoxCol: tells whether something stands in a box, such as the place where a vehicle is to go.
#pragma once

#include "engine/physics/ContactHandler.h"

namespace engine {
class BoxCollider;
}

namespace UtilExtraByCustom {

class BoxCol final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(BoxCol)

    void SetInit(const Callback<>& enter, const Callback<>& exit);

    bool hasNoCol = false; // not told of the next one that comes
    int colNum = 0;        // colliders inside
    Callback<> enterAct, exitAct;

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;
};

class BoxBoardCreate {
public:
    // A grid as large as the box seen from above; the caller gives it a parent.
    static Ref<Node> CreateBoxBoard(const Ref<engine::BoxCollider>& boxCollider);
    // Puts a trigger that is a little higher in the box's place.
    static Ref<BoxCol> CreateBoxCol(const Ref<engine::BoxCollider>& boxCollider);
};

} // namespace UtilExtraByCustom
