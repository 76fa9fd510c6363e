// TimeLineManager: what happens in the room by itself, step by step, as its scene tells: see TimeLinesData. The
// server has the document of each scene; the local one takes it from localserver/timelines.
//
//   auto story = TimeLineManager::GetInstance();
//   story->StartLine("welcome");
//   story->OnLineEnd.Add({this, &Guide::OnLine}); // with its name
#pragma once

#include "core/Singleton.h"
#include "core/timers/Retry.h"
#include "core/util/Latest.h"
#include "npc/timeline/Taken.h"
#include "npc/timeline/TimeLinesData.h"

class CameraPathActionNodeData;
class CPC_CameraPath;
class NpcPathActionNodeData;
class RoomData;
class TimeLine;

class TimeLineManager final : public Singleton<TimeLineManager> {
    DESCRIBED(TimeLineManager)

    // Asks for the lines of a scene. They begin with it, or at once with `isAutoPlay`.
    void StartLoad(const std::string& sceneId, bool isAutoPlay, const Shared<RoomData>& roomData);
    void OnPlay(); // starts those that begin by themselves
    void OnEnd();  // until the next OnPlay
    void Clear();  // ends them, and knows of none any more

    void StartLine(const std::string& lineName); // once the document is there
    void StartTalk(const std::string& lineName); // by a tap: of those before the document, the last
    // With these characters, by their tids.
    void StartPlotLine(const std::string& lineName, const Map<std::string, Ref<Node>>& characters);
    void EndLine(const std::string& lineName);
    bool HasLine(const std::string& lineName) const { return bool(FindLine(lineName)); }
    Listeners<std::string> OnLineEnd;
    Listeners<> OnLoadFinish; // with or without a document
    bool IsLoading = false;

    // -- For nodes ----------------------------------------------------------------------------------------------------
    Ref<Node> GetObjectByTid(const std::string& tid) const;
    static Ref<Node> FindObjectByGuid(const std::string& guid);
    std::string GetTidByGuid(const std::string& guid) const; // "" for none
    Shared<Mox_HL::ColliderBoxData> GetBoxDataByName(const std::string& boxName) const;
    bool IsFirstVisit(); // for all lines, though the room tells it once
    void SetPathByData(CPC_CameraPath& path, const CameraPathActionNodeData& data) const;
    static void SetPathByData(CPC_CameraPath& path, const NpcPathActionNodeData& data);

    void OnLineEndAction(const std::string& lineName) { OnLineEnd(lineName); }
    void AtEndOfFrame(const Callback<>& action);

    Shared<TimeLinesData> linesData; // none: no document
    List<Ref<TimeLine>> timeLines;
    Shared<RoomData> roomData;
    bool isStarted = false;
    Taken taken; // until OnEnd, whichever line has taken it

protected:
    void Created() override;
    void Destroyed() override;
    void PerFrame() override;

private:
    bool HasDocument() const { return linesData && !IsLoading; } // refused, it is asked for again
    void OnScene();
    void AskForDocument(bool isAutoPlay);
    void OnDocument(const Shared<TimeLinesData>& document, bool isAutoPlay);
    void LoadData();
    void StartTimeLines();
    Ref<TimeLine> FindLine(const std::string& lineName) const;

    Latest document_{this};
    Retry again_{this, 1};
    std::string sceneId_;
    bool isWanted_ = false;                               // as soon as there is a document
    Map<std::string, Map<std::string, Ref<Node>>> early_; // lines that were started before that
    std::string tapped_;                                  // a talk, too
    std::optional<bool> isFirstVisit_;
};
