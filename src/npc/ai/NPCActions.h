// NPCActions: what people of a scene do in the trees of content/behaviours.
#pragma once

#include "core/util/Latest.h"
#include "engine/behaviour/Task.h"
#include "npc/ai/NPCController.h"

// Any of these clips, to its end.
class NPCPlayAniAction final : public engine::Task {
    DESCRIBED(NPCPlayAniAction)
    void OnAwake() override;
    void OnStart() override;
    Status OnUpdate() override;
    void OnEnd() override;

    List<Text> anilist;
    bool IsLoop = false; // kept, not used

private:
    void OnClip(const Shared<engine::Clip>& clip);

    Ref<NPCController> controller;
    bool playing = false;
    Latest clip_{this};
    float left_ = 0; // seconds, once it plays
};

class NPCTalkAction final : public engine::Task {
    DESCRIBED(NPCTalkAction)
    void OnStart() override;
    Status OnUpdate() override;

    Text content; // for the log

private:
    float left_ = 0;
};

// A step on their path.
class NPCPartolAction final : public engine::Task {
    DESCRIBED(NPCPartolAction)
    void OnAwake() override;
    void OnStart() override;
    Status OnUpdate() override;

    float speed = 3;
    Vector3 targetPos;

private:
    bool FindNext();

    Ref<NPCController> controller;
    bool goes_ = false; // to `targetPos`
};

// The effects that were bound to an element.
class NPCEffectAction final : public engine::Task {
    DESCRIBED(NPCEffectAction)
    void OnStart() override;

    engine::Variable<std::string> guid;
};

class NPCRotateActioin final : public engine::Task {
    DESCRIBED(NPCRotateActioin)
    Status OnUpdate() override;

    float rotateSpeed = 3; // degrees a second
};

// Both are for people only, not for robots.
class NPCActioning final : public engine::Task {
    DESCRIBED(NPCActioning)
    Status OnUpdate() override { return RobotType ? Status::Failure : Status::Success; }

    engine::Variable<bool> RobotType;
};
class NPCDancerAction final : public engine::Task {
    DESCRIBED(NPCDancerAction)
    void OnAwake() override;
    Status OnUpdate() override;

    engine::Variable<bool> RobotType;

private:
    std::string told_; // to the log
};

// Only tells the log.
class PlayActionClick final : public engine::Task {
    DESCRIBED(PlayActionClick)
    Status OnUpdate() override;

    engine::Variable<std::string> RobotType;
};

// Names that trees may have for what does nothing yet.
class NPCDJExitAction final : public engine::Task {
    DESCRIBED(NPCDJExitAction)
};
class NPCDjingActionList final : public engine::Task {
    DESCRIBED(NPCDjingActionList)
};
class NPCNearBubble final : public engine::Task {
    DESCRIBED(NPCNearBubble)
};
class NPCNearGreet final : public engine::Task {
    DESCRIBED(NPCNearGreet)
};
