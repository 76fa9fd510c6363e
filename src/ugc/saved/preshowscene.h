// preshowscene: the page of one of the user's own scenes: what people say about it, how it does in a contest, and the way
// into it.
#pragma once

#include "proto/records/SceneListData.h"
#include "ui/stack/HiddenPages.h"

namespace engine {
class Label;
class Picture;
class Toggle;
} // namespace engine
class DetailPinLunPlane;
class preshowrelease;

// Somebody's scene in a contest, and with it those before it.
class rank_list_data : public Record {
    DESCRIBED(rank_list_data)
    Text room_id, scene_id, scene_icon;
    int scene_rank = 0, scene_renci = 0, scene_score_show = 0;
    double scene_score = 0;
    int create_time = 0;
    Shared<class MasterData> master;
};

class preshowscene final : public Behaviour {
    DESCRIBED(preshowscene)
    using Scene = Shared<SceneListData>;

    static Ref<preshowscene> viewstance() { return *instance; }

    void Open(const Scene& scene);
    void Close();
    void OpenPublic();
    void CancelPublic();
    void EnterScene();
    void OnInitChat(bool on);
    void OnInitRank(bool on);

protected:
    void Created() override;
    void Enabled() override { tabs_.HideTabs(); } // they would lie over its buttons
    void Disabled() override { tabs_.Show(); }

private:
    void ShowState();
    void EnterRoom();
    void OnChanged(const Scene& change); // the server has agreed
    void RefreshRankLit(const List<Shared<rank_list_data>>& rank);

    static inline PerWorld<Ref<preshowscene>> instance;
    Scene mbuildata;
    std::vector<Ref<Node>> ranklistitems;
    HiddenPages tabs_;
    // From the template.
    Ref<engine::Picture> mimg;
    Ref<engine::Label> Name;
    Ref<Node> states, releasebtn, publicbtn; // the first has a child for each "scene_status"
    Ref<Node> ranklistitem, rankrect;
    Ref<engine::Toggle> rankbtn, chatbtn;
    Ref<DetailPinLunPlane> chatrect;
    Ref<preshowrelease> releaseview;
};

class PreShowSceneRankItem final : public Behaviour {
    DESCRIBED(PreShowSceneRankItem)
    void InitData(const rank_list_data& entry);

private:
    Ref<engine::Picture> mrawicon;
    Ref<engine::Label> mnum, Place;
};
