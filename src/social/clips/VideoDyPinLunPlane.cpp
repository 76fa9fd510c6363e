#include "social/clips/VideoDyPinLunPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListRow.h"
#include "engine/ui/Label.h"
#include "social/clips/VideoDyInput.h"
#include "social/feed/DongTaiNewController.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(VideoDyPinLunItem, SaidRow)
DESCRIBE(VideoDyPinLunPlane, GrowingList, FIELDS(pinlunname, videoDyInput), METHODS(ClosePinLun))

using Feed = DongTaiNewController;

void VideoDyPinLunPlane::Created() {
    GrowingList::Created();
    Watcher::On(Feed::dongtaipinglunnum, {this, &VideoDyPinLunPlane::ShowCount});
}
void VideoDyPinLunPlane::Destroyed() {
    Watcher::Off(Feed::dongtaipinglunnum, {this, &VideoDyPinLunPlane::ShowCount});
}

void VideoDyPinLunPlane::OpenPinLun(const Shared<CircleData>& post) {
    ThisNode().SetActive(true);
    if (post_ != post)
        videoDyInput->Clear();
    post_ = post;
    pages_ = {};
    ShowCount(post->post_id, post->comment_num);
    Restart();
}

void VideoDyPinLunPlane::ClosePinLun() {
    videoDyInput->InputMask();
    ThisNode().SetActive(false);
}

void VideoDyPinLunPlane::ShowCount(const std::string& post_id, const int& comments) {
    if (post_ && post_->post_id == post_id)
        ShowTranslated(pinlunname, comments == 1 ? "1条评论" : "{0}条评论", {ToText(comments)});
}

void VideoDyPinLunPlane::Ask(const Callback<bool>& done) {
    constexpr int pageSize = 20, newest = 2;
    Callback<Shared<CircleCommentList>> take{
        this, [=, this](const Shared<CircleCommentList>& page) {
            pages_.Add(page->list, page->total, &CommentData::comment_id);
            ShowCount(post_->post_id, page->total);
            done(true);
        }};
    Feed::GetInstance()->GetCircleCommentList(post_->post_id, IfWanted(take), pages_.page + 1,
                                              pageSize, newest, [done] { done(false); });
}

void VideoDyPinLunPlane::ShowRow(const Ref<engine::ListRow>& row, int index) {
    row->Get<VideoDyPinLunItem>()->SetData(post_, pages_.rows[std::size_t(index)]);
}

// The text stays in its field until the server has it.
void VideoDyPinLunPlane::FaSongPinLun(const std::string& text) {
    auto isOpen = [this, post = post_] { return post_ == post; };
    Callback<Shared<CommentData>> came{this, [=, this](const Shared<CommentData>& comment) {
                                           if (!isOpen())
                                               return;
                                           videoDyInput->Sent(text);
                                           if (comment->master)
                                               pages_.rows.insert(pages_.rows.begin(), comment);
                                           Refresh();
                                       }};
    Callback<> refused{this, [=, this] {
                           if (isOpen())
                               videoDyInput->Refused();
                       }};
    Feed::GetInstance()->DongTaiPingLun(post_, text, came, refused);
}
