/*
 * Fills a list, two cells to a row, with the works of one kind at a time, fetched by the call that
 * the sources table names for that kind. Turning on a tab sets curshowtype and empties pages_; the
 * list then asks through Ask, counts through Count and fills cells through ShowRow, which all read
 * these two. Changes to the user's own scenes come as events and are worked into the rows on hand
 * before the list is refreshed. Moves for the avatar load apart from the pages, and move_ lets
 * only the latest of them play.
 */
#include "social/centre/works/showroleview.h"

#include "animaker/UIAnMakerControl.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/stage/AvatarStage.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "engine/controls/ListRow.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "hub/HomeTab.h"
#include "net/http/SharedCall.h"
#include "player/actions/AniController.h"
#include "social/centre/sections/OwnScenes.h"
#include "social/centre/works/PersonCenterForm.h"
#include "social/centre/works/PersonalCenterController.h"
#include "ugc/create/UgcCreateForm.h"
#include "ugc/saved/SaveSceneBuildItem.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"
#include "util/MyMessageTool.h"

DESCRIBE(RoleWork, Record, FIELDS(id, name, icon, file, scene))
DESCRIBE(showroleview, GrowingList, FIELDS(Tabs), METHODS(Make))

// Where each kind is, and what its fields are called.
struct Source {
    // list is the reply's key for the rows; id, name and icon are keys within a row. A kind
    // without a last cell has null for more, which Count and ShowRow test first.
    const char *path, *list, *id, *name, *icon;
    DownType pictures;
    const char *more, *moreIcon; // what the last one says
};
// Looked up by int(curshowtype), so the order must be that of RoleWorks: Actions is 3 and finds
// useractionlist. The children of Tabs are looked up the same way.
static constexpr Source sources[] = {
    {PROTOCOLS::userScene, "scene_list", "scene_id", "scene_name", "scene_icon", DownType::Texture,
     "新建场景", "plus"},
    {PROTOCOLS::showMine, "show_list", "show_id", "create_time", "album_url_show", DownType::Album,
     "新视频", "plus"},
    {PROTOCOLS::user_userCloth, "cloth_list", "element_id", "model_name", "model_icon",
     DownType::Texture, "新衣服", "plus"},
    {PROTOCOLS::useractionlist, "action_list", "action_id", "action_name", "action_icon",
     DownType::Texture, "停止", "person"},
    {PROTOCOLS::userLike, "like_list", "like_id", "create_time", "album_url_show", DownType::Album,
     nullptr, nullptr}};
// ShowRow starts a row at index * PerRow but walks over the row's own children, so the row's
// template needs just as many cells. With three, the third would show the same work as the first
// of the next row.
constexpr std::size_t PerRow = 2;

// -- Which of them -------------------------------------------------------------------------------------------------

void showroleview::Created() {
    GrowingList::Created();
    for (RoleWorks kind : {RoleWorks::Scenes, RoleWorks::Shows, RoleWorks::Clothes,
                           RoleWorks::Actions, RoleWorks::Likes})
        Tabs->Child(int(kind))->Get<engine::Toggle>()->changed.Add({this, [=, this](bool isOn) {
                                                                        // The tab that goes off reports as well; only the
                                                                        // one that goes on picks the kind.
                                                                        if (!isOn)
                                                                            return;
                                                                        curshowtype = kind;
                                                                        Begin();
                                                                    }});
    Watcher::On(OwnScenes::changed, {this, &showroleview::OnChanged});
    Watcher::On(OwnScenes::deleted, {this, &showroleview::OnDeleted});
}

void showroleview::InitMenu() {
    move_.Next(); // the avatar on the stage is a new one
    auto kinds = Tabs->GetAbove<engine::ScrollView>();
    kinds->SetOffset({0, kinds->Offset().y});
    auto scenes = Tabs->Child(int(RoleWorks::Scenes))->Get<engine::Toggle>();
    // If the scenes' tab is on already, the list is begun directly. Otherwise turning it on leads
    // to Begin through the handler set in Created, and calling it here too would begin twice.
    if (scenes->IsOn())
        Begin();
    else
        scenes->SetOn(true);
}

void showroleview::Begin() {
    // Emptied before Restart, so that no row of the former kind is counted or shown with the new
    // kind's Source.
    pages_ = {};
    Restart();
}

void showroleview::OnChanged(const Shared<SceneListData>& change) {
    // The other kinds can leave this event alone: turning to the scenes' tab empties the pages and
    // asks for them afresh.
    if (curshowtype != RoleWorks::Scenes)
        return;
    for (const auto& work : pages_.rows)
        OwnScenes::Take(*work->scene, *change);
    // Taking the change can alter what the order hangs on, so the rows are sorted after all have
    // been offered it.
    OwnScenes::Sort(pages_.rows, [](const auto& work) { return work->scene; });
    if (change->scene_sort.IsSet()) // pinning moves it on the server's pages, too
        pages_.Shrink();
    AskAnew();
    Refresh();
}
void showroleview::OnDeleted(const Shared<SceneListData>& scene) {
    if (curshowtype != RoleWorks::Scenes)
        return;
    std::erase_if(pages_.rows, [&](const auto& one) { return one->id == scene->scene_id; });
    // Pages are asked for by number, so a deleted scene moves the later ones up: with 100 to a
    // page, the 101st becomes the 100th and falls into page 1, which has been read. Going straight
    // on to page 2 would miss it.
    pages_.Shrink();
    AskAnew();
    Refresh();
}

// For shows and likes the name field is create_time, so a number above zero is shown as a time.
// Other text stays as it came, and so does a scene that someone called 2024, since its kind is
// never read as a time.
static std::string NameOf(const Json& name, RoleWorks kind) {
    const bool isTime = kind == RoleWorks::Shows || kind == RoleWorks::Likes;
    const long long time = isTime ? engine::ToLong(name.AsText()) : 0;
    return time > 0 ? MyMessageTool::TimeShow(time) : name.AsText();
}

void showroleview::Ask(const Callback<bool>& done) {
    constexpr int pageLength = 100;
    const Source& from = sources[int(curshowtype)];
    auto take = [=, this](const Json& reply) {
        const Json& found = reply[from.list];
        // A plain array is the whole list and is added with a total of 0. Otherwise the rows are
        // under "list", with "total" beside them.
        const bool isAll = found.IsArray(); // some kinds come whole, not in pages
        auto works = List<Shared<RoleWork>>::Empty();
        for (const Json& row : (isAll ? found : found["list"]).Items()) {
            // A like holds the liked post in like_info. Name and picture are read from there, but
            // the id from the row itself, as it is the like's own.
            const Json& about = row.Has("like_info") ? row["like_info"] : row;
            auto work = Create<RoleWork>();
            work->id = row[from.id].AsText();
            work->name = NameOf(about[from.name], curshowtype);
            work->icon = about[from.icon].AsText();
            work->file = row["action_file"].AsText();
            // ShowWork tells scenes from the rest by this record, so it stays empty for the other
            // kinds.
            if (curshowtype == RoleWorks::Scenes)
                work->scene = engine::FromJson<SceneListData>(row);
            works.push_back(work);
        }
        pages_.Add(works, isAll ? 0 : found["total"].AsInt(), &RoleWork::id);
        done(true);
    };
    SharedCall::Form form{{"page", pages_.page + 1}, {"pageSize", pageLength}};
    if (curshowtype == RoleWorks::Actions)
        form["action_type_id"] = "1"; // for every day
    // take holds a copy of the Source it was asked with but reads curshowtype when the reply
    // comes. The two agree only as long as a reply for a former kind is dropped, hence IfWanted.
    SharedCall::Ask(
        from.path, form, IfWanted(take), [=](const Json&) { done(false); }, Asking::Quiet);
}

// -- Their cells ---------------------------------------------------------------------------------------------------

int showroleview::Count() const {
    // The last cell counts once all pages are in, and the division rounds up: 4 scenes and the
    // last cell make (4 + 1 + 1) / 2 = 3 rows, 4 likes make (4 + 0 + 1) / 2 = 2. A complete but
    // empty list of scenes still gets one row, for the last cell.
    const bool hasLast = pages_.isComplete && sources[int(curshowtype)].more;
    return int((pages_.rows.size() + hasLast + PerRow - 1) / PerRow);
}

void showroleview::ShowRow(const Ref<engine::ListRow>& row, int index) {
    const Source& from = sources[int(curshowtype)];
    auto work = std::size_t(index) * PerRow;
    std::string ids;
    for (const auto& cell : row->ThisNode().Children()) {
        // With 4 scenes, the third row starts at 4: its first cell is the last one, and its
        // second, at 5, is hidden.
        const bool isLast = work == pages_.rows.size() && pages_.isComplete && from.more;
        auto last = cell->Find("More");
        cell->SetActive(isLast || work < pages_.rows.size());
        cell->Find("Work")->SetActive(!isLast);
        last->SetActive(isLast);
        if (isLast) {
            ShowTranslated(last->GetBelow<engine::Label>(Inactive::Include), from.more);
            last->GetBelow<engine::Icon>(Inactive::Include)->SetIcon(from.moreIcon);
        } else if (work < pages_.rows.size()) {
            ids += pages_.rows[work]->id + " ";
            ShowWork(cell->Find("Work"), pages_.rows[work]);
        }
        ++work;
    }
    row->SetThing(ids); // works change places when one is pinned or deleted
}

void showroleview::ShowWork(const Ref<Node>& cell, const Shared<RoleWork>& work) {
    auto item = cell->Get<SaveSceneBuildItem>();
    if (work->scene)
        return item->Init(work->scene);
    // Stays empty for clothes and likes.
    Callback<> open;
    if (curshowtype == RoleWorks::Shows)
        open = [id = std::string(work->id)] {
            // Holds its own copy of the id and nothing of this list, so it doesn't depend on the
            // row staying.
            UIAnMakerControl::Load(&PersonalCenterController::ComeBack,
                                   &PersonalCenterController::MakeRoom, id, "");
        };
    else if (curshowtype == RoleWorks::Actions)
        open = {this, [=, this] { PlayRoleAnimation(work->file); }};
    item->Init(work->name, work->icon, sources[int(curshowtype)].pictures, open);
}

// -- What the last one does ----------------------------------------------------------------------------------------

static void NewScene() {
    SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::buildcenter);
    Watcher::Dispatch(MoxEventType::OPEN_GUCCREATE_VIEW_ARGS, int(UgcTab::Scenes));
    // Looked for only after both messages, which ask for the form to be shown, and tested because
    // it may not be there.
    if (auto hub = UgcCreateForm::instanceview)
        hub->SetCloseCallBack(&PersonalCenterController::ComeBack);
}

void showroleview::Make() {
    switch (curshowtype) {
    case RoleWorks::Scenes: return NewScene();
    case RoleWorks::Shows:
        PersonalCenterController::MakeRoom();
        return UIAnMakerControl::Load(); // which leads back here
    case RoleWorks::Clothes:
        PersonalCenterController::MakeRoom();
        SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::buildcenter); // it leads back there
        return SendMessage(GameCustomEvent::OPEN_CREATE_SELECTCLOTH_VIEW);
    case RoleWorks::Actions: return ClearAction();
    // Likes have no text in sources, so their list has no last cell to tap.
    case RoleWorks::Likes: return;
    }
}

// -- Moves ---------------------------------------------------------------------------------------------------------

static AvatarStage::Role Avatar(const Node& list) {
    // Needs the list to lie within a PersonCenterForm. The role may be missing, so callers test
    // it.
    return list.GetAbove<PersonCenterForm>()->Avatar()->Avatar();
}

void showroleview::PlayRoleAnimation(const std::string& file) {
    // Makes a move that is still loading unwanted: after taps on A and then B, only B plays, even
    // if A's file arrives last.
    move_.Next();
    auto play = [this](const Shared<engine::Clip>& clip) {
        if (!clip)
            return Toast("加载失败");
        // Looked up when the clip has come, not at the tap, so it is the avatar that stands there
        // now.
        if (auto avatar = Avatar(ThisNode()))
            ConstantUtils::AnimatorOvrrideClip(avatar->Get<engine::Animator>(), clip);
    };
    AniController::GetInstance()->GetAinRes(file, move_.IfWanted(play));
}

void showroleview::ClearAction() {
    // Comes first, or a move still loading would start after the avatar has been put back.
    move_.Next();
    if (auto avatar = Avatar(ThisNode()))
        avatar->PlayCustomRoleAni();
}
