/*
 * Turns the proxy's scene list into works for the grid, on opening as well as after a like. Scenes
 * and OnClickSceneItem are static because UgcHotView uses them too, so both tabs read the reply
 * and open a scene in the same way.
 */
#include "ugc/create/UgcSceneView.h"

#include "core/events/Hearing.h"
#include "editor/publish/NewSceneForm.h"
#include "net/http/SharedCall.h"
#include "proto/records/gooddata.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/SceneLikes.h"
#include "ugc/create/UgcCreateForm.h"
#include "ugc/create/UgcCreateProxy.h"
#include "ugc/create/UgcGrid.h"

DESCRIBE(UgcSceneView, UgcTabPage, FIELDS(mUGCList), METHODS(ShowDraftView, ShowNewScene))

void UgcSceneView::Listen(bool on) {
    Hearing(this, on)(SceneLikes::dianzan_or_Undianzan, &UgcSceneView::OnLiked);
}
void UgcSceneView::OnLiked(const std::string&, const int&) {
    // No handler for a refusal here: the default ignores it, and the grid stays as it was.
    UgcCreateProxy::Get()->GetSceneUgcSystem({this, &UgcSceneView::OnGetSceneData});
}

void UgcSceneView::Load() {
    UgcCreateProxy::Get()->GetSceneUgcSystem({this, &UgcSceneView::OnGetSceneData}, Refused(),
                                             How());
}

List<Shared<gooddata>> UgcSceneView::Scenes(const Json& reply) {
    // The same place in the reply that UgcCreateProxy checks before caching and rewrites after a
    // like, so they have to change together.
    return SharedCall::Rows<gooddata>(reply["scene_list"]["list"]);
}

void UgcSceneView::OnGetSceneData(const Json& reply) {
    std::vector<UgcWork> works;
    for (const auto& goods : Scenes(reply))
        works.push_back({.icon = goods->goods_icon,
                         .name = goods->goods_name,
                         .likes = goods->zan_num,
                         .uses = goods->buy_num,
                         .open = [goods] { OnClickSceneItem(goods); }});
    mUGCList->Show(std::move(works));
}

void UgcSceneView::OnClickSceneItem(const Shared<gooddata>& goods) {
    SceneDetailsController::GetInstance()->ShowForSale(goods->goods_id);
}

void UgcSceneView::ShowNewScene() {
    const Node& hub = ThisNode().GetAbove<UgcCreateForm>()->ThisNode();
    // The form is searched for from the hub down, as it need not lie below this tab, and among
    // inactive nodes, since it may be switched off while closed.
    hub.GetBelow<NewSceneForm>(Inactive::Include)->ShowForm();
}

void UgcSceneView::ShowDraftView() { ThisNode().GetAbove<UgcCreateForm>()->ShowDrafts(); }
