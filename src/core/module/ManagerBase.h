// ManagerBase: the base of the managers of games, editors and tools. It sets up and tears down once,
// and hears events in between. Overrides call the base's first.
#pragma once

class ManagerBase : public Behaviour {
    DESCRIBED(ManagerBase)

    void Init();
    void Init(const Any& args);
    void Clear();

    void Created() final { OnAwake(); }
    void PerFrame() final { OnUpdate(); }

protected:
    virtual void OnAwake() {}
    virtual void OnRegEvent() { Listen(true); }
    virtual void OnDisRegEvent() { Listen(false); }
    virtual void Listen(bool /*on*/) {} // all that it hears, in one list: see Hearing
    virtual void OnInit() {}
    virtual void OnInit(const Any&) {}
    virtual void OnUpdate() {}
    virtual void OnClear() {}

    void RegEvent();
    void DisRegEvent();
    bool clear = false;

private:
    bool reg = false;
};
