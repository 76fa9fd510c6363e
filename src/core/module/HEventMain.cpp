/*
 * Keeps one registration for each key: the argument types as a type_info, and the listeners.
 * Adding, removing and sending all compare their types with the registered ones through Fits,
 * which logs a mismatch and refuses it.
 */
#include "core/module/HEventMain.h"

namespace Mox_HL {

PerWorld<std::unordered_map<EventType, HEventMain::Registration>> HEventMain::mTypeEventDic;

// A key keeps the types of its first registration.
static bool Fits(EventType key, const std::type_info& registered, const std::type_info& given) {
    if (registered == given)
        return true;
    Log::Error(Format("the listeners of {0} take {1}, not {2}", EnumName(key),
                      engine::ReadableName(registered), engine::ReadableName(given)));
    return false;
}

void HEventMain::Add(EventType key, const std::type_info& type,
                     const engine::CallbackBase& callback) {
    // Creates the entry if needed, so even an empty callback fixes the types of a new key, though
    // it is not added as a listener.
    Registration& registration = (*mTypeEventDic)[key];
    if (!registration.type)
        registration.type = &type;
    if (Fits(key, *registration.type, type) && callback)
        registration.AddBase(callback);
}

void HEventMain::Remove(EventType key, const std::type_info& type,
                        const engine::CallbackBase& callback) {
    // The entry stays when its last listener leaves, and the key's types with it.
    auto found = mTypeEventDic->find(key);
    if (found != mTypeEventDic->end() && Fits(key, *found->second.type, type))
        found->second.RemoveBase(callback);
}

// Null both for a key nobody has registered, which is not logged, and for other types, which Fits
// logs.
const HEventMain::Registration* HEventMain::Find(EventType key, const std::type_info& type) {
    auto found = mTypeEventDic->find(key);
    bool isHeard = found != mTypeEventDic->end() && Fits(key, *found->second.type, type);
    return isHeard ? &found->second : nullptr;
}

} // namespace Mox_HL
