// FishingLine: the line from the tip of a rod to its float, wherever that is.
#pragma once

namespace engine {
class Polyline;
}

class FishingLine final : public Behaviour {
    DESCRIBED(FishingLine)

protected:
    void Created() override;
    void LateFrame() override;

private:
    Ref<Node> rodio, fupiao; // the tip, and the float, which leaves the rod when it is thrown
    Ref<engine::Polyline> line_;
};
