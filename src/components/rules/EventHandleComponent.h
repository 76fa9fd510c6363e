// EventHandleComponent: tells scripts something by a name that the room's maker chose, when people come near or tap.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {

class EventHandleSaveData final : public ComponentData {
    DESCRIBED(EventHandleSaveData)

    Text eventName = "default";
    int triggerid = 0; // a TriggerType
};

} // namespace ObjComponentConfig

class EventHandleComponent final
    : public ComponentUniBase<ObjComponentConfig::EventHandleSaveData> {
    DESCRIBED(EventHandleComponent)

    static bool InitObject(const SavedComponent& saved);
    // By which Watcher has it: the client's own "SceneQuit" ends the room.
    static std::string EventOf(const std::string& eventName) { return "room " + eventName; }

    void Play() override;
    void Stop() override { m_isPlay = false; }
};
