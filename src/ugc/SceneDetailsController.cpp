/*
 * Runs the page that shows one scene: its data, its open rooms, likes, keeps and comments.
 * JudgeToScene closes what was open, asks for the scene and, when the answer is there, opens the
 * view, starts the download and asks for rooms and price. The fields filled on the way belong to
 * that one page, and _CloseScene empties them. Callbacks made with opened_.IfWanted are void once
 * the page has changed. Likes and keeps show at once and are settled with the server afterwards,
 * even if the page closes.
 */
#include "ugc/SceneDetailsController.h"

#include "assets/download/DownLoadController.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/RoomOnlineData.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "scene/document/GameSceneConfig.h"
#include "scene/document/SceneDetailInfo.h"
#include "social/feed/CommentData.h"
#include "social/feed/FeedCall.h"
#include "social/homepage/FriendsHomePageController.h"
#include "ugc/SceneLikes.h"
#include "ugc/details/SceneDetailsView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "vehicles/transport/TrackManager.h"

DESCRIBE(SceneDetailsController, brask::uikit::BaseController)

using brask::uikit::EnumViewEvent;
using brask::uikit::UIManager;
using SharedCall::Ask;
using SharedCall::Ignore;

// These two listeners stay when a page closes, while the one for the load size comes and goes with
// the page.
void SceneDetailsController::Init() {
    BaseController::Init();
    instance = this;
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok,
                {this, &SceneDetailsController::SceneLoadComplete});
    Watcher::On(RoomDoors::Opens, {this, &SceneDetailsController::OnDoorOpens});
}

// -- Opening and closing the page ------------------------------------------------------------------------------

void SceneDetailsController::JumpToRefreshScene(const Shared<RoomData>& room, int from) {
    // Kept until the page is open, then reported once and set to 3.
    source = from;
    JudgeToScene(room, {}, {});
}

// Puts the new room in place of the old one. The fields may be filled only after _CloseScene,
// which empties them and drops both callbacks.
void SceneDetailsController::JudgeToScene(const Shared<RoomData>& room, const Callback<>& jump,
                                          const Callback<>& close) {
    GiveUpDownloads();
    _CloseScene(); // that of another room, perhaps hidden: nothing of it may stay
    roomData = room;
    jumpcallback = jump;
    closecallback = close;
    // Runs when GetSceneData has filled sceneDetailInfo and customSceneInfo; the view and the
    // requests below read both.
    auto open = [=, this] {
        OpenScene();
        if (!_detailView)
            return;
        _detailView->SetData(sceneDetailInfo, customSceneInfo);
        PalluPlatformSDK::GetInstance()->ComeInSceneDetail(room, std::exchange(source, 3));
        GetSceneDetailData(room->room_id, {this, &SceneDetailsController::DownLoad});
        if (!offered_) // when the button buys, there is no room to choose
            SetSceneOnline();
        ShowPrice();
    };
    // Wrapped after _CloseScene has moved opened_ on, so it belongs to the new page. Wrapped
    // earlier, it would never run.
    GetSceneData(room->room_id, opened_.IfWanted(open));
}

void SceneDetailsController::OpenScene() {
    if (!UIManager::Open(_detailView, EnumUIView::SceneDetailsView))
        return;
    LoadWatcher::On(LoadWatcher::LoadSizeEvent, {this, &SceneDetailsController::LoadSize});
    _detailView->ListenerViewEvent(EnumViewEvent::OnViewDestroy,
                                   {this, &SceneDetailsController::OnViewDestroyed});
}

// Runs the callback while the page's data is still there, and empties it first so that it can't
// run twice.
void SceneDetailsController::CloseScene() {
    std::exchange(closecallback, {})();
    _CloseScene();
}

// Closing by a tap also stops the downloads, which CloseScene by itself leaves running.
void SceneDetailsController::ClickCloseScene() {
    GiveUpDownloads();
    CloseScene();
}

// Drops closecallback without running it; who wants it run calls CloseScene. It may be called with
// no page open. curgooddata and source are left as they are.
void SceneDetailsController::_CloseScene() {
    // Voids what was made with IfWanted for this page: answers on their way no longer touch the
    // fields emptied below.
    opened_.Next();
    if (_detailView) {
        LoadWatcher::Off(LoadWatcher::LoadSizeEvent, {this, &SceneDetailsController::LoadSize});
        UIManager::Close(_detailView);
    }
    price_.End();
    online_.End();
    Onlineroom_id.clear();
    things_ = nullptr;
    roomData = nullptr;
    sceneDetailInfo = nullptr;
    customScenesData = nullptr;
    customSceneInfo = nullptr;
    offered_ = nullptr;
    // Dropping tougcok also ends a purchase that hasn't been paid for, so the next page can begin
    // its own.
    closecallback = jumpcallback = tougcok = {};
}

void SceneDetailsController::ClearScene() {
    DownLoadController::GetInstance()->TexTureRemoveAllDown();
    _CloseScene();
}

// When something else closes the page, what belongs to it goes, too.
void SceneDetailsController::OnViewDestroyed() {
    if (_detailView)
        _CloseScene();
}

// -- The owner's home page, in front of it ------------------------------------------------------------------------

void SceneDetailsController::JumpTootherMain(const std::string& masterid) {
    if (masterid.empty())
        return;
    // Holds copies of the room and both callbacks, because the fields are emptied when the page
    // closes or another room's takes its place. Coming back, it opens the page again unless it is
    // still there.
    auto back = [=, this, room = roomData, jump = jumpcallback, close = closecallback] {
        if (room && roomData != room) // another room's page has taken its place
            JudgeToScene(room, jump, close);
        SendMessage(GameCustomEvent::EXIT_Message_View);
    };
    FriendsHomePageController::GetInstance()->OpenPageUI(masterid, {this, back}, false);
}

// -- What it shows -------------------------------------------------------------------------------------------------

void SceneDetailsController::GetSceneData(const std::string& room_id, const Callback<>& action) {
    auto refused = [this](const Json& reply) {
        _CloseScene(); // its callback must not wait for the next page
        RoomDoors::SayShut(reply);
    };
    auto take = [=, this](const Json& reply) {
        sceneDetailInfo = engine::FromJson<SceneDetailInfo>(reply["scene_info"]);
        customSceneInfo = engine::FromJson<CustomSceneInfo>(reply["room"]);
        // Half an answer is treated like a refusal, so whatever runs after this can count on both
        // parts.
        if (!sceneDetailInfo || !customSceneInfo) {
            SharedCall::LogMissing(sceneDetailInfo ? "room" : "scene_info");
            return refused(reply);
        }
        Track::TrackManager::GetInstance()->SetRoomroomSceneDetail(reply);
        action();
    };
    Ask(PROTOCOLS::roomroomScene, {{"room_id", room_id}, {"source", "1"}}, opened_.IfWanted(take),
        opened_.IfWanted(refused));
}

// Needs sceneDetailInfo, so it can be called only after GetSceneData has succeeded. Without a
// scene in the answer, or with a refusal, the page stays open and the action doesn't run.
void SceneDetailsController::GetSceneDetailData(const std::string& room_id,
                                                const Callback<>& action) {
    auto take = [=, this](const Json& reply) {
        auto scene = engine::FromJson<CustomScenesData>(reply["scene"]);
        if (!scene)
            return;
        customScenesData = scene;
        GameSceneConfig::CheckSceneDataByCustomData(scene->scene_id, scene, action);
    };
    RefreshSceneProxy::GetCustomScenesData(
        sceneDetailInfo->scene_id, sceneDetailInfo->scene_version, PROTOCOLS::roomroomSceneDetail,
        {{"room_id", room_id}}, opened_.IfWanted(take), &Ignore);
}

// The request goes through online_, which ends with the page; roomData must be set.
void SceneDetailsController::SetSceneOnline() {
    auto show = [this](const List<Shared<RoomOnlineData>>& rooms) {
        if (_detailView)
            _detailView->SetOnline(rooms);
    };
    online_.Ask(PROTOCOLS::roomroomSceneOnline, {{"room_id", std::string(roomData->room_id)}},
                SharedCall::Read("room_list", Callback<List<Shared<RoomOnlineData>>>(this, show)));
}

void SceneDetailsController::SetRoomOnlineId(const std::string& roomid) {
    Onlineroom_id = roomid;
    Log::Info("设置线路:" + roomid);
}

std::string SceneDetailsController::GetSceneId() const {
    return sceneDetailInfo ? std::string(sceneDetailInfo->scene_id) : "";
}

// -- Liking and keeping it -----------------------------------------------------------------------------------------

// A button that is on or off. The server counts 1 as yes and 2 as no.
struct SceneDetailsController::Mark {
    // What the page shows now, 1 or 2.
    int SceneDetailInfo::* now;
    // 0 while nothing is being settled, otherwise what the server last agreed to. It doubles as
    // the sign that a request is on its way.
    int SceneDetailInfo::* agreed;
    // Changes the record at once, without the server; also used to take a refused change back.
    void (*show)(SceneDetailInfo& scene, int now);
    void (*tell)(const SceneDetailInfo& scene, int now, const Callback<bool>& answered);
};

static void ShowLiked(SceneDetailInfo& scene, int now) {
    // Moves the number by the difference between new and old state: 10 likes become 11 when 2
    // turns to 1, and 10 again on the way back. The same state twice changes nothing. The old
    // is_stared is read here, so it must be set afterwards.
    scene.zan_num = std::max(0, scene.zan_num + int(now == 1) - int(scene.is_stared == 1));
    scene.is_stared = now;
}
static void TellLiked(const SceneDetailInfo& scene, int now, const Callback<bool>& answered) {
    // Hands back the number of likes as shown when the request was sent, whatever has been tapped
    // since.
    auto agreed = [answered, likes = scene.zan_num](bool) {
        answered(true);
        return likes;
    };
    SceneLikes::Set(scene.scene_id, now == 1, agreed, [answered] { answered(false); });
}

static void ShowKept(SceneDetailInfo& scene, int now) { scene.is_collect = now; }
static void TellKept(const SceneDetailInfo& scene, int now, const Callback<bool>& answered) {
    FeedCall::Vote(PROTOCOLS::sceneCollect, {{"scene_id", scene.scene_id}, {"type", now}},
                   answered);
}

void SceneDetailsController::SceneDetailDianZan() {
    Turn({&SceneDetailInfo::is_stared, &SceneDetailInfo::agreedStar, &ShowLiked, &TellLiked});
}
void SceneDetailsController::SceneDetailShuoCang() {
    Turn({&SceneDetailInfo::is_collect, &SceneDetailInfo::agreedCollect, &ShowKept, &TellKept});
}

// It shows at once. The server hears of one tap after the other, and whatever it refuses is taken back.
void SceneDetailsController::Turn(const Mark& mark) {
    auto scene = sceneDetailInfo;
    if (!scene) // the page closes in this very frame
        return;
    // Anything but 1 counts as no, also a 0.
    const int before = (*scene).*mark.now == 1 ? 1 : 2;
    mark.show(*scene, before == 1 ? 2 : 1);
    // With a request under way the tap only changes what is shown; the answer's call of Tell finds
    // the difference. Two quick taps from 2: the first shows 1 and sends it, the second shows 2
    // and sends nothing. After the yes to 1, Tell sends 2, and after that agreed is 0 again.
    if (int& agreed = (*scene).*mark.agreed; agreed == 0) {
        agreed = before;
        Tell(mark, scene);
    }
}

void SceneDetailsController::Tell(const Mark& mark, const Shared<SceneDetailInfo>& scene) {
    const int told = (*scene).*mark.now;
    int& agreed = (*scene).*mark.agreed;
    // Server and page are of one mind, so the next tap may start afresh.
    if (told == agreed) {
        agreed = 0;
        return;
    }
    // Copies mark and scene. The mark was a temporary of the tap, long gone when the answer comes,
    // and the scene must outlive a closed page.
    auto answered = [=, this](bool isAgreed) {
        // After a refusal the old state is shown again, unless the user has tapped meanwhile. With
        // two states, that tap has already led back to what was agreed.
        if (isAgreed)
            (*scene).*mark.agreed = told;
        else if ((*scene).*mark.now == told)
            mark.show(*scene, (*scene).*mark.agreed);
        const auto& shown = sceneDetailInfo; // the page may have been opened again meanwhile
        // A page opened again has a record of its own, perhaps loaded before the change. It is
        // brought up to date unless it is settling a tap itself.
        if (isAgreed && shown && shown != scene && shown->scene_id == scene->scene_id &&
            (*shown).*mark.agreed == 0)
            mark.show(*shown, told);
        if (_detailView && shown)
            _detailView->ShowMarks();
        // Comes last, as it compares with the agreed and shown values set above: it either
        // finishes or sends the next change.
        Tell(mark, scene);
    };
    mark.tell(*scene, told, {this, answered});
}

// -- What people say about it --------------------------------------------------------------------------------------

void SceneDetailsController::GetScenePinLunList(const std::string& scene_id,
                                                const Callback<Shared<CircleCommentList>>& action,
                                                int page, int pagesize, const Callback<>& failed) {
    // Each comment is caught up before the caller sees the list; empty entries are skipped but
    // stay in it.
    Callback<Shared<CircleCommentList>> take = [action](const auto& comments) {
        for (const auto& comment : comments->list)
            if (comment)
                comment->CatchUp();
        action(comments);
    };
    // Quiet, so the caller learns of a failure through failed, which gets no reason.
    Ask(
        PROTOCOLS::sceneCommentList,
        {{"scene_id", scene_id}, {"page", page}, {"pageSize", pagesize}},
        SharedCall::Read("comment", take), [failed](const Json&) { failed(); }, Asking::Quiet);
}

// The action gets the comment as the server returned it, not the text that was typed.
void SceneDetailsController::ScenePinLun(const std::string& scene_id, const std::string& content,
                                         const Callback<Shared<CommentData>>& action,
                                         const Callback<>& failed) {
    Ask(PROTOCOLS::sceneComment, {{"scene_id", scene_id}, {"content", content}},
        SharedCall::Read("comment", action), FeedCall::Undone(failed));
}

// Unlike Turn, this neither shows the change first nor remembers it: the caller gets the answer
// and has to keep quick taps apart.
void SceneDetailsController::PinLunDianzan(const std::string& scene_id,
                                           const std::string& comment_id, int type,
                                           const Callback<bool>& answered) {
    FeedCall::Vote(PROTOCOLS::sceneCommentStar,
                   {{"scene_id", scene_id}, {"comment_id", comment_id}, {"type", type}}, answered);
}
