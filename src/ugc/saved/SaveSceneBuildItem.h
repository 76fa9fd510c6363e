// SaveSceneBuildItem: one of the user's own scenes, or another work of theirs, in a list. A button beside a scene opens
// what one can do.
#pragma once

#include "assets/download/DownType.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class SceneListData;

class SaveSceneBuildItem final : public Behaviour {
    DESCRIBED(SaveSceneBuildItem)

    void Init(const Shared<SceneListData>& scene);
    void Init(const std::string& name, const std::string& icon, DownType kind = DownType::Texture,
              const Callback<>& open = {});                         // without it a tap does nothing
    const Shared<SceneListData>& Scene() const { return basedata; } // none: another work

    void OnEnterScene();  // looks at it
    void OpenTopingPan(); // to put it to the top, or back
    void ToppingScene();
    void DeleteScene();

protected:
    void PerFrame() override; // a touch elsewhere closes the panel

private:
    Shared<SceneListData> basedata;
    Callback<> open_;
    // From the template.
    Ref<engine::Picture> mrawicon, Thing;
    Ref<engine::Label> scenesource, Pin;
    Ref<Node> mstause; // a child for each "scene_status"
    Ref<Node> pubbtn;  // opens the panel
    Ref<Node> mtopbtnpan;
};
