/*
 * Keeps one list of rooms, filled page by page from the server and drawn two to a row. Created
 * starts the first Load, Add merges each page into rooms_, and Refresh redraws the rows, which get
 * their cells through OnGetItemByIndex. next_ decides whether Load may ask at all. A shut room, or
 * a change of likes on the shelf of liked rooms, is shown at once, and then LoadAnew starts again
 * from page 0 while the known rooms stay on screen.
 */
#include "hub/rooms/CollectSceneShelf.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/rooms/CollectSceneData.h"
#include "hub/rooms/CollectionSceneController.h"
#include "ugc/SceneLikes.h"
#include "ui/lists/EndInSight.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(CollectSceneItem, Behaviour, FIELDS(Picture, Name, Likes, Visits, Liked, NotLiked),
         METHODS(OnClick))
DESCRIBE(CollectSceneShelf, Behaviour, FIELDS(showsLiked, list, Waiting, Empty, Failed),
         METHODS(Load))

using Controller = CollectionSceneController;
using Heart = CollectSceneData::Heart;

// -- A room --------------------------------------------------------------------------------------------------------

void CollectSceneItem::Show(const CollectSceneData& room) {
    room_id = room.room_id;
    PictureLoader::Show(Picture, room.room_icon, DownType::Texture);
    ShowTranslated(Name, engine::PeersText(room.room_name));
    ConstantUtils::SetLargeNumber(Likes, room.zan_num);
    ConstantUtils::SetLargeNumber(Visits, room.people_num);
    Liked->SetActive(room.heart == Heart::Full);
    NotLiked->SetActive(room.heart == Heart::Empty);
}

void CollectSceneItem::OnClick() {
    Ref<CollectSceneShelf> shelf = ThisNode().GetAbove<CollectSceneShelf>();
    // Keeps the shelf and a copy of the id, because this cell may show another room by the time
    // the answer comes.
    Controller::SceneTo(room_id, {shelf, [shelf, id = room_id] { shelf->OnShut(id); }});
}

// -- All of them ---------------------------------------------------------------------------------------------------

void CollectSceneShelf::Created() {
    Watcher::On(SceneLikes::refresh_main_dianzan, {this, &CollectSceneShelf::OnLikes});
    Watcher::On(SceneLikes::dianzan_or_Undianzan, {this, &CollectSceneShelf::RefreshDianZan});
    EndInSight::Watch(list->Scroll(), {this, [this] {
                                           if (next_ != NextPage::Failed) // else it waits for a tap
                                               Load();
                                       }});
    Load();
}

void CollectSceneShelf::Load() {
    // Failed gets through, so a retry asks for the same page again: Fail leaves page_ alone, and
    // only Add moves it on.
    if (next_ == NextPage::OnItsWay || next_ == NextPage::None)
        return;
    next_ = NextPage::OnItsWay;
    Failed->SetActive(false);
    Empty->SetActive(false);
    // Shows only while there are no rooms to look at; later pages load behind the ones already
    // there.
    Waiting->SetActive(rooms_.empty());
    auto ask = showsLiked ? &Controller::ResSceneLikeList : &Controller::ResSceneBeenList;
    ask(page_, asked_.IfWanted(this, &CollectSceneShelf::Add),
        asked_.IfWanted(this, &CollectSceneShelf::Fail));
}

constexpr int RoomsInRow = 2;

void CollectSceneShelf::Refresh() {
    // Rounds up, so that an odd room still gets a row: 5 rooms give (5 + 1) / 2 = 3 rows, and no
    // rooms give 0.
    int rows = (int(rooms_.size()) + RoomsInRow - 1) / RoomsInRow;
    if (!list->IsStarted())
        return list->Start(rows, this, &CollectSceneShelf::OnGetItemByIndex);
    list->SetCount(rows);
    list->Refresh();
}

Ref<engine::ListRow> CollectSceneShelf::OnGetItemByIndex(const Ref<engine::ListView>& rows,
                                                         int index) {
    auto row = rows->NewRow("item");
    auto room = std::size_t(index * RoomsInRow);
    std::string ids;
    for (const auto& cell : row->ThisNode().GetAllBelow<CollectSceneItem>(Inactive::Include)) {
        // Hides a cell with no room left for it: with 5 rooms, row 2 starts at room 4, and its
        // second cell would need room 5.
        cell->ThisNode().SetActive(room < rooms_.size());
        if (room >= rooms_.size())
            continue;
        ids += rooms_[room]->room_id + " ";
        cell->Show(*rooms_[room++]);
    }
    row->SetThing(ids); // rooms move up when one is shut
    return row;
}

// Several rooms of a scene are one place, but a party there has a name of its own.
static bool IsSamePlace(const CollectSceneData& one, const CollectSceneData& other) {
    return one.scene_id == other.scene_id &&
           (one.room_id == other.room_id || one.room_name == other.room_name);
}

// Rooms may come twice: when others pushed them to a later page, or when one was liked, which puts it first.
void CollectSceneShelf::Add(const Shared<CollectSceneList>& page) {
    SceneLikes::CatchUp(page->list);
    // A page that isn't full counts as the last one. A list of exactly 15 rooms therefore takes a
    // second request, whose empty page ends it.
    const bool isFull = int(page->list.size()) >= Controller::pageLenth;
    next_ = isFull ? NextPage::Unasked : NextPage::None;
    const bool isFirst = page_++ == 0;
    // Page 0 is merged in at the front, in the server's order, and later pages go to the end. With
    // A, B known and N, A, M arriving as page 0, N goes first, A is replaced where it stands and M
    // follows it, which gives N, A, M, B.
    auto place = isFirst ? rooms_.begin() : rooms_.end();
    for (const auto& room : page->list) {
        room->heart = showsLiked ? Heart::Full : Heart::Hidden;
        auto at = std::ranges::find_if(
            rooms_, [&](const auto& known) { return IsSamePlace(*known, *room); });
        if (at != rooms_.end()) {
            *at = room;
            if (isFirst)
                place = at + 1;
        } else {
            place = rooms_.insert(place, room) + 1;
        }
    }
    Waiting->SetActive(false);
    Empty->SetActive(rooms_.empty());
    Refresh();
}

void CollectSceneShelf::Fail() {
    next_ = NextPage::Failed;
    Waiting->SetActive(false);
    Failed->SetActive(true);
}

// RefreshDianZan hears of it next, and shows it.
void CollectSceneShelf::OnLikes(const std::string& scene_id, const int& likes) {
    for (const auto& room : rooms_)
        if (room->scene_id == scene_id)
            room->zan_num = likes;
}

void CollectSceneShelf::RefreshDianZan(const std::string& scene_id, const int& state) {
    for (const auto& room : rooms_)
        if (room->scene_id == scene_id)
            room->heart = state == 1 ? Heart::Full : Heart::Empty;
    Refresh();
    // An unliked room stays with its empty heart even after this, since Add doesn't take out rooms
    // that a page lacks.
    if (showsLiked)
        LoadAnew();
}

void CollectSceneShelf::OnShut(const std::string& room_id) {
    // Goes by room_id alone, so other rooms of the same scene stay.
    std::erase_if(rooms_, [&](const auto& room) { return room->room_id == room_id; });
    Refresh();
    LoadAnew();
}

void CollectSceneShelf::LoadAnew() {
    asked_.Next();
    page_ = 0;
    // Must be set before Load, which returns at once while a page is on its way or none is left.
    next_ = NextPage::Unasked;
    Load();
}
