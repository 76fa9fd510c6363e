// PlotSellBoardComponent: the board on a plot. Near it one may buy the plot, or visit and like the home that stands there.
#pragma once

#include "components/plots/PlotSellTriggerComponent.h"

class ScreenUIIconSet2;

namespace ObjComponentConfig {

class PlotSellSaveData final : public ComponentData {
    DESCRIBED(PlotSellSaveData)

    Text groundId;
    Vector3 buyIconPos, homeIconPos, pointGoodIconPos;
    Text buyIconPath, buyIconName, homeIconPath, homeIconName; // the names are the editor's
    Text pointGoodSurePath, pointGoodSureName, pointGoodCanclePath, pointGoodCancleName;
};

} // namespace ObjComponentConfig

class PlotSellBoardComponent final : public ComponentUniBase<ObjComponentConfig::PlotSellSaveData> {
    DESCRIBED(PlotSellBoardComponent)
    using Plot = Shared<PlotSellSceneGroundData>;
    using Icon = Ref<ScreenUIIconSet2>;

    static constexpr Event<Plot> ClickGoodPlotSell{"ClickGoodPlotSell"}; // liked, or no longer
    static constexpr Event<Plot> BuySurePlotSell{"BuySurePlotSell"};     // sold

    void InitComplete() override;
    void Play() override;
    void Stop() override;
    void Offer() override { Play(); }
    const Plot& Ground() const { return m_plotSellSceneGroundData; }

    void ClickGoodEventHandle(bool state, const Icon& icon);

private:
    void Show(const char* name, Vector3 place, const std::string& picture, const char* otherwise,
              const Callback<bool, Icon>& tapped);
    void ShowLike();
    void OpenPlot(bool state, const Icon& icon);
    void RefreshClickGoodNum(const Plot& plot);
    void BuySurePlotSellEvent(const Plot& plot);

    Plot m_plotSellSceneGroundData;
    Map<std::string, Icon> dicIcons;
    bool isNear_ = false;
    bool stateClickHanld = false; // the server hasn't answered the last tap
};
