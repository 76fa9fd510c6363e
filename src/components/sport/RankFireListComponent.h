// RankFireListComponent: the board beside a hoop with the best who played there. A tap shows all of them.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"
#include "net/http/UntilThere.h"

class RankSyncHttp;

namespace ObjComponentConfig {
class RankFireListSaveData final : public ComponentData {
    DESCRIBED(RankFireListSaveData)
};
} // namespace ObjComponentConfig

class RankFireListComponent final
    : public ComponentUniBase<ObjComponentConfig::RankFireListSaveData> {
    DESCRIBED(RankFireListComponent)

    void InitComplete() override;
    void Play() override;
    void Stop() override { m_isPlay = false; }

    // Brings it up to date.
    void BasketBallRank(const Callback<Shared<RankSyncHttp>>& callback = {});
    void BasketBallPlay(int score); // a round is over

private:
    UntilThere best_{this};
};
