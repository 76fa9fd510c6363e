/*
 * Fills a scrolling row with looks and writes the one at the current stop into
 * RoleCreateDataModel. InstantiateData builds the row, and from then on a change of stop, for
 * instance through MoveToPage or MoveToNext, leads to UpdateItem. That marks the item, updates the
 * model and sends a message, the last two only when the id differs from the model's.
 */
#include "avatar/create/SystemMouldController.h"

#include "assets/cache/ResourceUtility.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "avatar/record/MouldReplies.h"
#include "engine/controls/ItemStops.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/GameTool.h"

DESCRIBE(SystemMouldController, Behaviour, FIELDS(mouldItem))

using VantaClient::ResourceUtility;

void SystemMouldController::Created() {
    stops_ = Get<engine::ItemStops>();
    stops_->changed.Add({this, [this](int) { UpdateItem(); }});
}

void SystemMouldController::InstantiateData(const Looks& looks) {
    datas = looks;
    auto content = Get<engine::ScrollView>()->content;
    GameTool::ClearChild(content);
    for (std::size_t i = 0; i < datas.size(); ++i) {
        auto item = mouldItem->Copy(content);
        item->SetActive(true);
        // UpdateItem finds the item to mark by this name, so ids must differ within the list.
        item->SetName(datas[i]->mould_id);
        auto icon = item->Find("icon")->Get<engine::Picture>();
        icon->SetFill(engine::Theme::Current().MoodOf(long(i)));
        ResourceUtility::SetWebIcon(icon, datas[i]->mould_icon + ".png");
    }
    // Five looks start at index 2, four also at 2.
    stops_->GoToAtOnce(int(datas.size()) / 2);
    UpdateItem();
}

void SystemMouldController::MoveToPage(int targetIndex) {
    if (targetIndex < int(datas.size()))
        stops_->GoTo(targetIndex);
}
void SystemMouldController::MoveToNext(int count) { stops_->GoTo(stops_->Current() + count); }

std::string SystemMouldController::GetVal() const {
    return datas.empty() ? "" : std::string(datas[stops_->Current()]->mould_id);
}

void SystemMouldController::UpdateItem() {
    if (datas.empty())
        return;
    const auto& look = *datas[stops_->Current()];
    for (Node* item : Get<engine::ScrollView>()->content->Children())
        item->Find("select")->SetActive(item->Name() == look.mould_id);
    auto chosen = RoleCreateDataModel::Instance();
    if (chosen->mould_id == look.mould_id)
        return;
    chosen->mould_id = look.mould_id;
    chosen->mould_gender = chosen->gender = look.mould_data->mould_gender;
    // With icon_ and avatar both "a.png", a new look sets both to "b.png"; an avatar "me.png" is
    // not the last icon and is kept.
    std::string last = std::exchange(icon_, look.mould_icon + ".png");
    if (chosen->avatar.empty() || chosen->avatar == last) // a picture of the user's own stays
        chosen->avatar = icon_;
    SendMessage(GameCustomEvent::Cloth_RoleCreate_Role);
}
