// RTCBuilderModelInit: gives the editor its mesh tool, and tools of the builder's own with their panels. Those show in the
// mode Custom.
// Not in use yet: OpenBuilderWindow.
#pragma once

namespace engine {
class MeshTool;
enum class MeshMode : int;
} // namespace engine

class RTCBuilderModelInit final : public Behaviour {
    DESCRIBED(RTCBuilderModelInit)

    class CustomTool final : public Record { // names of templates
        DESCRIBED(CustomTool)
        Text tool, toolUI;
    };

    // A panel at the right, 0.3 of the screen wide, or none where the scene names no template for it.
    Ref<Node> OpenBuilderWindow();

protected:
    void Created() override;
    void Destroyed() override;

private:
    void ShowPanels(engine::MeshMode);

    Ref<Node> Editor, Panels;
    Text m_builderWindow;
    List<Shared<CustomTool>> m_customTools;
    Ref<engine::MeshTool> m_meshTool;
    Ref<Node> window_;
    std::vector<Ref<Node>> tools_, panels_;
};
