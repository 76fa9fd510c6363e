// PlotSellTriggerComponent: knows the plots of a scene. Once somebody comes near, it asks for them, and puts up the homes
// on those that are sold.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"
#include "components/plots/PlotSellSceneGroundData.h"
#include "core/events/Watcher.h"

namespace ObjComponentConfig {
class PlotSellTriggerSaveData final : public ComponentData {
    DESCRIBED(PlotSellTriggerSaveData)
};
} // namespace ObjComponentConfig

class PlotSellTriggerComponent final
    : public ComponentUniBase<ObjComponentConfig::PlotSellTriggerSaveData> {
    DESCRIBED(PlotSellTriggerComponent)
    using Plot = Shared<PlotSellSceneGroundData>;

    static constexpr Event<Plot> refreshModelPlotSell{"refreshModelPlotSell"}; // its home changed

    static bool InitObject(const SavedComponent& saved);
    static List<Plot> GetGroundData(); // of the scene; empty until they are there

    void InitComplete() override;
    void Play() override;
    void InitMdoel(const Plot& plot);

protected:
    void Destroyed() override;

private:
    struct Facade {
        std::string wears; // "": nothing stands there, nor comes
        Ref<Node> model;
    };
    bool isHttp = false;
    List<Plot> plotSells;
    Map<std::string, Facade> models; // by the plots' ids
    Ref<Node> homes_;
};
