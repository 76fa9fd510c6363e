// WorldPage: people and a camera for the tour's pictures of the world. They stand in the templates
// test/world-*; see TourWorld.cpp.
#pragma once

namespace engine {
class CharacterController;
class Model;
class Texture;
} // namespace engine

// Somebody who is dressed, makes a face and does one thing, or walks round and round.
class WorldPagePerson final : public Behaviour {
    DESCRIBED(WorldPagePerson)

    void Created() override;
    void PerFrame() override;
    void Destroyed() override;

private:
    void Wear(const engine::Model& clothes, Node& body);

    Ref<engine::Model> mBody;
    List<Ref<engine::Model>> mClothes;
    Map<std::string, Colour> mColours; // of materials
    Map<std::string, float> mFace;     // weights of blend shapes
    std::string mDoes = "idle";
    float mFrom = 0;    // how much of that is over at the start
    List<Vector3> mWay; // from here, and back to its first point from the last one

    std::vector<Ref<engine::Texture>> mMasks;
    Ref<engine::CharacterController> mMover;
    int mNext = 0;
};

// A camera that keeps its place beside somebody.
class WorldPageCamera final : public Behaviour {
    DESCRIBED(WorldPageCamera)

    void LateFrame() override;

private:
    Ref<Node> mWhom;
    Vector3 mBeside;
};
