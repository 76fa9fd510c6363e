// DanStageSettelment: how a stage ended: a bar over each avatar in the DANStageSettlementScene, with place, name and points.
#pragma once

#include "core/module/MoxForm.h"
#include "editor/tools/FollowBar.h"

namespace engine {
class Label;
}
namespace Mox_HL {
class GamePlayer;
}

class DanSettlementBar final : public FollowBar {
    DESCRIBED(DanSettlementBar)

    void ShowInfor(const Mox_HL::GamePlayer& player, int place);

private:
    Ref<engine::Label> rank, name, propnumtext; // from the template
    Ref<Node> icon;                             // on the user's own
};

class DanStageSettelment final : public MoxForm {
    DESCRIBED(DanStageSettelment)

    void OpenForm() override;
    void HideForm() override;

protected:
    void OnUpdate() override;

private:
    void ShowBars();

    Ref<Node> barparent; // from the template
    Ref<DanSettlementBar> baritem;
    List<Ref<DanSettlementBar>> bars;
};
