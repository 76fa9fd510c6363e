// UEventDispatcher: an event bus keyed by integers. The registry owns the shared one, whose ids are
// the values of GameCustomEvent; each view has a private one for its own life.
#pragma once

#include <vector>

namespace brask::uikit {

using Listener = Callback<>;
using DataListener = Callback<Any>;

class IEventDispatcher {
public:
    virtual ~IEventDispatcher() = default;

    virtual void Cleanup() = 0;
    virtual bool HasEventType(EnumId id) const = 0;
    virtual bool HasEventType(EnumId id, const Listener& listener) const = 0;
    virtual bool HasEventType(EnumId id, const DataListener& listener) const = 0;
    virtual void RemoveListener(EnumId id) = 0;
    virtual void RemoveListener(EnumId id, const Listener& listener) = 0;
    virtual void RemoveListener(EnumId id, const DataListener& listener) = 0;
    virtual void AddListener(EnumId id, const Listener& listener) = 0;
    virtual void AddListener(EnumId id, const DataListener& listener) = 0;
    virtual void Broadcast(EnumId id) = 0;
    virtual void Broadcast(EnumId id, const Any& data) = 0;
};

// All listeners of an id have one form, with data or without; a broadcast of the other form
// reaches nobody, and is logged.
class UEventDispatcher final : public Object, public IEventDispatcher {
    DESCRIBED(UEventDispatcher)

    // The forms of messages are known even while nobody listens: see MessageForms.h.
    enum class Ids { Own, Messages };
    explicit UEventDispatcher(Ids ids = Ids::Own);
    ~UEventDispatcher() override;

    void Cleanup() override;
    bool HasEventType(EnumId id) const override;
    bool HasEventType(EnumId id, const Listener&) const override { return HasEventType(id); }
    bool HasEventType(EnumId id, const DataListener&) const override { return HasEventType(id); }
    void RemoveListener(EnumId id) override { mEventTable.erase(id); }
    void RemoveListener(EnumId id, const Listener& listener) override;
    void RemoveListener(EnumId id, const DataListener& listener) override;
    void AddListener(EnumId id, const Listener& listener) override;
    void AddListener(EnumId id, const DataListener& listener) override;
    void Broadcast(EnumId id) override;
    void Broadcast(EnumId id, const Any& data) override;

private:
    // At most one of the two holds anything.
    struct Chain {
        Listeners<> plain;
        Listeners<Any> withData;
    };
    void CheckForm(int id, bool withData) const;

    Map<int, Chain> mEventTable;
    Ids ids_;
};

// The ids that an object has bound on the shared bus.
class BoundMessages {
public:
    void Bind(EnumId id, const Listener& listener);
    void Bind(EnumId id, const DataListener& listener);
    void UnBind(EnumId id); // with all listeners of the id, those of others too
    void UnBindAll();
    void Forget() { ids_.clear(); }

private:
    std::vector<int> ids_;
};

} // namespace brask::uikit
