// ToolMain: hands out the tool that carries a thing from the catalogue into a place. There is one at a time.
//
//   ToolMain::Instance()->GetTool(build); // it follows the finger now
//   ToolMain::Instance()->ClearTool();    // it is let go
#pragma once

#include "core/module/ManagerBase.h"

class BuildObject;
class ToolObject;

class ToolMain final : public ManagerBase {
    DESCRIBED(ToolMain)

    static Ref<ToolMain> Instance(); // made when it is asked for

    Ref<ToolObject> GetTool(const Ref<BuildObject>& toolitem);
    void ClearTool(); // finishes the one in use, if any
    void ToolClear(); // drops it: its thing goes as well

protected:
    void OnAwake() override { *instance = this; }
    void OnUpdate() override;

private:
    static inline PerWorld<Ref<ToolMain>> instance;
    Ref<ToolObject> toolObject;
};
