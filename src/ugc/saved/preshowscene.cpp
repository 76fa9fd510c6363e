/*
 * Shows the page of one scene, kept in mbuildata, which Open sets and the other methods read.
 * Replies about the ranking, the publishing lists and the room search arrive later, so each
 * compares the scene it was asked for with mbuildata and is dropped if the page has moved on.
 * Changes made elsewhere come in through OwnScenes::changed and redraw the status. Publishing is
 * left to releaseview, and entering leads to the scene's room or, if it has none, to editing.
 */
#include "ugc/saved/preshowscene.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "net/http/SharedCall.h"
#include "proto/records/MasterData.h"
#include "room/RoomDoors.h"
#include "scene/RoomSceneController.h"
#include "social/centre/sections/OwnScenes.h"
#include "ugc/details/DetailPinLunPlane.h"
#include "ugc/saved/preshowrelease.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(rank_list_data, Record,
         FIELDS(room_id, scene_id, scene_icon, scene_rank, scene_renci, scene_score_show,
                scene_score, create_time, master))
DESCRIBE(preshowscene, Behaviour,
         FIELDS(mimg, Name, states, releasebtn, publicbtn, ranklistitem, rankrect, rankbtn, chatbtn,
                chatrect, releaseview),
         METHODS(Close, OpenPublic, CancelPublic, EnterScene, OnInitChat, OnInitRank))
DESCRIBE(PreShowSceneRankItem, Behaviour, FIELDS(mrawicon, mnum, Place))

void preshowscene::Created() {
    *instance = this;
    Watcher::On(OwnScenes::changed, {this, &preshowscene::OnChanged});
}

void preshowscene::Open(const Scene& scene) {
    ThisNode().SetActive(true);
    mbuildata = scene;
    ShowTranslated(Name, scene->scene_name);
    mimg->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(scene->scene_id)));
    PictureLoader::Show(mimg, scene->scene_icon, DownType::Texture);
    ShowState();
    // Clears the ranking of the scene before, which would otherwise stand there until the new
    // reply, or for good if none comes.
    RefreshRankLit({});
    // A scene_source of "2" opens on the ranking with both tabs to choose from; with another value
    // the ranking's tab is hidden and the comments open.
    bool isInContest = scene->scene_source == "2";
    rankbtn->ThisNode().Parent()->SetActive(isInContest); // else there is only what people say
    (isInContest ? rankbtn : chatbtn)->SetOnSilently(true);
    OnInitRank(isInContest);
    OnInitChat(!isInContest);
}

void preshowscene::Close() { ThisNode().SetActive(false); }

void preshowscene::ShowState() {
    auto status = OwnScenes::StatusOf(*mbuildata);
    // Children are matched to status numbers by position. A public scene lights none of them and
    // has publicbtn instead; a status that is neither private nor public has its child and no
    // button.
    for (int i = 0; i < states->ChildCount(); ++i)
        states->Child(i)->SetActive(i == status && status != OwnScenes::Public);
    releasebtn->SetActive(status == OwnScenes::Private);
    publicbtn->SetActive(status == OwnScenes::Public);
}

// -- What people say, and the contest ----------------------------------------------------------------------------------

void preshowscene::OnInitChat(bool on) {
    chatrect->ThisNode().SetActive(on);
    if (on)
        chatrect->Show(mbuildata->scene_id);
}

// Turning it off only hides the panel, and each turning on asks for the ranking again. A failed
// request is ignored, so the list stays as it was.
void preshowscene::OnInitRank(bool on) {
    rankrect->SetActive(on);
    if (!on)
        return;
    Callback<List<Shared<rank_list_data>>> show(this, [this, scene = mbuildata](const auto& rank) {
        if (scene == mbuildata)
            RefreshRankLit(rank);
    });
    SharedCall::Ask(PROTOCOLS::scenePkRank, {{"scene_id", mbuildata->scene_id}},
                    SharedCall::Read("rank.rank_list", show), &SharedCall::Ignore);
}

void preshowscene::RefreshRankLit(const List<Shared<rank_list_data>>& rank) {
    // Only the copies are destroyed. The template ranklistitem is not among them and has to
    // survive for the next list.
    for (const auto& item : std::exchange(ranklistitems, {}))
        Destroy(item);
    for (const auto& entry : rank) {
        auto item = ranklistitem->Copy(ranklistitem->Parent());
        item->SetActive(true);
        item->Get<PreShowSceneRankItem>()->InitData(*entry);
        ranklistitems.push_back(item);
    }
}

void PreShowSceneRankItem::InitData(const rank_list_data& entry) {
    // The place is set before the test, so an entry without a master still shows its rank.
    Place->SetText(ToText(entry.scene_rank));
    if (!entry.master)
        return;
    mnum->SetText(engine::PeersText(entry.master->nickname));
    PictureLoader::ShowHead(mrawicon, entry.master->avatar, entry.master->user_id);
}

// -- Public or private -------------------------------------------------------------------------------------------------

void preshowscene::OpenPublic() {
    auto open = [this, scene = mbuildata](const Json& reply) {
        if (scene != mbuildata)
            return;
        // The form opens only when the lists have come, and ShowForm goes first because
        // SetTypeStyle looks up the kind of the scene it stores.
        releaseview->ShowForm(scene);
        releaseview->SetTypeStyle(SharedCall::Rows<SceneTypesData>(reply["types"]),
                                  SharedCall::Rows<SceneStypleIDData>(reply["style"]));
        releaseview->SetPub(true);
    };
    SharedCall::Ask(PROTOCOLS::sceneTypesAndStyles, {}, Callback<Json>(this, open),
                    &SharedCall::Ignore);
}

// Making a scene private needs no kinds or styles, so the form opens at once without a request.
void preshowscene::CancelPublic() {
    releaseview->ShowForm(mbuildata);
    releaseview->SetPub(false);
}

void preshowscene::OnChanged(const Scene& change) {
    // The watcher is there from Created on, so a change can come before the first Open, while
    // mbuildata is still null.
    if (mbuildata && OwnScenes::Take(*mbuildata, *change))
        ShowState();
}

// -- Into it -----------------------------------------------------------------------------------------------------------

void preshowscene::EnterScene() {
    OwnScenes::FindRoom(mbuildata, {this, [this, scene = mbuildata] {
                                        // The search may end after the user has closed the page or
                                        // opened another scene; without both tests they would be
                                        // taken into a room they had left behind.
                                        if (scene == mbuildata && ThisNode().IsActive())
                                            EnterRoom();
                                    }});
}
void preshowscene::EnterRoom() {
    // Still no room after the search: the scene is opened for editing instead, and the page
    // closes.
    if (mbuildata->room_id.empty()) {
        OwnScenes::Edit(mbuildata);
        return Close();
    }
    auto enter = [this](const Json& reply) {
        // The page closes only when the room's data has come, so it remains on screen while the
        // user waits.
        Close();
        RoomSceneController::GetInstance()->PersonalcenterToRefreshScene(reply["room_data"]);
    };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", mbuildata->room_id}},
                   Callback<Json>(this, enter));
}
