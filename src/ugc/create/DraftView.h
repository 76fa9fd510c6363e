// DraftView: the user's own scenes, in front of the create hub: those that only they see, and those that they have
// published. Each list is fetched once, until something changes.
#pragma once

#include "core/module/MoxForm.h"
#include "core/util/Latest.h"

class DraftMenu;
class SceneListData;
namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
class Toggle;
} // namespace engine

class UgcSceneItem final : public Behaviour {
    DESCRIBED(UgcSceneItem)

    void Show(const Shared<SceneListData>& scene);
    void OnClick();
    void ClickEditor(); // what else one can do with it

private:
    Ref<engine::Picture> mrawicon;
    Ref<engine::Label> mnum, Status;
    Shared<SceneListData> data;
};

class DraftView final : public MoxForm {
    DESCRIBED(DraftView)

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;
    void OpenMyScene(); // what is published
    bool IsAtMyScene() const { return source == Released; }

    void OnClickBack() { CloseForm(); }
    void InitDraftData();
    void OpenMenu(const Shared<SceneListData>& scene);

protected:
    void OnAwake() override;
    void Listen(bool on) override;

private:
    void OnClickType(int index);
    void OnRefreshDraftItem();
    void OnChanged(const Shared<SceneListData>& change);
    void OnDeleted(const Shared<SceneListData>& scene);
    void ShowList();
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& rows, int index);

    // From the template.
    Ref<engine::ListView> list;
    Ref<engine::Toggle> Unpublished, Published;
    Ref<Node> nothing, failed;
    Ref<DraftMenu> menu;

    enum { Drafts, Released };
    int source = Drafts;
    Map<int, List<Shared<SceneListData>>> showdatas; // by source; what has come
    Latest lists_{this};
};
