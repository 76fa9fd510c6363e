/*
 * Shows the inbox's page: the user, two lists that slide past each other, and a badge of unread
 * ones for each. The page keeps no rows of its own: the lists read MyMessageDataModel whenever
 * they draw and redraw when it reports a change, while the badges follow MessageNoreadUpdate.
 * Listeners are added in Enabled and removed in Disabled, so both draw the current state by hand
 * when they come back. Further rows are asked for through MyMessageController.
 */
#include "social/inbox/MyMessageView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Badge.h"
#include "engine/controls/ListRow.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "hub/HomeTab.h"
#include "social/inbox/MyMessageController.h"
#include "social/inbox/MyMessageDataModel.h"
#include "social/inbox/UIMyMItem.h"
#include "social/inbox/Unread.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(MyMessageView, brask::uikit::BaseView)
DESCRIBE(UIMyMessageView, Behaviour,
         FIELDS(Me, Name, City, NewMessages, NewNotices, Messages, Notices),
         METHODS(ShowMessages, Btn_Me, Btn_AddUser))
DESCRIBE(UIMyMessageList, GrowingList, FIELDS(tab))

void MyMessageView::ClearMyMessageOperate() {
    using enum GameCustomEvent;
    // Pairs each list with the event that closes it. A new list that rows can open needs an entry
    // here, or it stays open when the others close.
    constexpr std::pair<EnumUIView, GameCustomEvent> lists[] = {
        {EnumUIView::MyMessHuDongView, CLOSE_MyMessHuDong_VIEW},
        {EnumUIView::MyMessFenSiView, CLOSE_MyMessFenSi_VIEW},
        {EnumUIView::MyMessLaiFangView, CLOSE_MyMessLaiFang_VIEW},
        {EnumUIView::MyMessMoShengRenView, CLOSE_MyMessMoShengRen_VIEW},
        {EnumUIView::MyMessGongNengView, CLOSE_MyMessGongNeng_VIEW},
        {EnumUIView::MyMessHaoYouView, CLOSE_MyMessHaoYou_VIEW}};
    for (auto [view, close] : lists)
        if (brask::uikit::Emvc::Inst()->ViewMgr()->CheckViewExist(view))
            SendMessage(close);
}

bool MyMessageView::getUIIsShow() const { return Frame() && Frame()->IsActive(); }

// -- The page -------------------------------------------------------------------------------------------------------

static Ref<MyMessageDataModel> Known() { return MyMessageController::GetInstance()->mDataModel; }

void UIMyMessageView::Enabled() {
    ShowUser();
    Watcher::On(MessageTypes::MessageNoreadUpdate, {this, &UIMyMessageView::MessageNoreadUpdate});
    // The event tells only of later changes; what changed while the page was disabled is read from
    // the model.
    MessageNoreadUpdate(Known()->Noread(MessagePageType::Messages),
                        Known()->Noread(MessagePageType::Notifications));
    MyMessageController::GetInstance()->Refresh();
}
void UIMyMessageView::Disabled() {
    Watcher::Off(MessageTypes::MessageNoreadUpdate, {this, &UIMyMessageView::MessageNoreadUpdate});
}

void UIMyMessageView::MessageNoreadUpdate(const int& messages, const int& notifications) {
    Unread::Show(NewMessages, messages);
    Unread::Show(NewNotices, notifications);
}

void UIMyMessageView::ShowUser() {
    const auto& user = *MainAccountData::Instance()->userBase;
    PictureLoader::ShowHead(Me, user.avatar, user.user_id);
    Name->SetText(engine::PeersText(user.nickname));
    City->SetText(engine::PeersText(Translated(user.city)));
    // The label's parent is hidden, so whatever else stands in it goes along when there is no
    // city.
    City->ThisNode().Parent()->SetActive(!user.city.empty());
}

// One of them pushes the other out of the page.
void UIMyMessageView::ShowMessages(bool show) {
    auto [in, out] = std::pair(Messages, Notices);
    if (!show)
        std::swap(in, out);
    // Messages lie on the left and notices on the right. With a width of 400, showing the messages
    // gives away = -400: they come in from -400 while the notices leave towards 400. For the
    // notices the signs are reversed.
    const float away = out->Rectangle().Width() * (show ? -1.0f : 1.0f);
    // A list that is still switched on starts from where it stands, so a tap during a slide turns
    // it round without a jump. If it stands at -150 of 400, the other one is at 250.
    const float from = in->IsSwitchedOn() ? in->Rectangle().AnchoredPosition().x : away;
    // Keeps the two exactly one width apart at every step.
    auto place = [in, out, away](float x) {
        in->Rectangle().SetAnchoredPosition({x, 0});
        out->Rectangle().SetAnchoredPosition({x - away, 0});
    };
    // Placed before it is switched on, so that it doesn't show up first where it was last left.
    place(from);
    in->SetActive(true);
    // Left running, the earlier slide would go on moving both lists, and its end would switch off
    // the one that now comes in.
    slide_.Kill();
    slide_ = engine::StartTween(this, engine::Theme::Current().times["normal"],
                                [=](float part) { place(engine::Mix(from, 0.0f, part)); })
                 .SetEase(engine::Ease::OutCubic)
                 .OnComplete({out, [out] { out->SetActive(false); }});
    MyMessageController::GetInstance()->Refresh();
}

void UIMyMessageView::Btn_Me() { SendMessage(GameCustomEvent::Home_Change_Tab, HomeTab::my); }
void UIMyMessageView::Btn_AddUser() { SendMessage(GameCustomEvent::Open_AddFriendView, OwnId()); }

// -- Its lists ------------------------------------------------------------------------------------------------------

void UIMyMessageList::Enabled() {
    GrowingList::Enabled();
    Known()->changed.Add({this, &UIMyMessageList::OnChanged});
    // Rows may have changed while the list wasn't listening.
    OnChanged();
}
void UIMyMessageList::Disabled() { Known()->changed.Remove({this, &UIMyMessageList::OnChanged}); }
void UIMyMessageList::OnChanged() {
    KeepPlace(); // a message lifts its row
    Refresh();
}

int UIMyMessageList::Count() const { return int(Known()->Rows(tab).size()); }
bool UIMyMessageList::IsComplete() const { return Known()->IsComplete(tab); }
void UIMyMessageList::Ask(const Callback<bool>& done) {
    MyMessageController::GetInstance()->AskForMore(tab, done);
}
void UIMyMessageList::ShowRow(const Ref<engine::ListRow>& row, int index) {
    row->Get<UIMyMItem>()->ShowJsonData(Known()->Rows(tab)[std::size_t(index)]);
}
// Names a row by its key and not by its index, which means another row as soon as a message lifts
// one.
std::string UIMyMessageList::ThingAt(int index) const {
    return MyMessageDataModel::Key(*Known()->Rows(tab)[std::size_t(index)]);
}
