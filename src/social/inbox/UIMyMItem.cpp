#include "social/inbox/UIMyMItem.h"

#include "chat/messages/ChatText.h"
#include "chat/messages/JsonChatDataList.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/util/DateTime.h"
#include "engine/controls/Badge.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "net/http/SharedCall.h"
#include "proto/records/JsonUserInfoData.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/homepage/VipFrame.h"
#include "social/inbox/MyMessageController.h"
#include "social/inbox/MyMessageDataModel.h"
#include "social/inbox/MyMessageOperateController.h"
#include "social/inbox/Unread.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/notices/MyMessNotices.h"
#include "ui/mvc/Emvc.h"
#include "ui/widgets/AgeText.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ShownDate.h"

DESCRIBE(UIMyMItem, Behaviour,
         FIELDS(Head, Frame, Thing, Online, People, Muted, Pinned, Name, Last, Time, New, Things),
         METHODS(OneClickBtnFun, Btn_Icon))

using enum MessageMineType;

namespace {

struct Kind {
    const char *title, *mood;
    GameCustomEvent opens;
};

// From the strangers on; a friend has a name and a face.
constexpr Kind kinds[] = {
    {"新朋友的消息", "second_tint", GameCustomEvent::OPEN_MyMessMoShengRen_VIEW},
    {"访客", "mood_sky", GameCustomEvent::OPEN_MyMessLaiFang_VIEW},
    {"新粉丝", "mood_lemon", GameCustomEvent::OPEN_MyMessFenSi_VIEW},
    {"点赞和评论", "mood_rose", GameCustomEvent::OPEN_MyMessHuDong_VIEW},
    {"活动通知", "mood_lilac", GameCustomEvent::OPEN_MyMessGongNeng_VIEW},
    {"系统通知", "mood_peach", GameCustomEvent::OPEN_MyMessGongNeng_VIEW},
    {"功能通知", "mood_mint", GameCustomEvent::OPEN_MyMessGongNeng_VIEW},
};

bool IsFriend(const JsonMessageMineList& row) { return row.type == int(HaoYou); }
const Kind& KindOf(int kind) { return kinds[kind - int(MoShengRen)]; }

} // namespace

std::string UIMyMItem::TitleOf(const JsonMessageMineList& row) {
    return IsFriend(row) ? engine::PeersText(row.title) : TitleOfList(row.type);
}
std::string UIMyMItem::TitleOfList(int kind) { return Translated(KindOf(kind).title); }

// -- How it looks -----------------------------------------------------------------------------------------------------

static std::string TimeOf(long long when) {
    return IsToday(when) ? FormatDate(LocalTime(when), "HH:mm") : ShownDate(when);
}

void UIMyMItem::ShowJsonData(const Row& row) {
    row_ = row;
    SetIcon();
    SetKuang();
    Name->SetText(TitleOf(*row));
    SetSub_type();
    AgeText::Show(Time, row->create_time, &TimeOf);
    Unread::Show(New, row->noread);
    Pinned->SetActive(row->sort != 0);
    Muted->SetActive(row->nodisturb == 1);
}

void UIMyMItem::SetIcon() {
    bool isFriend = IsFriend(*row_), isStrangers = row_->type == int(MoShengRen);
    Online->SetActive(isFriend && row_->is_online == 1);
    People->SetActive(isStrangers);
    Thing->ThisNode().SetActive(!isFriend && !isStrangers);
    if (row_->type >= int(LaiFang))
        Thing->SetSprite(Things.at(std::size_t(row_->type - int(LaiFang))));
    if (isFriend)
        Head->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(row_->user_id)));
    else
        Head->SetFill(engine::Fill(KindOf(row_->type).mood));
    PictureLoader::ShowHead(Head, isFriend ? row_->icon_url : Text());
}

// The frame of their VIP level, which the inbox doesn't tell. The list shows it once their profile has come.
void UIMyMItem::SetKuang() {
    const std::string id = row_->user_id;
    auto inbox = MyMessageController::GetInstance()->mDataModel;
    const auto* frame = IsFriend(*row_) ? inbox->frames.Get(id) : nullptr;
    Frame->ThisNode().SetActive(frame && frame->level > 0);
    Frame->ThisNode().SetFirstSibling(); // below the mark of those who are online
    if (frame)
        VipFrame::Show(Frame, frame->level, frame->endTime);
    constexpr double Lasts = 60; // seconds; later they may have become VIP
    if (!IsFriend(*row_) || (frame && Clock::SinceStart() < frame->asked + Lasts))
        return;
    inbox->frames[id].asked = Clock::SinceStart(); // set first, so that it is asked for only once
    auto came = [=](const Shared<JsonUserInfoData>& user) {
        inbox->LearnFrame(id, user->vip_level, user->vip_etime);
    };
    SharedCall::Ask(PROTOCOLS::user_userInfo, {{"uid", id}},
                    SharedCall::Read("user_info", Callback<Shared<JsonUserInfoData>>(inbox, came)),
                    {inbox,
                     [=](const Json& refusal) {
                         if (refusal.IsNull()) // no answer at all
                             inbox->frames[id].asked = -Lasts;
                     }},
                    Asking::Quiet);
}

void UIMyMItem::SetSub_type() {
    std::string words = ChatText::Notice(row_->content, row_->content_format, row_->content_params);
    if (words.empty())
        words = Translated(ChatText::NameOf(row_->sub_type));
    if (IsFriend(*row_) && row_->isfrom != 1 && !words.empty())
        words = Translated("我：{0}", {words});
    Last->SetText(words);
    Last->SetColour(engine::Theme::Current().colours[row_->noread ? "ink" : "ink_soft"]);
}

// -- What it does -------------------------------------------------------------------------------------------------------

void UIMyMItem::OpenList(int kind) {
    if (kind >= int(HuoDong))
        brask::uikit::Emvc::Inst()
            ->ModelMgr()
            ->GetModel(EnumGameModel::MyMessGongNengDataModel)
            .As<MyMessGongNengDataModel>()
            ->SetGuanFangType(kind);
    auto page = KindOf(kind).opens;
    auto inbox = MyMessageController::GetInstance()->mDataModel;
    // Strangers' messages are read chat by chat, not by opening their list.
    if (auto row = inbox->Find(kind, ""); row && kind != int(MoShengRen))
        inbox->Read(row);
    SendMessage(page);
}

void UIMyMItem::OneClickBtnFun() {
    if (!IsFriend(*row_))
        return OpenList(row_->type);
    ChatController::Open(row_->user_id, ChatDataModel::FromFriends, row_->title, row_->icon_url);
}

void UIMyMItem::Btn_Icon() {
    if (!IsFriend(*row_))
        return OneClickBtnFun();
    FriendsHomePageController::GetInstance()->OpenPageUI(row_->user_id, {}, false);
}

void UIMyMItem::OnLongPress(const engine::PointerEvent&) {
    MyMessageOperateController::GetInstance()->Open(row_);
}
