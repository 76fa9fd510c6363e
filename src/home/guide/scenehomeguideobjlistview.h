// scenehomeguideobjlistview: the scenes of which one is built now, to look at one after the other; SceneHomeCombinItem is
// one of them.
#pragma once

#include "core/module/MoxForm.h"
#include "proto/records/family_scene.h"

namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine

class scenehomeguideobjlistview final : public MoxForm {
    DESCRIBED(scenehomeguideobjlistview)
    using Scenes = List<Shared<Mox_SceneHome::family_scene>>;

    void OpenForm() override;
    void HideForm() override;
    void ShowAreaObjList(const Scenes& scenes);
    void RefreshAreaObjList(); // with what the server has
    void OnClickAreaItem(int index);
    void SaveAreaCombin();
    void leftSelect();
    void rightSelect();

private:
    void Select(int index);
    void Step(int way);
    void OnSaveComplete(const bool& isSaved);
    Ref<engine::ListRow> OnGetScene(const Ref<engine::ListView>& list, int index);

    Scenes scenes_;
    int selected_ = -1;
    // From the template.
    Ref<engine::ListView> rectmain;
    Ref<Node> releasebtn; // keeps what was built
};

class SceneHomeCombinItem final : public Behaviour {
    DESCRIBED(SceneHomeCombinItem)
    void Init(const Mox_SceneHome::family_scene& scene, int index, bool isSelected);
    void OnSelected();

private:
    int index_ = 0;
    Ref<engine::Picture> Icon;
    Ref<engine::Label> Name;
    Ref<Node> maskimg, Selected;
};
