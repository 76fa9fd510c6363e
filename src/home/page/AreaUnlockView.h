// AreaUnlockView: the panel at the side with the scenes that an area can have; AreaSceneItem is one of them.
#pragma once

#include "editor/page/SidePanel.h"
#include "proto/records/family_scene.h"

namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine

class AreaUnlockView final : public SidePanel {
    DESCRIBED(AreaUnlockView)
    using Scenes = List<Shared<Mox_SceneHome::family_scene>>;

    void OpenForm() override; // it slides in
    void HideForm() override; // and out
    void CloseForm() override;
    void RefreshList(const Scenes& scenes); // before it opens
    void ClickItem(const Shared<Mox_SceneHome::family_scene>& scene);
    void ClickHide();

private:
    Ref<engine::ListRow> OnGetScene(const Ref<engine::ListView>& list, int index);

    Scenes showdatas;
    Ref<engine::ListView> arearectmain; // from the template
};

class AreaSceneItem final : public Behaviour {
    DESCRIBED(AreaSceneItem)
    void Init(const Ref<AreaUnlockView>& panel, const Shared<Mox_SceneHome::family_scene>& scene);
    void OnSelected();

private:
    Ref<AreaUnlockView> panel_;
    Shared<Mox_SceneHome::family_scene> scene_;
    Ref<engine::Picture> Icon;
    Ref<engine::Label> Name, moneytext;
};
