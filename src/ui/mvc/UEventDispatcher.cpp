/*
 * Delivers events by id. Each id has a chain of listeners, all with data or all without, as
 * AddListener refuses a mix. Broadcast first has CheckForm log a form that doesn't fit, then calls
 * only the listeners of the form that was sent. BoundMessages works on the shared bus for one
 * owner and notes the ids that it binds, so that UnBindAll can release them together.
 */
#include "ui/mvc/UEventDispatcher.h"

#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/MessageForms.h"

#include <algorithm>

namespace brask::uikit {

DESCRIBE(UEventDispatcher, Object)

UEventDispatcher::UEventDispatcher(Ids ids) : ids_(ids) {}
UEventDispatcher::~UEventDispatcher() = default;

void UEventDispatcher::Cleanup() { mEventTable.clear(); }

bool UEventDispatcher::HasEventType(EnumId id) const { return mEventTable.contains(int(id)); }

void UEventDispatcher::AddListener(EnumId id, const Listener& listener) {
    Chain& chain = mEventTable[id];
    // Thrown before anything is added, so the listeners already there stay as they were.
    if (listener && !chain.withData.IsEmpty())
        throw Error(Format("the listeners of event {0} take data", int(id)));
    chain.plain.Add(listener);
}

void UEventDispatcher::AddListener(EnumId id, const DataListener& listener) {
    Chain& chain = mEventTable[id];
    if (listener && !chain.plain.IsEmpty())
        throw Error(Format("the listeners of event {0} take no data", int(id)));
    chain.withData.Add(listener);
}

void UEventDispatcher::RemoveListener(EnumId id, const Listener& listener) {
    auto found = mEventTable.find(id);
    if (found == mEventTable.end())
        return;
    found->second.plain.Remove(listener);
    if (found->second.plain.IsEmpty()) // `plain` is empty, too, when the listeners take data
        mEventTable.erase(found);
}

void UEventDispatcher::RemoveListener(EnumId id, const DataListener& listener) {
    auto found = mEventTable.find(id);
    if (found == mEventTable.end())
        return;
    found->second.withData.Remove(listener);
    // An id without listeners leaves the table, so HasEventType says no again and the next
    // listener may take the other form.
    if (found->second.withData.IsEmpty())
        mEventTable.erase(found);
}

// Logs a broadcast whose form no listener has: somebody's page wouldn't open.
void UEventDispatcher::CheckForm(int id, bool withData) const {
    auto found = mEventTable.find(id);
    bool isHeard = found != mEventTable.end();
    bool wantsData = isHeard && !found->second.withData.IsEmpty();
    bool wantsNone = isHeard && !found->second.plain.IsEmpty();
    // The lists of MessageForms hold ids of GameCustomEvent, so they are asked only on a bus of
    // messages, and only when no listener shows the form.
    if (ids_ == Ids::Messages && !wantsData && !wantsNone) {
        wantsData = FormOfMessage(id) == MessageForm::WithData;
        wantsNone = FormOfMessage(id) == MessageForm::Plain;
    }
    // Game_Entry sent without data while nobody listens: wantsData is true and an error is logged.
    // A Free message leaves both flags false and passes. Either way the broadcast goes on.
    if (withData ? wantsNone : wantsData)
        Log::Error(Format(withData ? "message {0} ({1}) was sent with data, but takes none"
                                   : "message {0} ({1}) was sent without the data that it takes",
                          id, EnumName(static_cast<GameCustomEvent>(id))));
}

void UEventDispatcher::Broadcast(EnumId id) {
    CheckForm(id, false);
    if (auto found = mEventTable.find(id); found != mEventTable.end()) {
        auto listeners = found->second.plain; // a copy: a listener may change the table
        listeners();
    }
}

void UEventDispatcher::Broadcast(EnumId id, const Any& data) {
    CheckForm(id, true);
    if (auto found = mEventTable.find(id); found != mEventTable.end()) {
        // Copied here too: a listener that removes itself may erase the entry that `found` points
        // to.
        auto listeners = found->second.withData;
        listeners(data);
    }
}

// Keeps an id once, however many listeners are bound to it, so UnBindAll releases it once.
static void Record(std::vector<int>& ids, int id) {
    if (std::find(ids.begin(), ids.end(), id) == ids.end())
        ids.push_back(id);
}

void BoundMessages::Bind(EnumId id, const Listener& listener) {
    Record(ids_, id);
    Emvc::Inst()->EventBus()->AddListener(id, listener);
}

void BoundMessages::Bind(EnumId id, const DataListener& listener) {
    Record(ids_, id);
    Emvc::Inst()->EventBus()->AddListener(id, listener);
}

void BoundMessages::UnBind(EnumId id) {
    std::erase(ids_, int(id));
    Emvc::Inst()->EventBus()->RemoveListener(id);
}

void BoundMessages::UnBindAll() {
    // The list is emptied before the loop, so it can't change under it, and a second call does
    // nothing.
    for (int id : std::exchange(ids_, {}))
        Emvc::Inst()->EventBus()->RemoveListener(id);
}

} // namespace brask::uikit
