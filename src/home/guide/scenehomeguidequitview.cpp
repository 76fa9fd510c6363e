#include "home/guide/scenehomeguidequitview.h"

#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/base/Numbers.h"
#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "home/manager/SceneHomeManager.h"
#include "net/http/SharedCall.h"
#include "scene/RoomSceneController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(VisitorData, Record, FIELDS(user_id, nickname, cnickname, avatar, room_id, scene_id))
DESCRIBE(scenehomeguidequitview, MoxForm, FIELDS(rectmain, Nobody), METHODS(HideForm))
DESCRIBE(HomeVisitorItem, Behaviour, FIELDS(Head, Name), METHODS(OnTap))

void scenehomeguidequitview::OpenForm() {
    MoxForm::OpenForm();
    SharedCall::Ask(
        PROTOCOLS::familyFriend, {},
        SharedCall::Read<VisitorData>("user_list", {this, &scenehomeguidequitview::OnGetVisitData}),
        &SharedCall::Ignore);
}

void scenehomeguidequitview::HideForm() {
    MoxForm::HideForm();
    visitors_ = {};
    rectmain->Start(0, this, &scenehomeguidequitview::OnGetVisitor);
}

void scenehomeguidequitview::OnGetVisitData(const Visitors& visitors) {
    if (!Visible())
        return;
    visitors_ = visitors;
    rectmain->Start(int(visitors.size()), this, &scenehomeguidequitview::OnGetVisitor);
    Nobody->SetActive(visitors.empty());
}

Ref<engine::ListRow> scenehomeguidequitview::OnGetVisitor(const Ref<engine::ListView>& list,
                                                          int index) {
    if (index < 0 || index >= int(visitors_.size()))
        return {};
    auto row = list->NewRow("item");
    row->Get<HomeVisitorItem>()->Init(visitors_[std::size_t(index)]);
    return row;
}

static void Visit(const std::string& roomId) {
    auto enter = [](const Json& reply) {
        auto bus = brask::uikit::Emvc::Inst()->EventBus();
        bus->Broadcast(GameCustomEvent::CLOSE_SCENEHOMEGUIDE_VIEW);
        bus->Broadcast(GameCustomEvent::CLOSE_SCENEPRE_VIEW);
        bus->Broadcast(GameCustomEvent::OPEN_LOAD_VIEW, true);
        auto go = [room = reply["room_data"]] {
            RoomSceneController::GetInstance()->PersonalcenterToRefreshScene(room);
        };
        Watcher::Dispatch(MoxEventType::CloseSceneDoor, false, Callback<>(go));
    };
    SharedCall::Ask(PROTOCOLS::roomData, {{"room_id", roomId}}, Callback<Json>(enter),
                    [](const Json&) { Toast("房间不存在"); });
}

void scenehomeguidequitview::OnClickVisitorData(const Shared<VisitorData>& visitor) {
    const std::string room = visitor->room_id;
    if (SceneHomeManager::Instance()->IsSaved())
        return Visit(room);
    HintBillboard::Show("提示", "还没有保存，要离开吗？", Callback<bool>([room](bool yes) {
                            if (yes)
                                Visit(room);
                        }));
}

void HomeVisitorItem::Init(const Shared<VisitorData>& data) {
    mitemdata = data;
    Head->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(data->user_id)));
    PictureLoader::ShowHead(Head, data->avatar);
    Name->SetText(engine::PeersText(data->nickname));
}

void HomeVisitorItem::OnTap() {
    ThisNode().GetAbove<scenehomeguidequitview>()->OnClickVisitorData(mitemdata);
}
