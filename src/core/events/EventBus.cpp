/*
 * Stores listeners by event name and guards the argument types they share. The first Add of a name
 * fixes its type, and Add, Remove and Find then throw on any other. A broadcast gets its chain
 * from Find and walks a copy, so listeners may call Add or Remove meanwhile.
 */
#include "core/events/EventBus.h"

EventTable::EventTable() = default;
EventTable::~EventTable() = default;

bool EventTable::Has(std::string_view name) const { return chains_.contains(name); }

void EventTable::Add(std::string_view name, const std::type_info& type,
                     const engine::CallbackBase& callback) {
    // Checked before the name is entered, so a refused callback leaves no empty chain behind.
    if (!callback)
        throw Error("an empty callback can't listen to " + std::string(name));
    auto [place, isNew] = chains_.emplace(std::string(name));
    Chain& chain = place->second;
    // A name first heard with void(int, int) refuses void(float) from then on.
    if (isNew)
        chain.type = &type;
    else if (*chain.type != type)
        throw Error(
            Format("尝试为事件{0}添加不同类型的委托，当前事件所对应的委托是{1}，要添加的委托是{2}",
                   name, engine::ReadableName(*chain.type), engine::ReadableName(type)));
    chain.AddBase(callback);
}

void EventTable::Remove(std::string_view name, const std::type_info& type,
                        const engine::CallbackBase& callback) {
    auto place = chains_.find(name);
    // Removing from an unknown name does nothing, so Off may be called twice.
    if (place == chains_.end())
        return;
    Chain& chain = place->second;
    if (*chain.type != type)
        throw Error(Format(
            "移除监听错误：尝试为事件{0}移除不同的类型的委托，当前委托类型为{1}，要移除的对象为{2}",
            name, engine::ReadableName(*chain.type), engine::ReadableName(type)));
    chain.RemoveBase(callback);
    // Erasing the name also forgets its type, so the next Add may fix a different one.
    if (chain.IsEmpty())
        chains_.erase(place);
}

// The pointer leads into the table and is good only until the name is erased; Send copies the
// chain at once.
const EventTable::Chain* EventTable::Find(std::string_view name, const std::type_info& type) const {
    auto place = chains_.find(name);
    if (place == chains_.end())
        return nullptr;
    if (*place->second.type != type)
        throw Error(Format("广播事件错误：事件{0}对应委托具有不同的类型", name));
    return &place->second;
}
