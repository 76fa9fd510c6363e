#include "core/module/HEventMain.h"

namespace Mox_HL {

PerWorld<std::unordered_map<EventType, HEventMain::Registration>> HEventMain::mTypeEventDic;

void HEventMain::Add(EventType key, const std::type_info& type,
                     const engine::CallbackBase& callback) {
    Registration& registration = (*mTypeEventDic)[key];
    if (!registration.type)
        registration.type = &type;
    if (*registration.type != type) {
        Log::Error(Format("the listeners of {0} take {1}, not {2}", EnumName(key),
                          engine::ReadableName(*registration.type), engine::ReadableName(type)));
        return;
    }
    if (callback)
        registration.AddBase(callback);
}

void HEventMain::Remove(EventType key, const std::type_info& type,
                        const engine::CallbackBase& callback) {
    auto found = mTypeEventDic->find(key);
    if (found != mTypeEventDic->end() && *found->second.type == type)
        found->second.RemoveBase(callback);
}

const HEventMain::Registration* HEventMain::Find(EventType key, const std::type_info& type) {
    auto found = mTypeEventDic->find(key);
    return found != mTypeEventDic->end() && *found->second.type == type ? &found->second : nullptr;
}

} // namespace Mox_HL
