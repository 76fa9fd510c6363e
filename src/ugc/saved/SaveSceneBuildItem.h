// SaveSceneBuildItem: one of the user's own scenes, or clothes, in a list. A button beside it opens what one can do.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
class SceneListData;

class SaveSceneBuildItem final : public Behaviour {
    DESCRIBED(SaveSceneBuildItem)

    void Init(const Shared<SceneListData>& scene);
    void Init(const std::string& clothName, const std::string& clothIcon);
    const Shared<SceneListData>& Scene() const { return basedata; } // none: clothes

    void OnEnterScene();  // looks at it
    void OpenTopingPan(); // to put it to the top, or back
    void ToppingScene();
    void DeleteScene();

protected:
    void PerFrame() override; // a touch elsewhere closes the panel

private:
    Shared<SceneListData> basedata;
    // From the template.
    Ref<engine::Picture> mrawicon;
    Ref<engine::Label> scenesource, Pin;
    Ref<Node> mstause; // a child for each "scene_status"
    Ref<Node> pubbtn;  // opens the panel
    Ref<Node> mtopbtnpan;
};
