// HangPointRTC: marks where a limb goes while the component editor is open; dragged there, it writes it down.
#pragma once

#include "components/lighting/PTCMoveGameBase.h"
#include "proto/records/TargetBindNode.h"

class HangPointRTC final : public PTCMoveGameBase {
    DESCRIBED(HangPointRTC)

    // Small, and where only the editor's pointer finds it.
    static void Mark(const Ref<Node>& target, const Shared<NodeStructInfo>& info);

    void OnMoveGizmoDragEnd() override;
    void OnRotateGizmoDragEnd() override;

private:
    Shared<NodeStructInfo> targetBindNode;
};
