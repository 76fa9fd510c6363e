/*
 * Loads a scene's timeline document, makes a line from each of its records and runs them.
 * StartLoad ends the last scene's lines and asks the server; OnDocument makes the new ones and
 * then does what was wanted meanwhile: playing, the plot lines in early_ and the talk in tapped_.
 * PerFrame updates the lines once something has been started. The lookups by tid, guid and box
 * name read the same document.
 */
#include "npc/timeline/TimeLineManager.h"

#include "components/framework/SceneElement.h"
#include "core/events/MessageTypes.h"
#include "core/events/Watcher.h"
#include "net/http/SharedCall.h"
#include "npc/timeline/TimeLine.h"
#include "npc/timeline/nodes/CameraPathActionNode.h"
#include "npc/timeline/nodes/NpcPathActionNode.h"
#include "npc/timeline/path/CPC_CameraPath.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"

DESCRIBE(TimeLineManager, Singleton<TimeLineManager>)

void TimeLineManager::Created() {
    Singleton::Created();
    Watcher::On(MessageTypes::SceneCreateOk, {this, &TimeLineManager::OnScene});
}
void TimeLineManager::Destroyed() {
    // Without a document LoadData only destroys the lines and makes none.
    linesData = {};
    LoadData();
    Singleton::Destroyed();
}

// -- The document ---------------------------------------------------------------------------------------------------

void TimeLineManager::StartLoad(const std::string& sceneId, bool isAutoPlay,
                                const Shared<RoomData>& room) {
    // Kept even when the next check returns. The same scene isn't asked for twice while it loads,
    // but once loaded it can be loaded again.
    roomData = room;
    Log::Info("timeline StartLoad sceneId:" + sceneId);
    if (sceneId.empty() || (IsLoading && sceneId == sceneId_))
        return;
    // Also empties early_, tapped_ and isWanted_, so what is wanted from here on is meant for the
    // new scene.
    OnEnd();
    linesData = nullptr;
    LoadData(); // lines started from now on belong to the next scene
    isFirstVisit_.reset();
    IsLoading = true;
    sceneId_ = sceneId;
    // A retry that still waits belongs to the load before this one.
    again_.End();
    AskForDocument(isAutoPlay);
}

// None when the scene has none.
static void InitTimeLine(const std::string& sceneid,
                         const Callback<Shared<TimeLinesData>>& callback,
                         const Callback<Json>& refused) {
    auto read = [callback](const Json& reply) { // the document comes as a text
        const std::string text = reply["scene_timeline"].AsText();
        callback(text.empty() ? nullptr : TimeLinesData::Read(text));
    };
    SharedCall::Ask(PROTOCOLS::sceneMineTimeline, {{"scene_id", sceneid}}, Callback<Json>(read),
                    refused, Asking::Quiet | Asking::Regular);
}

void TimeLineManager::AskForDocument(bool isAutoPlay) {
    // Makes answers to earlier requests unwanted, so that a slow one can't replace this scene's
    // document.
    document_.Next();
    auto came = [=, this](const Shared<TimeLinesData>& document) {
        OnDocument(document, isAutoPlay);
    };
    auto refused = [=, this](const Json&) {
        // OnDocument clears IsLoading, so only the first refusal of a load goes through it; later
        // ones just plan the next try.
        if (IsLoading) // ends the last scene's lines
            OnDocument(nullptr, isAutoPlay);
        again_.Later({this, [=, this] { AskForDocument(isAutoPlay); }});
    };
    InitTimeLine(sceneId_, document_.IfWanted(came), document_.IfWanted(refused));
}

void TimeLineManager::OnDocument(const Shared<TimeLinesData>& document, bool isAutoPlay) {
    linesData = document;
    IsLoading = false;
    // The lines have to exist before anything below can start them.
    LoadData();
    if (isAutoPlay || isWanted_)
        OnPlay();
    // early_ and tapped_ are emptied before their names are used, because StartPlotLine and
    // StartTalk put a name back while there is still no document.
    for (const auto& [name, characters] : std::exchange(early_, {}))
        StartPlotLine(name, characters);
    if (!tapped_.empty())
        StartTalk(std::exchange(tapped_, ""));
    OnLoadFinish();
}

void TimeLineManager::LoadData() {
    // The list is already empty when the first line is destroyed, so FindLine no longer gives any
    // of the old ones.
    for (const auto& line : std::exchange(timeLines, {}))
        Destroy(line);
    if (!linesData)
        return;
    for (const auto& data : linesData->lines) {
        auto line = Create<TimeLine>(data);
        line->ended = {this, &TimeLineManager::OnLineEndAction};
        timeLines.push_back(line);
    }
}

// -- Playing ----------------------------------------------------------------------------------------------------------

void TimeLineManager::OnScene() {
    if (roomData)
        OnPlay();
}

void TimeLineManager::OnPlay() {
    Log::Info("timeline加载输出 开始！！");
    isWanted_ = true; // kept, as the document may come later than the scene
    // isWanted_ stays set, and OnDocument calls this again.
    if (!HasDocument())
        return;
    isStarted = true;
    StartTimeLines();
}

void TimeLineManager::StartTimeLines() {
    for (const auto& line : List<Ref<TimeLine>>(timeLines))
        if (line && line->lineData->playOnAwake)
            line->Start();
}

void TimeLineManager::PerFrame() {
    if (!isStarted)
        return;
    // A copy, as a line may lead into another scene.
    for (const auto& line : List<Ref<TimeLine>>(timeLines))
        if (line)
            line->Update();
}

void TimeLineManager::OnEnd() {
    isStarted = isWanted_ = false;
    early_.clear();
    tapped_.clear();
    for (const auto& line : List<Ref<TimeLine>>(timeLines))
        if (line)
            line->End();
    taken.GiveBack();
    // This drops the steps that lines had put off through AtEndOfFrame. They aren't missed, as
    // Start sets pending_ back to 0.
    StopAllRoutines();
}

void TimeLineManager::Clear() {
    OnEnd();
    DestroyNow(&ThisNode()); // now, so that the next request makes a new one
}

// The callback is taken by value: the routine goes on after its caller has returned, when a
// reference might point to nothing.
static Routine CallAtEndOfFrame(Callback<> action) {
    co_await EndOfFrame();
    action();
}
void TimeLineManager::AtEndOfFrame(const Callback<>& action) {
    StartRoutine(CallAtEndOfFrame(action));
}

// -- Single lines -------------------------------------------------------------------------------------------------------

Ref<TimeLine> TimeLineManager::FindLine(const std::string& lineName) const {
    for (const auto& line : timeLines)
        if (line->Name() == lineName)
            return line;
    return {};
}

void TimeLineManager::StartLine(const std::string& lineName) { StartPlotLine(lineName, {}); }

void TimeLineManager::StartTalk(const std::string& lineName) {
    if (HasDocument())
        StartLine(lineName);
    else
        tapped_ = lineName;
}

void TimeLineManager::StartPlotLine(const std::string& lineName,
                                    const Map<std::string, Ref<Node>>& characters) {
    auto line = FindLine(lineName);
    if (!line && !HasDocument()) {
        early_[lineName] = characters;
        return;
    }
    Log::Info("lineName:" + lineName + (line ? " ok!" : "  not exist!"));
    if (!line || line->isStarted)
        return;
    // PerFrame does nothing without this, and a single line may start before OnPlay was called.
    isStarted = true;
    // Before Start, so that nodes which begin at once find these characters and don't search the
    // scene by tid.
    for (const auto& [tid, character] : characters)
        line->AddPlotCharacter(tid, character);
    line->Start();
}

void TimeLineManager::EndLine(const std::string& lineName) {
    // Withdraws a start that still waits for the document.
    early_.erase(lineName);
    if (auto line = FindLine(lineName))
        line->End();
}

// -- What nodes name ------------------------------------------------------------------------------------------------------

Ref<Node> TimeLineManager::GetObjectByTid(const std::string& tid) const {
    if (!linesData || tid.empty())
        return {};
    // idDict leads from guid to tid, so the keys are walked for the reverse. The first guid with
    // this tid decides, even if no object is found for it.
    for (const auto& guid : linesData->idDict.m_base_key())
        if (linesData->idDict[guid] == tid) {
            auto found = FindObjectByGuid(guid);
            Log::Info(Format("timeline lookatid:{0} guid:{1} obj:{2}", tid, guid,
                             found ? found->Name() : ""));
            return found;
        }
    return {};
}

Ref<Node> TimeLineManager::FindObjectByGuid(const std::string& guid) {
    auto element = SceneElement::Find(guid);
    return element ? Ref<Node>(&element->ThisNode()) : Ref<Node>();
}

std::string TimeLineManager::GetTidByGuid(const std::string& guid) const {
    return linesData ? linesData->idDict.getDataByKey(guid) : "";
}

Shared<Mox_HL::ColliderBoxData> TimeLineManager::GetBoxDataByName(
    const std::string& boxName) const {
    if (linesData)
        for (const auto& box : linesData->colliderBoxies)
            if (box->boxName == boxName)
                return box;
    return {};
}

bool TimeLineManager::IsFirstVisit() {
    // RoomSync is asked once and the answer kept until StartLoad resets it, so a change in between
    // isn't seen.
    if (!isFirstVisit_)
        isFirstVisit_ = RoomSync::GetInstance()->GetCameraTimeline() == 1;
    return *isFirstVisit_;
}

static void SetPoints(CPC_CameraPath& path, const auto& points) {
    path.points.clear();
    // Empty entries are skipped, so the path can have fewer points than the data.
    for (const auto& point : points)
        if (point)
            path.points.push_back(point->GetPointByData());
}

void TimeLineManager::SetPathByData(CPC_CameraPath& path,
                                    const CameraPathActionNodeData& data) const {
    path.target = GetObjectByTid(data.lookAtId);
    // False when the tid is empty or nobody is found for it.
    path.lookAtTarget = bool(path.target);
    SetPoints(path, data.points);
}
void TimeLineManager::SetPathByData(CPC_CameraPath& path, const NpcPathActionNodeData& data) {
    // Sets the points only; target and lookAtTarget stay as they were.
    SetPoints(path, data.points);
}
