/*
 * Fills the rows of the notice lists, one class for each look. The list calls Set, which keeps the
 * notice and its controller, draws the day and the card's corners, and then lets the kind of row
 * draw the rest in Show. A tap goes to Open, which leads to the person's page unless the row
 * overrides it. People, deeds and strangers read the notice's writer without a check, because the
 * controller drops rows without one on all pages but that of the news.
 */
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Badge.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "social/friends/PersonRow.h"
#include "social/inbox/JsonMessageMineData.h"
#include "social/inbox/Unread.h"
#include "social/notices/MyMessNotices.h"
#include "social/notices/NoticeList.h"
#include "ui/widgets/PictureLoader.h"
#include "util/DotBetween.h"

DESCRIBE(NoticeRow, Behaviour, FIELDS(Day, Above, Below), METHODS(Open, OpenPerson))
DESCRIBE(NoticePersonRow, NoticeRow, FIELDS(Row))
DESCRIBE(NoticeDeedRow, NoticeRow, FIELDS(Head, Post, Name, Tag, Said, What, Like, Words))
DESCRIBE(NoticeStrangerRow, NoticeRow, FIELDS(Head, Name, Last, Time, New))
DESCRIBE(NoticeNewsRow, NoticeRow,
         FIELDS(Picture, Name, More, Coins, Diamonds, Taken, Bell, CoinsThing, DiamondsThing))

using engine::PeersText;

// -- What all share -----------------------------------------------------------------------------------------

void NoticeRow::Set(const Ref<NoticesController>& source, const Shared<NoticeData>& notice,
                    bool isFirst, bool isLast) {
    // WhichDay is the index here, so the order must stay that of its values: 0, 1 and 2.
    constexpr const char* days[] = {"今天", "昨天", "更早"};
    source_ = source;
    notice_ = notice;
    // The day stands only over its first row, and not at all over a notice without a time.
    Day->ThisNode().SetActive(isFirst && notice->create_time > 0);
    ShowTranslated(Day, days[int(notice->WhichDay())]);
    Above->SetActive(!isFirst);
    Below->SetActive(!isLast);
    // Must come last, since the kinds of row read source_ and notice_ in their Show.
    Show();
}

void NoticeRow::ShowHead(const Ref<engine::Picture>& head) const {
    PictureLoader::ShowHead(head, notice_->master->avatar, notice_->master->user_id);
}

void NoticeRow::Open() { OpenPerson(); }
void NoticeRow::OpenPerson() { source_->OpenHomePage(notice_->master->user_id); }

// -- People -------------------------------------------------------------------------------------------------

void NoticePersonRow::Show() {
    const auto& who = *notice_->master;
    // The follow state comes from the notice and not from its writer: that is the one the
    // controller changes when the user follows somebody.
    Row->Show({.id = who.user_id,
               .name = who.nickname,
               .avatar = who.avatar,
               .more = notice_->When(),
               .follow = notice_->follow});
}

void NoticeStrangerRow::Show() {
    ShowHead(Head);
    Name->SetText(PeersText(notice_->master->nickname));
    Last->SetText(notice_->Words());
    Time->SetText(notice_->When());
    Unread::Show(New, notice_->noread);
}
void NoticeStrangerRow::Open() {
    // A stranger's row leads to the chat with them instead of to their page.
    MyMessMoShengRenController::GetInstance()->SetChatData(*notice_->master);
}

// -- What they did ------------------------------------------------------------------------------------------

static const char* TagOf(const NoticeData& notice) {
    constexpr const char* authors[] = {"图片作者", "视频作者", "短视频作者", "场景作者"};
    int relation = notice.master->follow;
    // The bounds keep the index inside the four names: album_type 2 gives authors[1], while 0 or 5
    // falls through to the line below, where relation 4 gives no tag.
    if (relation == 4 && notice.album_type >= 1 && notice.album_type <= 4)
        return authors[notice.album_type - 1];
    return relation == 2 || relation == 3 ? "你的粉丝" : "";
}

void NoticeDeedRow::Show() {
    using enum MessageMine_HuDongType;
    ShowHead(Head);
    Name->SetText(PeersText(notice_->master->nickname));
    std::string tag = TagOf(*notice_);
    // The tag's parent is switched and not only its label, so that nothing around an empty tag
    // remains.
    Tag->ThisNode().Parent()->SetActive(!tag.empty());
    ShowTranslated(Tag, tag);

    auto kind = MessageMine_HuDongType(notice_->type);
    Like->SetActive(kind == DongTai);
    Words->SetActive(kind != DongTai);
    // The icon is looked for among inactive nodes too, since Words may have been switched off just
    // above.
    Words->GetBelow<engine::Icon>(Inactive::Include)
        ->SetIcon(kind == AiTe   ? "mention"
                  : kind == HuFu ? "undo"
                                 : "comment");
    const std::string said = notice_->Words(), when = notice_->When(),
                      what = PeersText(Translated(notice_->type_desc));
    Said->SetText(said);
    // Without words the label is taken out, not just left empty.
    Said->ThisNode().SetActive(!said.empty());
    What->SetText(DotBetween(when, what));
    PictureLoader::Show(Post, notice_->album_url, DownType::Album);
}
void NoticeDeedRow::Open() { MyMessGongNengController::GetInstance()->OpenPost(notice_->extend); }

// -- News ---------------------------------------------------------------------------------------------------

constexpr int AboutUser = 99; // a `type` of news that shows them

// An empty title is a valid answer: Show then puts the words in its place. The same type means
// different things in the two kinds of news, so the kind is asked first.
std::string NoticeNewsRow::Title() const {
    int kind = MyMessGongNengController::GetInstance()->Kind(), type = notice_->type;
    if (kind == int(MessageMineType::GongNeng))
        return type == 1 ? Translated("排行奖励") : type == 2 ? Translated("系统补偿") : "";
    if (kind != int(MessageMineType::XiTong))
        return "";
    if (type == AboutUser)
        return PeersText(MainAccountData::Instance()->userBase->nickname);
    return type == 1 ? Translated("T台秀") : "";
}

void NoticeNewsRow::Show() {
    const std::string title = Title(), words = notice_->Words();
    // The words move up into the name's place when there is no title, and the second line then has
    // the time alone, so they don't appear twice.
    Name->SetText(title.empty() ? words : title);
    More->SetText(DotBetween(title.empty() ? "" : words, notice_->When()));
    const auto& user = *MainAccountData::Instance()->userBase;
    // News about the user shows their own head, whatever picture the notice brings.
    std::string picture = notice_->type == AboutUser ? user.avatar : notice_->album_url;
    PictureLoader::Show(Picture, picture, DownType::Album);

    // A reward shows one currency. Coins go first: with jb 50 and zs 10 the row says +50 coins,
    // and diamonds show only when jb isn't above 0.
    bool isCoins = notice_->HasReward() && notice_->reward->jb > 0;
    Coins->ThisNode().Parent()->SetActive(isCoins);
    Diamonds->ThisNode().Parent()->SetActive(notice_->HasReward() && !isCoins);
    // Without a picture exactly one of the bell, the coins and the diamonds takes its place; with
    // one, all three are hidden.
    Bell->SetActive(picture.empty() && !notice_->HasReward());
    CoinsThing->SetActive(picture.empty() && isCoins);
    DiamondsThing->SetActive(picture.empty() && notice_->HasReward() && !isCoins);
    // Marks a reward that can't be taken any more; news without a reward never has the mark.
    Taken->SetActive(notice_->HasReward() && !notice_->CanTake());
    if (notice_->HasReward())
        (isCoins ? Coins : Diamonds)
            ->SetText("+" + MainAccountData::MoneyNumShow(isCoins ? notice_->reward->jb
                                                                  : notice_->reward->zs));
}
void NoticeNewsRow::Open() { MyMessGongNengController::GetInstance()->Open(notice_); }
