/*
 * Feeds a growing list with the notices its controller keeps in a model. The text in `of` names
 * the controller and the kind picks one of its lists; counting, asking and drawing all go through
 * these two. The rows belong to the model, so what came earlier is there as soon as the list is
 * created.
 */
#include "social/notices/NoticeList.h"

#include "engine/controls/ListView.h"
#include "social/notices/MyMessNotices.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

DESCRIBE(NoticeList, GrowingList, FIELDS(of, kind))

void NoticeList::Created() {
    auto controllers = brask::uikit::Emvc::Inst()->ControllerMgr();
    source_ = controllers->GetController(*ParseEnum<EnumUIController>(of)).As<NoticesController>();
    GrowingList::Created();
    // Page 0 means that nothing has come yet, so there would be nothing to renew.
    if (Pages().page > 0)
        Renew();
}

int NoticeList::Kind() const {
    return kind >= 0 ? kind : MyMessGongNengController::GetInstance()->Kind();
}
const NoticePages& NoticeList::Pages() const { return source_->PagesOf(Kind()); }

int NoticeList::Count() const { return int(Pages().rows.size()); }
bool NoticeList::IsComplete() const { return Pages().isComplete; }
void NoticeList::Ask(const Callback<bool>& done) { source_->RefreshNextPage(Kind(), done); }
void NoticeList::Renew() {
    if (source_) // null until the list has been open
        source_->Renew(new_, Kind(), {this, [this] {
                                          KeepPlace();
                                          Refresh();
                                      }});
}

std::string NoticeList::ThingAt(int index) const {
    return Pages().rows[std::size_t(index)]->message_id;
}
void NoticeList::ShowRow(const Ref<engine::ListRow>& row, int index) {
    const auto& rows = Pages().rows;
    // A neighbour beyond either end counts as another day. With two rows of today and one of
    // yesterday, row 1 isn't the first of its day but is the last.
    auto isOfSameDay = [&, day = rows[std::size_t(index)]->WhichDay()](int other) {
        return other >= 0 && other < Count() && rows[std::size_t(other)]->WhichDay() == day;
    };
    row->Get<NoticeRow>()->Set(source_, rows[std::size_t(index)], !isOfSameDay(index - 1),
                               !isOfSameDay(index + 1));
}
