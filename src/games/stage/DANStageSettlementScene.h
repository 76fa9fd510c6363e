// DANStageSettlementScene: where the players of a stage stand side by side at its end, best first, with a camera of its own.
#pragma once

#include "core/module/ManagerBase.h"

namespace engine {
class Camera;
}

class DANStageSettlementScene final : public ManagerBase {
    DESCRIBED(DANStageSettlementScene)

    static void InitEntity(); // once
    static Ref<DANStageSettlementScene> Instance() {
        return *instance;
    } // none while it isn't there

    void Stand(Node& avatar, int place, int players) const; // from 0 on

protected:
    void OnInit() override;
    void OnClear() override;

private:
    static inline PerWorld<Ref<DANStageSettlementScene>> instance;
    Ref<Node> Players; // from the template
};
