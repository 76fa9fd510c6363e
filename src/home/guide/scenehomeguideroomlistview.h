// scenehomeguideroomlistview: the guide's list of the scenes that areas can have; GuideAreaListItem is one of them.
#pragma once

#include "core/module/MoxForm.h"
#include "proto/records/family_scene.h"

namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine

class scenehomeguideroomlistview final : public MoxForm {
    DESCRIBED(scenehomeguideroomlistview)
    using Scene = Shared<Mox_SceneHome::family_scene>;

    void OpenForm() override;
    void HideForm() override;
    void SetCloseBack(const Callback<>& closed) { closeback = closed; }
    void OnClickItem(const Scene& scene);
    void Build(); // from above, with scenehomeguideobjlistview, which stands beside it

    // Asks for all of it, and gives it to the page of the home, which puts it into an area. `failed` when it can't be had.
    static void OnSelctAreaScene(const Scene& scene, const Callback<>& failed = {});
    // Of those that can't be chosen, why.
    static const char* Refusal(const Scene& scene);

private:
    void OnGetAreaListData(const List<Scene>& scenes);
    Ref<engine::ListRow> OnGetScene(const Ref<engine::ListView>& list, int index);

    List<Scene> scenes_;
    Callback<> closeback;
    // From the template.
    Ref<engine::ListView> rectmain;
    Ref<Node> buildbtn; // when there is something to build
};

class GuideAreaListItem final : public Behaviour {
    DESCRIBED(GuideAreaListItem)
    void Init(const Shared<Mox_SceneHome::family_scene>& scene);
    void OnSelected();

private:
    Shared<Mox_SceneHome::family_scene> scene_;
    Ref<engine::Picture> Icon;
    Ref<engine::Label> Name;
    Ref<Node> maskimg; // it is locked
};
