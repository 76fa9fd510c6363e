/*
 * Finds the user's own scenes, leads into them, and changes them on the server. A change is sent
 * first; once the server agrees, a record of just the new fields is applied to the caller's scene
 * and dispatched as `changed`, and a deletion goes out as `deleted`, so that lists can follow.
 * After a change of status the expected one is shown at once and the server is then asked for the
 * real one, together with the room. A count for each scene keeps an answer from before a later
 * change from undoing it.
 */
#include "social/centre/sections/OwnScenes.h"

#include "config/account/MainAccountData.h"
#include "editor/DecorationController.h"
#include "editor/DecorationManager.h"
#include "editor/publish/ReleaseSceneForm.h"
#include "engine/base/Numbers.h"
#include "hub/jumps/HomeJumpView.h"
#include "net/http/Pages.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/Whereabouts.h"
#include "scene/RoomSceneController.h"
#include "scene/document/CustomScenesData.h"
#include "tasks/Deeds.h"
#include "ugc/SceneDetailsController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/widgets/Draft.h"
#include "util/CustomUtils.h"

using brask::uikit::Emvc;

OwnScenes::Status OwnScenes::StatusOf(const SceneListData& scene) {
    // Text that is no number, or a number outside the known range, ends as Unknown. LookOf relies
    // on this, as it uses the status as an index.
    const int status = engine::ToInt(scene.scene_status, Unknown);
    return status >= Draft && status < Unknown ? Status(status) : Unknown;
}

bool OwnScenes::IsPublished(const SceneListData& scene) {
    const Status status = StatusOf(scene);
    // Private counts as published too: the scene has been released, though just for its owner. One
    // that is still being checked doesn't count.
    return status == Private || status == Public;
}

const OwnScenes::Look& OwnScenes::LookOf(Status status) {
    // In the order of Status, which picks the row, so a new status needs its row at the same
    // place. An empty icon hides the sign, and a null note leaves the line for visits as it is.
    static constexpr Look looks[] = {{"edit", "草稿", "还没做完"},
                                     {"clock", "审核中", "很快就好"},
                                     {"lock", "仅自己", "只有你看得到"},
                                     {"world", "公开", nullptr},
                                     {"", "", nullptr}};
    return looks[status];
}

// -- What changes ------------------------------------------------------------------------------------------------------

bool OwnScenes::Take(SceneListData& scene, const SceneListData& change) {
    using Scene = SceneListData;
    // Another scene is left untouched, so callers can offer the change to each row they have.
    if (scene.scene_id != change.scene_id)
        return false;
    // Unset fields keep their old value, which is how a change can carry just a name or just a
    // status. A field missing from this list won't reach the rows through `changed`.
    for (Text Scene::* value :
         {&Scene::room_id, &Scene::scene_name, &Scene::scene_desc, &Scene::scene_type_id,
          &Scene::scene_sub_type_id, &Scene::scene_status, &Scene::scene_sort})
        if ((change.*value).IsSet())
            scene.*value = change.*value;
    return true;
}

static OwnScenes::Scene ChangeOf(const OwnScenes::Scene& scene) {
    // Starts with the id alone; the caller sets what is new. Filling in the old values as well
    // would overwrite newer ones in the lists.
    auto change = Create<SceneListData>();
    change->scene_id = scene->scene_id;
    return change;
}

static void Tell(const OwnScenes::Scene& scene, const OwnScenes::Scene& change) {
    // The caller's own record is updated directly, as it need not be in a list that listens.
    OwnScenes::Take(*scene, *change);
    Watcher::Dispatch(OwnScenes::changed, change);
}

static Pages::List AllOwn() {
    // Reread, Find and WhenShut all look for a scene in this list of the user's own.
    return {
        PROTOCOLS::userScene, {{"uid", OwnId()}, {"page", 1}, {"pageSize", 50}}, "scene_list.list"};
}

static PerWorld<Map<std::string, int>> changes; // how often each scene's status changed, by scene

static auto IsOf(const std::string& id) {
    return [id](const Json& row) { return id == row["scene_id"].AsText(); };
}

// Asks for the scene's status and room.
static void Reread(const OwnScenes::Scene& scene, const std::function<void()>& then = [] {}) {
    const std::string id = scene->scene_id;
    // The count is noted when asking. If it was 3 and the status has been changed again since, it
    // is 4 now and the answer is dropped.
    auto take = [=, number = (*changes)[id]](const Json& now) {
        if (now.Size() > 0 && number == (*changes)[id]) { // a later change outdates the answer
            auto change = ChangeOf(scene);
            change->room_id = now["room_id"].AsText();
            change->scene_status = now["scene_status"].AsText();
            Tell(scene, change);
        }
        // Runs even when the scene wasn't found or the answer was outdated, so whoever waits for
        // it can go on.
        then();
    };
    Pages::Find(AllOwn(), IsOf(id), Callback<Json>(take));
}

void OwnScenes::Find(const std::string& id, const Callback<Scene>& found) {
    auto take = [found](const Json& row) {
        // Hears an empty Scene when there is no such row, so the caller has to check for that.
        found(row.Size() > 0 ? engine::FromJson<SceneListData>(row) : Scene());
    };
    Pages::Find(AllOwn(), IsOf(id), Callback<Json>(take));
}

// Another phone may have deleted what can't be entered.
static Callback<> WhenShut(const OwnScenes::Scene& scene, const Callback<>& lost = {}) {
    return [=] {
        // The caller's own handler replaces the general event. The list is searched in either
        // case.
        lost ? lost() : Watcher::Dispatch(RoomDoors::Shut);
        auto take = [scene](const Json& row) {
            // Just an empty object means that the list was searched without a match. Any other
            // answer leaves the scene in the lists.
            if (row.IsObject() && row.Size() == 0)
                Watcher::Dispatch(OwnScenes::deleted, scene);
        };
        Pages::Find(AllOwn(), IsOf(scene->scene_id), Callback<Json>(take));
    };
}

// -- Into them -----------------------------------------------------------------------------------------------------

static void EnterRoom(const OwnScenes::Scene& scene) {
    if (scene->room_id.empty()) // a scene without a room opens in the editor
        return OwnScenes::Edit(scene);
    Callback<Shared<RoomData>> enter = [](const auto& room) {
        // Without permission nothing happens to the page: it closes only after the way into the
        // room has been taken.
        if (!SceneDetailsController::MayEnter(*room))
            return;
        CustomUtils::MyCenterDot("个人中心-进入建筑");
        RoomDoors::Enter(room);
        SendMessage(GameCustomEvent::CLOSE_MYCENTER_VIEW, true);
    };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", scene->room_id}},
                   SharedCall::Read("room_data", enter), WhenShut(scene));
}

void OwnScenes::Enter(const Scene& scene) {
    // The home has its own way in and doesn't need a room to be looked up first.
    if (IsHome(*scene)) {
        CustomUtils::MyCenterDot("个人中心-点击用户家");
        ReleaseSceneForm::Begin(*scene);
        return HomeJumpView::GoToHome(scene->scene_id);
    }
    FindRoom(scene, [scene] { EnterRoom(scene); });
}

void OwnScenes::FindRoom(const Scene& scene, const Callback<>& then) {
    // A scene that was being checked may have got its room since the list was loaded, so it alone
    // is asked about again. Other scenes without a room go on at once, and EnterRoom then opens
    // the editor.
    if (!scene->room_id.empty() || StatusOf(*scene) != Checked)
        return then();
    // Reread puts the new room into the scene before it calls back, so `then` finds it there. The
    // wish is taken before asking, and the user isn't led into a room no longer wanted when the
    // answer comes.
    Reread(scene, [then, isWanted = RoomDoors::Wish()] {
        if (isWanted())
            then();
    });
}

void OwnScenes::EnterMyRoom() {
    Callback<List<Scene>> open = [](const auto& scenes) {
        if (scenes.empty())
            return Toast("这里还没有房间");
        // The home is preferred; without one, the first scene of the answer is opened.
        auto home = std::ranges::find_if(scenes, [](const Scene& one) { return IsHome(*one); });
        const Scene& scene = home == scenes.end() ? scenes.front() : *home;
        Edit(scene);
        if (!IsHome(*scene)) // the home's editor tells it by itself
            Deeds::Tell(TaskFunID::DressUserHomeTimes);
    };
    RoomDoors::Ask(PROTOCOLS::userScene, {{"uid", OwnId()}, {"page", 1}},
                   SharedCall::Read("scene_list.list", open));
}

void OwnScenes::Edit(const Scene& scene, From from, const Callback<>& lost) {
    const std::string id = scene->scene_id;
    // Comes before the branch, so the form for publishing knows the scene whether it is the home
    // or not.
    ReleaseSceneForm::Begin(*scene);
    if (IsHome(*scene))
        return HomeJumpView::OpenHome(id, lost);
    using Built = Callback<Ref<RefreshSceneSpawn>, Ref<LightMapSceneSpawn>>;
    Callback<Shared<CustomScenesData>> open = [=](const auto& document) {
        if (Whereabouts::Current()) // the user went elsewhere meanwhile, to a friend, say
            return;
        Emvc::Inst()->ViewMgr()->HideAllViewExpect(EnumUIView::HomeView);
        auto edit = [=](const auto& spawn, const auto& lightMapSpawn) {
            // Whose scene it is and the scene itself are handed over before the view opens, which
            // is the last step here.
            DecorationController::GetInstance()->SetOpenUserId(OwnId());
            DecorationManager::Instance()->GetRoomScene(
                spawn, lightMapSpawn, id, document->scene_id_origin, from == From::CreateHub);
            SendMessage(GameCustomEvent::OPEN_Decoration_VIEW);
        };
        RoomSceneController::GetInstance()->CreateScene(document, id, Built(edit), false);
        SendMessage(GameCustomEvent::CLOSE_MYCENTER_VIEW, true);
    };
    RoomDoors::Ask(PROTOCOLS::sceneMineData, {{"scene_id", id}}, SharedCall::Read("scene", open),
                   WhenShut(scene, lost));
}

// -- What becomes of them ------------------------------------------------------------------------------------------

// `callback` hears whether it worked.
static void AskWhether(const char* path, const SharedCall::Form& form, Asking how,
                       const Callback<bool>& callback) {
    // Turns the two outcomes into one callback, so each request below reports success as true and
    // refusal as false.
    SharedCall::Ask(
        path, form, [callback](const Json&) { callback(true); },
        [callback](const Json&) { callback(false); }, how);
}
static void SceneMineTop(const std::string& scene_id, const std::string& type,
                         const Callback<bool>& callback) {
    // Pinning asks quietly, while opening and deleting below ask as Busy, since a second tap could
    // do harm there.
    AskWhether(PROTOCOLS::sceneMineTop, {{"scene_id", scene_id}, {"type", type}}, Asking::Quiet,
               callback);
}
static void SceneOpen(const SharedCall::Form& scene, const Callback<bool>& callback) {
    AskWhether(PROTOCOLS::sceneMineOpen, scene, Asking::Busy, callback);
}
static void SceneDelect(const std::string& scene_id, const Callback<bool>& callback) {
    AskWhether(PROTOCOLS::sceneMineDelete, {{"scene_id", scene_id}}, Asking::Busy, callback);
}

// The callback belongs to nobody: the page that asked may be gone before the answer, and lists show the change
// nevertheless.
static Callback<bool> Then(const std::function<void()>& agreed, const Callback<bool>& done = {}) {
    // `agreed` runs first, so `done` finds the scene already changed and the lists told.
    return Callback<bool>([=](bool worked) {
        if (worked)
            agreed();
        else
            Toast("操作失败");
        done(worked);
    });
}

void OwnScenes::Begin(const std::string& name, const Callback<std::string>& made,
                      const Callback<Json>& refused) {
    // Both sides get this length, so a new scene is 20 by 20 metres.
    constexpr int side = 20; // metres
    SharedCall::Ask(PROTOCOLS::sceneMineCreate,
                    {{"scene_name", name},
                     {"type_id", 1},
                     {"type_sub_id", 1},
                     {"scene_x", side},
                     {"scene_y", side}},
                    Callback<Json>([=](const Json& scene) { made(scene["scene_id"].AsText()); }),
                    refused);
}

void OwnScenes::Pin(const Scene& scene) {
    CustomUtils::MyCenterDot("个人中心-建筑置顶/取消置顶");
    // Settled before asking, so the answer applies what was requested even if the record has
    // changed meanwhile.
    const bool pin = !IsPinned(*scene);
    // The request and the record use different values: "1" and "2" ask for pinning and unpinning,
    // while scene_sort becomes "1" or "0". Unpinning a pinned scene sends "2" and stores "0".
    // Having scene_sort set at all tells the lists that the order has moved.
    SceneMineTop(scene->scene_id, pin ? "1" : "2", Then([=] {
                     auto change = ChangeOf(scene);
                     change->scene_sort = pin ? "1" : "0";
                     Tell(scene, change);
                 }));
}

// A scene gets a room when it opens, perhaps after a check, and loses it when it closes: the server tells.
static void SetStatus(const OwnScenes::Scene& scene, OwnScenes::Status status,
                      const OwnScenes::Scene& change) {
    // The change may already hold new texts from Publish, so the lists hear of everything in one
    // event.
    change->scene_status = ToText(int(status));
    Tell(scene, change);
    // Must come before Reread, which notes the count: the other way round, its own answer would
    // look outdated and be dropped. Answers to earlier questions are dropped from here on.
    ++(*changes)[scene->scene_id];
    Reread(scene);
}

// Taps are blocked until the answer: publishing the scene under another name meanwhile would undo this.
void OwnScenes::SetPublic(const Scene& scene, bool isPublic, const Callback<bool>& done) {
    CustomUtils::MyCenterDot("个人中心-建组发布");
    // The status is set once the server has agreed, so a refusal leaves the scene as it was and
    // shows a hint.
    auto opened =
        Then([=] { SetStatus(scene, isPublic ? Public : Private, ChangeOf(scene)); }, done);
    SceneOpen({{"scene_id", scene->scene_id}, {"public", isPublic ? "1" : "0"}}, opened);
}

int OwnScenes::KindOf(const SceneListData& scene, const List<Shared<SceneTypesData>>& kinds) {
    // Both the type and the subtype have to match, as one type can have several subtypes.
    auto own = std::ranges::find_if(kinds, [&](const auto& kind) {
        return kind->scene_type_id == scene.scene_type_id &&
               kind->scene_sub_type_id == scene.scene_sub_type_id;
    });
    // Gives the position in the list: 2 if the third kind matches, and 0 if none does, so the
    // first is then chosen. An empty list gives 0 as well, so check for that before using it as an
    // index.
    return own == kinds.end() ? 0 : int(own - kinds.begin());
}

// The key of a scene's drafts. It has the current text in it, so that a draft ends when another text comes into use.
static std::string NameOf(const SceneListData& scene) {
    // Scene 7 called "Den" has the key "scene name 7 Den". Publish has to build the same key to
    // forget the draft.
    return Format("scene name {0} {1}", scene.scene_id, scene.scene_name);
}
static std::string AboutOf(const SceneListData& scene) {
    return Format("scene about {0} {1}", scene.scene_id, scene.scene_desc);
}

void OwnScenes::ShowTexts(const SceneListData& scene, const Ref<engine::InputField>& name,
                          const Ref<engine::InputField>& about) {
    ::Draft::Show(name, NameOf(scene), scene.scene_name);
    ::Draft::Show(about, AboutOf(scene), scene.scene_desc);
}

void OwnScenes::Publish(const Scene& scene, const Entry& entry, const Callback<bool>& done) {
    // The drafts are forgotten first: their keys contain the old texts, and SetStatus writes the
    // new ones into the scene. The entry is copied into this callback, so the form may close
    // before the answer.
    auto published = [=] {
        ::Draft::Forget(NameOf(*scene), entry.name);
        ::Draft::Forget(AboutOf(*scene), entry.about);
        // Read before SetStatus overwrites it.
        const bool wasDraft = StatusOf(*scene) == Draft;
        auto change = ChangeOf(scene);
        change->scene_name = entry.name;
        change->scene_desc = entry.about;
        change->scene_type_id = entry.kind->scene_type_id;
        change->scene_sub_type_id = entry.kind->scene_sub_type_id;
        // A draft goes to the check first, whether it is to be public or not. A scene released
        // before is shown with the chosen status straight away, until Reread brings what the
        // server made of it.
        SetStatus(scene, wasDraft ? Checked : entry.isPublic ? Public : Private, change);
    };
    SharedCall::Form form = {{"scene_id", scene->scene_id},
                             {"scene_name", entry.name},
                             {"scene_desc", entry.about},
                             {"type_id", entry.kind->scene_type_id},
                             {"type_sub_id", entry.kind->scene_sub_type_id}};
    // The style is optional and left out when none was chosen. The kind above is not: the entry
    // must have one.
    if (entry.style)
        form["style_id"] = entry.style->scene_style_id;
    form["public"] = entry.isPublic ? "1" : "0";
    SceneOpen(form, Then(published, done));
}

void OwnScenes::Rename(const Scene& scene, const std::string& name, const Callback<bool>& done) {
    auto renamed = [=](const Json&) {
        // The count of status changes stays as it is: a Reread on its way brings just the room and
        // the status, which don't clash with a new name.
        auto change = ChangeOf(scene);
        change->scene_name = name;
        Tell(scene, change);
        done(true);
    };
    SharedCall::Ask(PROTOCOLS::sceneChangeName,
                    {{"scene_id", scene->scene_id}, {"scene_name", name}}, Callback<Json>(renamed),
                    [done](const Json&) {
                        Toast("操作失败");
                        done(false);
                    });
}

void OwnScenes::Delete(const Scene& scene) {
    // Closing the question with no leaves everything as it is. DeleteNow itself doesn't ask.
    auto answer = [=](bool isSure) {
        if (isSure)
            DeleteNow(scene);
    };
    HintBillboard::Show("提示", "是否删除此作品", Callback<bool>(answer));
}

// Nothing can be tapped meanwhile: they would delete it twice, or hit what moves up into its place.
void OwnScenes::DeleteNow(const Scene& scene, const Callback<bool>& done) {
    // The scene leaves the lists once the server has agreed, and `done` hears of it after them. On
    // refusal it stays, with a hint.
    SceneDelect(scene->scene_id, Then([=] { Watcher::Dispatch(deleted, scene); }, done));
}
