// MeshTool: which parts of which mesh are chosen in a modelling editor, and what is done to them. It shows them, lets a tap
// choose them and is what the editor's handles pull at. Each change is one step of Editor::steps.
#pragma once

#include "engine/base/Callback.h"
#include "engine/editing/HandleTarget.h"
#include "engine/modelling/EditableMesh.h"
#include "engine/modelling/Shapes.h"

namespace engine {

class Camera;

ENUM(MeshMode, Object, Vertex, Edge, Face, Custom)

class MeshTool final : public Behaviour, public HandleTarget {
    DESCRIBED(MeshTool)
    static Ref<MeshTool> Inst(); // none outside an editor

    MeshMode Mode() const { return mode_; }
    void SetMode(MeshMode mode);
    Listeners<MeshMode> modeChanged; // the one before

    Ref<EditableMesh> Whole() const { return whole_; } // the model whose parts can be chosen
    void SetWhole(const Ref<EditableMesh>& mesh);
    const MeshParts& Parts() const { return parts_; }
    void SetParts(MeshParts parts);
    Listeners<> selectionChanged;

    // A new model at the view's placement point, as one step; its maker gives it a name and a parent.
    Ref<EditableMesh> CreateShape(ShapeKind kind);

    // To the chosen parts.
    void Extrude(float distance);
    void ApplyMaterial(const Ref<Material>& material);

    // Chooses the part there, of whichever model; see SceneView::taken. False in Object mode.
    bool TapAt(Vector2 pixel);

    bool IsThere() const override;
    Vector3 Place() const override;
    Quaternion Turn() const override;
    void Begin() override;
    void Move(Vector3 way) override;
    void Rotate(Quaternion by) override;
    void Scale(Vector3 by) override;
    void End() override;

protected:
    void Created() override;
    void FirstRun() override;
    void Disabled() override { End(); }

private:
    void AddStep(const MeshParts& partsBefore,
                 const std::shared_ptr<const EditableMesh::State>& before);
    void Pull(const Matrix4& by); // in the world
    MeshParts PartAt(const Camera& camera, Vector2 pixel) const;

    MeshMode mode_ = MeshMode::Object;
    Ref<EditableMesh> whole_;
    MeshParts parts_;

    std::shared_ptr<const EditableMesh::State> pulled_; // as it was when the pull began
    Vector3 pulledPlace_;
    Quaternion pulledTurn_;
};

} // namespace engine
