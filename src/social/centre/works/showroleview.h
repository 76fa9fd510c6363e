// showroleview: what the user has made and liked, and moves that their avatar can try, two in a row. The last one of each
// kind makes another.
#pragma once

#include "core/util/Latest.h"
#include "proto/records/SceneListData.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

ENUM(RoleWorks, Scenes, Shows, Clothes, Actions, Likes)

class RoleWork final : public Record {
    DESCRIBED(RoleWork)
    Text id, name, icon;
    Text file;                   // of a move
    Shared<SceneListData> scene; // none for other kinds
};

class showroleview final : public GrowingList {
    DESCRIBED(showroleview)

    void InitMenu();    // begins anew with the scenes
    void Make();        // does what the last cell offers
    void ClearAction(); // ends the move that the avatar tries

protected:
    void Created() override;
    int Count() const override;
    bool IsComplete() const override { return pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    void Begin();
    void OnChanged(const Shared<SceneListData>&);
    void OnDeleted(const Shared<SceneListData>& scene);
    void ShowWork(const Ref<Node>& cell, const Shared<RoleWork>& work);
    void PlayRoleAnimation(const std::string& file);

    Ref<Node> Tabs;
    RoleWorks curshowtype = RoleWorks::Scenes;
    ListPages<RoleWork> pages_;
    Latest move_{this}; // that the avatar tries
};
