// IPriorityLoad: a component that can be started and stopped. The avatar keeps those it uses.
#pragma once

class IPriorityLoad {
public:
    virtual ~IPriorityLoad() = default;
    virtual void Play() = 0;
    virtual void Stop() = 0;

    Callback<bool> callbackComplete;
};
