// NodeBase: a step of a timeline. An action does something and then calls End; a trigger waits for something.
//
//   void DelayActionNode::OnStart(const Any&) {
//       DelaySec(About<DelayActionNodeData>().time, {this, [this] { End(); }});
//   }
//
// What goes wrong ends it: with Fail the line goes on, as without a sound or an effect; with GiveUp nothing follows, as
// when something wasn't paid. What a node takes from the user, or makes, it puts into `taken`, and its routines start
// with StartRoutine: both end with it, whatever ends it.
#pragma once

#include "core/util/Latest.h"
#include "npc/timeline/Taken.h"
#include "npc/timeline/TimeLinesData.h"

class TimeLine;

class NodeBase : public Object {
    DESCRIBED(NodeBase)
    Ref<TimeLine> timeLine;
    Shared<NodeData> nodeData;
    bool isStart = false;  // runs, and keeps its line from ending
    bool isFinish = false; // has run

    // `data` is what the node before it ended with: see TalkActionNode.
    void Start(const Any& data = {});
    void Update();
    void End(const Any& data = {}); // the nodes that follow it start at the end of this frame
    void Destroy();                 // its line has ended

    // While none of those runs that do, the line gives all back that it took from the user.
    virtual bool HoldsUser() const { return true; }
    virtual bool MayGoOn() const { return false; } // though it doesn't run: after a tap

    virtual void OnStart(const Any&) {}
    virtual void OnUpdate(const Any&) {} // each frame while it runs
    virtual void OnEnd(const Any&) {}
    virtual void OnDestroy() {}

    void DelayFrame(const Callback<>& action); // to the end of this frame
    void DelaySec(float seconds, const Callback<>& action);

protected:
    template <class D>
    const D& About() const { // its record
        return dynamic_cast<const D&>(*nodeData);
    }
    virtual void Fail(const std::string& why); // also after an error
    void GiveUp(const std::string& why = "");
    Routine StartRoutine(Routine routine);
    // For answers: one that comes after the node has ended, or in its next run, is left out.
    template <class F>
    auto Now(F answer) const {
        return run_.IfWanted(answer);
    }

    Taken taken;

private:
    void Stop();
    void Try(const std::function<void()>& step);
    Routine Guarded(Routine routine);
    std::string Where() const; // for the log

    Latest run_{this};
    std::vector<Routine> routines_;
};

class ActionNodeBase : public NodeBase {
    DESCRIBED(ActionNodeBase)
};
