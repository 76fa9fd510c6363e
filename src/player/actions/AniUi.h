// AniUi: the panel of what avatars can do: a tab for each kind, and below them its actions. It opens where
// it was left.
#pragma once

#include "engine/controls/ListView.h"
#include "player/actions/AniController.h"

class AniItemContent;
class AniItemTop;
struct CFG_Vantor_Action_Type;

class AniUi final : public Behaviour {
    DESCRIBED(AniUi)

    void ChangeTable(AniType type);
    void PointerClickDown(); // closes it

protected:
    void Created() override;
    void Destroyed() override;

private:
    void CreateList1();
    void CreateList2(AniType type);
    void GetList2DataCom();
    void OnRefused(const AniType& type);
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    Ref<engine::ScrollView> list1;
    Ref<Node> grid1, anitopItem, waiting, failed;
    Ref<engine::ListView> mLoopListView;
    int mItemCountPerRow = 3;

    std::vector<Ref<AniItemTop>> aniItemTops;
    AniType curAniType = AniType::daily;
    AniController::Actions listdata;
};
