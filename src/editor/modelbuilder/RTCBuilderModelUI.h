// RTCBuilderModelUI: the bar that brings new models into the builder: shapes, ready-made things, and copies. Each is one step
// to undo, and is chosen afterwards.
#pragma once

class ModelScrollView;
class RTCModelMeshIntersect;
namespace engine {
class CanvasGroup;
class EditableMesh;
} // namespace engine

class RTCBuilderModelUI final : public Behaviour {
    DESCRIBED(RTCBuilderModelUI)

    Ref<engine::CanvasGroup> thisSelfCanvas() const { return m_canvasGroup; }
    void CreateShapeModel(int kind);                  // engine::ShapeKind
    void CreateTemplateModel(const std::string& url); // a thing, by the name of its bundle
    void CopyMode(const Ref<RTCModelMeshIntersect>& model);
    // Where new models stand. `url` is the bundle that it came from, or "".
    void ResetPosition(const Ref<Node>& model, const std::string& url);

protected:
    void Created() override;
    void FirstRun() override;
    void LateFrame() override;

private:
    void ShowOthers(); // things instead of shapes, or the reverse
    void AskForThings();
    void Join(const Ref<engine::EditableMesh>& model, const std::string& url);

    Ref<engine::CanvasGroup> m_canvasGroup;
    Ref<ModelScrollView> modelScrollView;
    Ref<Node> Shapes, Things;
    Ref<Node> Hint; // while there is nothing yet
};
