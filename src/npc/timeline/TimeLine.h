// TimeLine: a line of a scene's timelines: runs its nodes, each after those before it, until none is left. Clips on
// tracks are played by an engine::Timeline.
#pragma once

#include "core/util/Latest.h"
#include "npc/timeline/NodeBase.h"

class TimeLine final : public Object {
    DESCRIBED(TimeLine)
    explicit TimeLine(const Shared<TimeLineData>& lineData);

    Shared<TimeLineData> lineData;
    List<Ref<NodeBase>> nodes;               // without those whose class nobody has
    HDictionary<int, List<int>> preNodeDict; // what leads to each
    bool isStarted = false;
    Map<std::string, Ref<Node>> plotCharacters;  // who appeared in it, by their tids
    Map<std::string, Ref<Node>> cloneCharacters; // who plays them when it is a plot
    Taken taken;                                 // until it ends

    Callback<std::string> ended; // gets its name

    void Start();
    void End();
    void Update();
    std::string Name() const { return lineData->name; }

    Ref<NodeBase> GetNodeById(int id) const;
    List<int> GetNextNodeIds(int id) const { return lineData->nextNodeDict.getDataByKey(id); }
    List<int> GetPreNodeIds(int id) const { return preNodeDict.getDataByKey(id); }
    template <class T>
    bool LeadsTo(int id) const { // whether a node of that kind follows
        return std::ranges::any_of(GetNextNodeIds(id), [this](int next) {
            auto node = GetNodeById(next);
            return node && node.template Is<T>();
        });
    }
    bool LeadsToFlight(int id) const; // of the camera, at once or by an answer
    bool IsReady(int id) const;       // all before it have finished
    void OnNodeEnd(int id, const Any& data);
    void OnNodeGone(); // nothing follows it

    // "player" is the user, and "P1" to "P9" are who plays, where a game knows them. In a plot these are the copies.
    Ref<Node> FindPlotCharacter(const std::string& tid);
    void ForgetCopy(const std::string& tid); // it looks otherwise now; the next one will, too
    Ref<Node> AddPlotCharacter(const std::string& tid, const Ref<Node>& character);
    static inline Ref<Node> (*findPlayer)(int index) = nullptr; // set by the game

protected:
    void Constructed() override;
    void Ending() override;

private:
    Ref<NodeBase> CreateNode(const Shared<NodeData>& record);
    void StartNodes(const List<int>& ids, const Any& data);
    void AtEndOfFrame(const Callback<>& action);
    void HoldUser();
    void EndIfOver();

    Latest run_{this};
    int pending_ = 0; // steps that have ended in this frame
};
