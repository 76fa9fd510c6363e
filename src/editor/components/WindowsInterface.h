// WindowsInterface: a window of the component editor of which one is open at a time; see DecComponentTotal::PopWindows.
#pragma once

class WindowsInterface {
public:
    virtual ~WindowsInterface() = default;
    virtual void Exit() = 0;
};
