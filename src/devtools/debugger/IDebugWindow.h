// IDebugWindow: what a tab of the debugger shows.
#pragma once

namespace brask {

class IDebugWindow {
public:
    virtual ~IDebugWindow() = default;
    virtual void Init() = 0; // with the debugger, long before it opens
    virtual void Show() = 0;
    virtual void Exit() = 0;
    virtual void DrawWindow() = 0; // every frame while its tab is open
};

// Stands on the tab's page in the debugger's template.
class BaseDebugWindow : public Behaviour, public IDebugWindow {
    DESCRIBED(BaseDebugWindow)

    void Init() override {}
    void Show() override { ThisNode().SetActive(true); }
    void Exit() override {}
    void DrawWindow() override {}
};

} // namespace brask
