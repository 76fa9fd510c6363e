/*
 * Runs a graph of nodes: Start begins those that follow id 0, and when a node reports its end, its
 * followers start at the end of that frame, until nothing runs or may go on. pending_ counts the
 * steps put off like this and keeps the line from ending, or letting go of the user, between two
 * of them. In a plot, copies of the characters appear while the originals are hidden. End stops
 * what still runs, gives back what was taken and then tells ended.
 */
#include "npc/timeline/TimeLine.h"

#include "engine/draw/Renderer.h"
#include "npc/timeline/FigureCopy.h"
#include "npc/timeline/TimeLineManager.h"
#include "npc/timeline/TimeLineUtil.h"
#include "npc/timeline/nodes/CameraPathActionNode.h"
#include "npc/timeline/nodes/PlainTriggers.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "ui/mvc/HotUpdateScripts.h"

DESCRIBE(TimeLine, Object)

TimeLine::TimeLine(const Shared<TimeLineData>& data) : lineData(data) {
    const auto& next = lineData->nextNodeDict;
    // Turns the links around: with 1 leading to 3 and 2 leading to 3, node 3 gets the list 1, 2.
    // Sorting the keys keeps these lists from depending on the dictionary's own order.
    auto before = next.m_base_key();
    std::ranges::sort(before);
    for (int id : before)
        for (int after : next[id]) {
            preNodeDict.TryAdd(after, {});
            preNodeDict[after].push_back(id);
        }
}

void TimeLine::Constructed() {
    // A record without a class gets no node, so an id in the links may have none. Whoever calls
    // GetNodeById has to expect that.
    for (const auto& record : lineData->nodes)
        if (auto node = CreateNode(record)) {
            node->timeLine = this;
            node->nodeData = record;
            nodes.push_back(node);
        }
}

Ref<NodeBase> TimeLine::CreateNode(const Shared<NodeData>& record) {
    std::string name = NodeTypeMapper::GetNodeClassName(record->type, record->typeId);
    // The client's own classes come first; only a name unknown there is looked for in
    // HotUpdateScripts.
    if (auto node = engine::CreateNamed<NodeBase>(name))
        return node;
    auto ofScripts = brask::uikit::HotUpdateScripts::CreateObject(name);
    if (!ofScripts.Is<NodeBase>()) {
        Log::Warning("a timeline needs a node that nobody has: " + name);
        DestroyNow(ofScripts);
        return {};
    }
    return ofScripts.As<NodeBase>();
}

void TimeLine::Ending() {
    // Has to come before the nodes are destroyed, as it still calls End and Destroy on them.
    End();
    for (const auto& node : nodes)
        engine::DestroyNow(node);
}

Ref<NodeBase> TimeLine::GetNodeById(int id) const {
    for (const auto& node : nodes)
        if (node->nodeData->id == id)
            return node;
    return {};
}

bool TimeLine::IsReady(int id) const {
    // With nothing before it a node is ready, as all_of holds for an empty list.
    return std::ranges::all_of(GetPreNodeIds(id), [this](int before) {
        auto node = GetNodeById(before);
        // No node: the start, or a kind that this client doesn't know.
        return !node || node->isFinish;
    });
}

bool TimeLine::LeadsToFlight(int id) const {
    // Looks one step ahead, or two when the next node is a TalkTriggerNode: an answer that leads
    // to a flight counts for the talk before it.
    return std::ranges::any_of(GetNextNodeIds(id), [this](int next) {
        auto node = GetNodeById(next);
        return node && (node.Is<CameraPathActionNode>() ||
                        (node.Is<TalkTriggerNode>() && LeadsTo<CameraPathActionNode>(next)));
    });
}

// -- Running ------------------------------------------------------------------------------------------------------

void TimeLine::Start() {
    if (isStarted)
        return;
    isStarted = true;
    // Steps put off in the last run become unwanted, so they can't lower the pending_ that starts
    // again from 0.
    run_.Next();
    pending_ = 0;
    for (const auto& node : nodes)
        node->isFinish = false; // forgets the last run, for nodes that wait for others
    // Without links from 0 there is nothing to run. End comes after isStarted is set, so that
    // ended is told all the same.
    if (!lineData->nextNodeDict.ContainsKey(0))
        return End();
    StartNodes(GetNextNodeIds(0), {});
    HoldUser();
}

// Gives back what was taken from the user while nothing shows, and the line only waits for them to come or to tap.
void TimeLine::HoldUser() {
    if (!isStarted || pending_ > 0) // between two steps it holds on
        return;
    if (std::ranges::none_of(nodes,
                             [](const auto& node) { return node->isStart && node->HoldsUser(); })) {
        taken.GiveBack();
        // Emptied together with what is given back, so that FindPlotCharacter makes a new copy
        // later instead of handing out an old one.
        cloneCharacters.clear();
    } else if (lineData->plotMode) {
        for (auto what : {Taken::Screen, Taken::Controls, Taken::Buttons})
            taken.Take(what);
    }
    if (std::ranges::none_of(nodes, [this](const auto& node) {
            return node->isStart && LeadsToFlight(node->nodeData->id);
        }))
        // Kept for a flight that doesn't come, as the user gave another answer.
        taken.GiveBack(Taken::Camera);
}

void TimeLine::StartNodes(const List<int>& ids, const Any& data) {
    // Nodes of chance are only gathered in this loop. Afterwards one of them at most is drawn by
    // its weight and started, without the data that the others get.
    List<Ref<RandomTriggerNode>> chances;
    for (int id : ids) {
        auto node = GetNodeById(id);
        if (!node)
            continue;
        if (auto chance = node.As<RandomTriggerNode>())
            chances.push_back(chance);
        else
            node->Start(data);
    }
    std::vector<float> weights;
    for (const auto& chance : chances)
        weights.push_back(chance->Weight());
    for (int chosen : TimeLineUtil::WeightRandom(weights, chances.empty() ? 0 : 1))
        chances[std::size_t(chosen)]->Start();
}

void TimeLine::Update() {
    if (!isStarted)
        return;
    for (const auto& node : nodes)
        node->Update();
}

// Puts off changes, as the nodes may be being walked through now.
void TimeLine::AtEndOfFrame(const Callback<>& action) {
    if (!isStarted)
        return;
    // Counted at once and taken off when the step runs. If two nodes end in one frame it is 2; the
    // first step leaves 1, so neither HoldUser nor EndIfOver acts before the second has run.
    ++pending_;
    auto goOn = [=, this] {
        // End doesn't advance run_, so a step from before it can still arrive here.
        if (!isStarted)
            return;
        --pending_;
        action();
        HoldUser();
    };
    TimeLineManager::GetInstance()->AtEndOfFrame(run_.IfWanted(goOn));
}

static bool Runs(const Ref<NodeBase>& node) { return node->isStart; }

void TimeLine::OnNodeEnd(int id, const Any& data) {
    AtEndOfFrame([=, this] {
        if (auto next = GetNextNodeIds(id); !next.empty()) {
            StartNodes(next, data);
            EndIfOver(); // the next nodes may wait for one that has given up
        } else if (pending_ == 0 && std::ranges::none_of(nodes, &Runs)) {
            // With no followers only running nodes keep the line alive; MayGoOn isn't asked here,
            // unlike in EndIfOver.
            End();
        }
    });
}

void TimeLine::OnNodeGone() { AtEndOfFrame({this, &TimeLine::EndIfOver}); }

void TimeLine::EndIfOver() {
    if (pending_ == 0 && std::ranges::none_of(nodes, [](const auto& node) {
            return node->isStart || node->MayGoOn();
        }))
        End();
}

void TimeLine::End() {
    if (!isStarted)
        return;
    // Cleared before the nodes are ended: an End or OnNodeEnd that they call in turn then returns
    // without doing anything.
    isStarted = false;
    for (const auto& node : nodes) {
        if (!node) // gone when the client ends
            continue;
        if (node->isStart)
            node->End();
        // Also for nodes that never ran. The list itself is kept, as the next Start uses it again.
        node->Destroy();
    }
    taken.GiveBack();
    plotCharacters.clear();
    cloneCharacters.clear();
    ended(Name());
}

// -- Who appears in it -----------------------------------------------------------------------------------------------

static Ref<Node> Original(const std::string& tid) {
    if (tid == "player")
        return OwnPlayer() ? Ref<Node>(&OwnPlayer()->ThisNode()) : Ref<Node>();
    // "P1" asks for index 0 and "P9" for index 8.
    if (tid.size() == 2 && tid[0] == 'P' && tid[1] >= '1' && tid[1] <= '9')
        return TimeLine::findPlayer(tid[1] - '1');
    return TimeLineManager::GetInstance()->GetObjectByTid(tid);
}

Ref<Node> TimeLine::FindPlotCharacter(const std::string& tid) {
    // A copy comes first, then who appeared already, then the original. An entry whose object is
    // gone counts as missing, so the search goes on.
    if (const auto* copy = cloneCharacters.Get(tid); copy && *copy)
        return *copy;
    const auto* known = plotCharacters.Get(tid);
    auto found = known && *known ? *known : Original(tid);
    // None until their figure is there: people come later than the scene.
    bool isWhole = found && found->GetBelow<engine::Renderer>(Inactive::Include);
    return isWhole ? AddPlotCharacter(tid, found) : Ref<Node>();
}

Ref<Node> TimeLine::AddPlotCharacter(const std::string& tid, const Ref<Node>& character) {
    plotCharacters[tid] = character;
    // The original is remembered in either case; in a plot the caller gets the copy, and so do
    // later calls of FindPlotCharacter.
    if (!lineData->plotMode || !character)
        return character;
    auto copy = CopyFigure(*character);
    cloneCharacters[tid] = copy;
    taken.Own(copy);
    taken.Hide(character);
    return copy;
}

void TimeLine::ForgetCopy(const std::string& tid) {
    const auto* copy = cloneCharacters.Get(tid);
    if (!copy)
        return;
    Destroy(*copy);
    // plotCharacters keeps the original, so the next FindPlotCharacter copies it anew, as it looks
    // by then.
    cloneCharacters.erase(tid);
    if (auto original = plotCharacters[tid])
        original->SetActive(true);
}
