// ToolMain: hands out the tool that goes with an object while it is dragged into a scene.
#pragma once

class ToolMain final : public Object {
    DESCRIBED(ToolMain)

    static Ref<ToolMain> Instance() { return instance; } // none outside the editors

    void ClearTool(); // finishes the one in use, if any

private:
    static inline Ref<ToolMain> instance;
};
