#include "social/messages/UIChatShow.h"

#include "chat/panel/ChatCardItems.h"
#include "commerce/vip/VipFuntion.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/ListView.h"
#include "engine/scene/Resting.h"
#include "hub/team/PlayMateType.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/UIChatItem.h"

DESCRIBE(UIChatShow, Behaviour, FIELDS(news, hello), METHODS(ToNewest, TryAgain))

using engine::ListRow, engine::ListView;

void UIChatShow::Created() {
    list_ = Get<ListView>();
    list_->Start(0, this, &UIChatShow::OnGetItemByIndex);
    list_->Scroll()->moved.Add({this, [this](Vector2) { OnMoved(); }});
    Watcher::On(PlayMateType::PM_RECONNECT_OK, {this, &UIChatShow::OnLinked});
    Watcher::On(MessageTypes::UpdateUserInfoByRoleAvatar, {this, &UIChatShow::OnStanding});
    if (auto chats = ChatController::GetInstance()) {
        chats->lineChanged.Add({this, &UIChatShow::OnLineChanged});
        chats->SetMsgPushCommadCall({this, [this](const Shared<JsonChatDataList>& message) {
                                         ChatMessage(message, false);
                                     }});
    }
}

// VIPs have bubbles of their own.
void UIChatShow::OnStanding(const bool& isOwn, const Shared<MasterData>&) {
    if (isOwn)
        list_->Refresh();
}

void UIChatShow::InitChat(const std::string& userId) {
    userId_ = userId;
    chat_ = {};
    newest_ = Newest::Here;
    isAskingOlder_ = hasFailed_ = hasNew_ = false;
    heard_ = tries_ = 0;
    StopAllRoutines();
    auto chats = ChatController::GetInstance();
    user_ = chats->mDataModel->GetHaoYouUser(ChatDataModel::Private);
    for (const auto& line : chats->Unsent(userId))
        chat_.Add(line);
    ShowAll();
    AskNewest();
}

// -- What comes from the server ---------------------------------------------------------------------------

void UIChatShow::Outdate() {
    if (newest_ == Newest::OnItsWay)
        newest_ = Newest::Outdated;
}

void UIChatShow::AskNewest() {
    if (newest_ != Newest::Here)
        return Outdate();
    newest_ = Newest::OnItsWay;
    hasFailed_ = false;
    auto failed = [this] {
        newest_ = Newest::Here;
        hasFailed_ = chat_.NextPage() == 1; // older lines may show
        list_->RefreshRow(0);
    };
    ChatController::GetInstance()->LoadPage(1, {this, &UIChatShow::OnNewest}, {this, failed});
}

// Another client may bring a line before the server has it.
Routine UIChatShow::AskSoon() {
    co_await Seconds(3);
    ++tries_;
    AskNewest();
}

// How many of the oldest lines were dropped, until their page comes again. Many lines say the same, but few in the same
// order.
static int GoneFrom(const std::vector<Shared<ChatLine>>& before,
                    const std::vector<Shared<ChatLine>>& now) {
    constexpr std::size_t Enough = 3;
    auto isSame = [](const auto& one, const auto& other) {
        return one == other ||
               ChatConversation::Says(*one->message) == ChatConversation::Says(*other->message);
    };
    const auto found =
        std::ranges::search(before, std::span(now).first(std::min(Enough, now.size())), isSame);
    return found.empty() ? 0 : int(found.begin() - before.begin());
}

void UIChatShow::OnNewest(const Shared<JsonChatData>& page) {
    const bool isOutdated = std::exchange(newest_, Newest::Here) == Newest::Outdated;
    StopAllRoutines(); // ends the pause before the next try
    // The first page shows whatever was said meanwhile, or two who talk without a pause would never see it.
    const bool isFirst = chat_.NextPage() == 1;
    if (isOutdated && !isFirst)
        return AskNewest();
    // Lines that the server still doesn't have were refused, or came with an earlier page.
    constexpr int MostTries = 3;
    if (tries_ >= MostTries) {
        chat_.DropBrought();
        heard_ = 0;
    }
    const int lacks = std::min(heard_, int(page->list.size())) - chat_.NewIn(*page);
    const auto before = chat_.Lines();
    using Asked = ChatConversation::Asked;
    for (const auto& line : chat_.TakeNewest(*page, isOutdated ? Asked::Before : Asked::Since))
        ChatController::GetInstance()->HasArrived(userId_, line);
    if (isOutdated)
        AskNewest();
    else if ((isFirst && heard_ > 0) || // nothing tells whether it has the lines that were brought
             std::max(lacks, chat_.Brought()) > 0)
        StartRoutine(engine::Resting(AskSoon())); // another page may cover this one
    else
        tries_ = 0;
    heard_ = std::max(lacks, chat_.Brought());
    if (page->user)
        user_ = page->user;
    if (follows_) {
        ShowAll();
    } else {
        const int gone = GoneFrom(before, chat_.Lines());
        ShowWithout(gone);
        news->SetActive(news->IsSwitchedOn() ||
                        chat_.Lines().size() + std::size_t(gone) > before.size());
    }
    came(page);
}

void UIChatShow::AskOlder() {
    if (chat_.NextPage() == 1 || chat_.IsComplete() || hasFailed_ ||
        std::exchange(isAskingOlder_, true))
        return;
    auto failed = [this] {
        isAskingOlder_ = false;
        hasFailed_ = true;
        list_->RefreshRow(0);
    };
    ChatController::GetInstance()->LoadPage(chat_.NextPage(), {this, &UIChatShow::OnOlder},
                                            {this, failed});
}

void UIChatShow::OnOlder(const Shared<JsonChatData>& page) {
    isAskingOlder_ = false;
    list_->InsertAbove(1, chat_.TakeOlder(*page));
    list_->RefreshRow(0);
}

void UIChatShow::TryAgain() {
    hasFailed_ = false;
    list_->RefreshRow(0);
    if (chat_.NextPage() == 1)
        AskNewest();
}

// What was written while there was no link wasn't brought.
void UIChatShow::OnLinked() {
    if (!userId_.empty())
        AskNewest();
}

// -- What is said now -------------------------------------------------------------------------------------

void UIChatShow::ChatMessage(ChatType type, const std::string& text, const std::string& extend) {
    auto line = ChatLine::Written(int(type), text, extend);
    chat_.Add(line);
    hasNew_ = follows_ = true;
    ChatController::GetInstance()->Send(userId_, line);
}

void UIChatShow::SendAgain(const Shared<ChatLine>& line) {
    ChatController::GetInstance()->Send(userId_, line);
}

// Whether two lines crossed on the way, so that only the server knows which came first. After a lost link, one comes
// much later than it was said.
static bool Crosses(const JsonChatDataList& theirs, const Shared<ChatLine>& line) {
    constexpr int Way = 5; // seconds that one may take
    const auto said =
        std::min<std::int64_t>(theirs.create_time, MainAccountData::Instance()->ServerTime());
    return !line->message->isfrom &&
           (line->state == ChatLine::Sending ||
            (line->state == ChatLine::New && said - line->message->create_time < Way));
}

void UIChatShow::ChatMessage(const Shared<JsonChatDataList>& message, bool isMine) {
    const bool crosses = !isMine && std::ranges::any_of(chat_.Lines(), [&](const auto& line) {
        return Crosses(*message, line);
    });
    message->isfrom = !isMine;
    heard_ += !isMine;
    tries_ = 0;
    if (chat_.MayHave(*message))
        return AskNewest(); // the newest page may have it already
    chat_.Add(Create<ChatLine>(message, ChatLine::New));
    hasNew_ = true;
    const bool wereAway = !isMine && user_ && user_->online != 1;
    // Where a photo is, which gift can be taken, or where they are now, only the server knows.
    if (newest_ != Newest::Here || crosses || wereAway ||
        message->sub_type != int(ChatType::normal))
        AskNewest();
}

void UIChatShow::OnLineChanged(const Shared<ChatLine>& line) {
    const auto& lines = chat_.Lines();
    auto found = std::ranges::find(lines, line);
    if (found == lines.end())
        return;
    list_->RefreshRow(int(found - lines.begin()) + 1);
    // A line that was sent again stands below what was said meanwhile. A failed one may have arrived without its
    // answer.
    const bool wasOvertaken =
        line->state == ChatLine::New &&
        !std::all_of(found + 1, lines.end(), [](const auto& later) { return later->IsUnsent(); });
    if (line->state == ChatLine::Failed || wasOvertaken)
        AskNewest();
    else if (line->state == ChatLine::New)
        Outdate();
}

// -- What shows -------------------------------------------------------------------------------------------

void UIChatShow::PerFrame() {
    const bool isVip = user_ && VipFuntion::LevelNow(user_->vip_level, user_->vip_etime) > 0;
    if (std::exchange(isVip_, isVip) && !isVip) // their time is over, and so are their bubbles
        list_->Refresh();
    if (std::exchange(hasNew_, false)) {
        CountLines();
        if (follows_)
            ToNewest();
        else
            news->SetActive(true);
    }
    if (list_->Row(0))
        AskOlder();
}

void UIChatShow::CountLines() {
    list_->SetCount(int(chat_.Lines().size()) + 1);
    hello->SetActive(chat_.Lines().empty() && chat_.IsComplete());
}

void UIChatShow::ShowAll() {
    CountLines();
    list_->Refresh();
    list_->MoveTo(list_->Count() - 1);
    ToNewest();
}

// What somebody reads stays where it is on the screen, also when the line at its top gets the time above it.
void UIChatShow::ShowWithout(int gone) {
    int read = 2;
    while (read < list_->Count() - 1 && !list_->IsInSight(read - 1))
        ++read;
    float place = 0;
    if (gone > 0) {
        const float offset = list_->Scroll()->Offset().y;
        list_->MoveTo(read);
        place = list_->Scroll()->Offset().y - offset;
    }
    CountLines();
    list_->Refresh();
    if (gone > 0)
        list_->MoveTo(std::max(1, read - gone), place);
}

// A short chat stands at the bottom.
void UIChatShow::ToNewest() {
    follows_ = true;
    news->SetActive(false);
    auto scroll = list_->Scroll();
    int last = list_->Count() - 1;
    if (scroll->Room().y <= 0)
        scroll->SetOffset(scroll->Start());
    else if (list_->IsInSight(std::max(0, last - 3)))
        list_->SnapTo(last);
    else
        list_->MoveTo(last);
}

// Only people stop the list from following, by moving it up. Rows may turn out higher than thought, so that there is
// more below.
void UIChatShow::OnMoved() {
    constexpr float Near = 40;
    auto scroll = list_->Scroll();
    float offset = scroll->Offset().y;
    bool isUp = offset < std::exchange(offset_, offset);
    if (scroll->Room().y <= 0 || offset > scroll->Start().y + scroll->Room().y - Near) {
        follows_ = true;
        news->SetActive(false);
    } else if (isUp) {
        follows_ = false;
    }
}

Ref<ListRow> UIChatShow::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    const auto& lines = chat_.Lines();
    if (index == 0) {
        auto row = list->NewRow("older");
        ShowOlder(row->ThisNode());
        return row;
    }
    if (index < 0 || index > int(lines.size()))
        return {};
    const auto& line = lines[std::size_t(index) - 1];
    const auto& message = line->message;
    const auto kind = UIChatItem::RowOf(message);
    if (!kind)
        return {};
    auto row = list->NewRow((message->isfrom ? "theirs" : "mine") + *kind);
    row->Get<UIChatItem>()->InitItem(line, user_);
    if (kind == "-invitation") // maybe behind another page
        row->ThisNode().GetBelow<ChatInviteItem>(Inactive::Include)->Show(message);
    if (kind == "-gift") {
        if (!message->isfrom)
            message->received = 1; // the user has nothing to take there
        row->ThisNode().GetBelow<ChatGiftItem>(Inactive::Include)->Show(message);
    }
    return row;
}

void UIChatShow::ShowOlder(const Node& row) const {
    row.Find("Waiting")->SetActive(!hasFailed_ && !chat_.IsComplete());
    row.Find("Retry")->SetActive(hasFailed_);
}
