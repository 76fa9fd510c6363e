// Handles: arrows, rings or boxes at what is chosen, by which a finger moves, turns and scales it. They are as large
// wherever they stand. To lie in front of everything, they are on a layer of their own, shown by a camera that lies over
// the other one.
//
// Below its node stand `Move`, `Rotate` and `Scale`, one of which shows. Each has `X`, `Y` and `Z`, along or round these
// axes and 1 m large, and may have `All` in the middle.
#pragma once

#include "engine/base/Callback.h"
#include "engine/editing/ChosenThings.h"
#include "engine/scene/Behaviour.h"

namespace engine {

class Camera;
enum class EditTool : int;

class Handles final : public Behaviour {
    DESCRIBED(Handles)

    float size = 1;
    Ref<Camera> camera; // that sees the things

    // None: what the Editor has chosen. It lives as long as it is set.
    void SetTarget(HandleTarget* target);

    // What the finger does; SceneView calls them. Begin says whether there is a handle at the pixel.
    bool Begin(Vector2 pixel);
    void Drag(Vector2 pixel);
    void End();

    // One was let go; told with the nodes that it pulled at: none, if those were parts of a mesh.
    Listeners<const std::vector<Ref<Node>>&> positionDropped, rotationDropped, scaleDropped;

protected:
    void Created() override;
    void FirstRun() override;
    void LateFrame() override;
    void Disabled() override;

private:
    enum class Part { X, Y, Z, All };
    struct Pull {
        EditTool tool;
        Part part;
        Vector3 place, axis; // for All, that of the plane in which it moves
        Quaternion turn;
        Vector2 pixel;
        Vector3 from; // where the finger touched the handle
        bool moved = false;
    };

    HandleTarget& Target() { return target_ ? *target_ : things_; }
    EditTool Tool() const;
    Ref<Node> Shown() const; // Move, Rotate or Scale
    void Stand();            // where the target is
    static std::string_view NameOf(Part part);
    Vector3 AxisOf(Part part) const;
    bool IsUseful(Part part) const;
    std::vector<Vector3> LineOf(Part part) const; // what can be touched
    std::pair<float, Vector3> Nearest(Part part, Vector2 pixel) const;

    std::optional<Vector3> PointAt(Vector2 pixel) const; // on the line or plane of the pull
    Quaternion TurnTo(Vector2 pixel) const;
    Vector3 SizeAt(Vector2 pixel) const;

    Ref<Node> move_, rotate_, scale_;
    ChosenThings things_;
    HandleTarget* target_ = nullptr;
    std::optional<Pull> pull_;
};

} // namespace engine
