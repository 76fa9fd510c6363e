/*
 * Shows icons at a plot's board while the user is near: one to buy an unsold plot, or one to open
 * and one to like the home on a sold one. Play finds the plot in the list of
 * PlotSellTriggerComponent and shows the icons, and Stop hides them. Taps open the plot's page or
 * send a like. The two events then refresh the boards, which hold the same plot record as that
 * list.
 */
#include "components/plots/PlotSellBoardComponent.h"

#include "components/framework/SceneElement.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "ugc/SceneLikes.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/ScriptPages.h"

DESCRIBE(PlotSellBoardComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(PlotSellSaveData, ComponentData,
         FIELDS(groundId, buyIconPos, homeIconPos, pointGoodIconPos, buyIconPath, buyIconName,
                homeIconPath, homeIconName, pointGoodSurePath, pointGoodSureName,
                pointGoodCanclePath, pointGoodCancleName))
}

void PlotSellBoardComponent::InitComplete() {
    Watcher::On(ClickGoodPlotSell, {this, &PlotSellBoardComponent::RefreshClickGoodNum});
    Watcher::On(BuySurePlotSell, {this, &PlotSellBoardComponent::BuySurePlotSellEvent});
}

// -- Its icons -------------------------------------------------------------------------------------------------------

void PlotSellBoardComponent::Play() {
    isNear_ = true;
    // The first plot with the board's id is kept, so later calls don't search again. While the
    // list is still empty nothing is found, and the next Play tries once more.
    if (!m_plotSellSceneGroundData)
        for (const Plot& plot : PlotSellTriggerComponent::GetGroundData())
            if (plot->ground_id == data->groundId && !m_plotSellSceneGroundData)
                m_plotSellSceneGroundData = plot;
    if (!m_plotSellSceneGroundData)
        return;
    // Hidden first, so that a board whose plot was just sold loses its buy icon when Play runs
    // again.
    for (const auto& [name, icon] : dicIcons)
        icon->Group_Hide();
    if (m_plotSellSceneGroundData->sold == 0)
        return Show("buyIcon", data->buyIconPos, data->buyIconPath, "cart",
                    {this, &PlotSellBoardComponent::OpenPlot});
    Show("homeIcon", data->homeIconPos, data->homeIconPath, "home",
         {this, &PlotSellBoardComponent::OpenPlot});
    ShowLike();
}
void PlotSellBoardComponent::Stop() {
    isNear_ = false;
    for (const auto& [name, icon] : dicIcons)
        icon->Group_Hide();
}

void PlotSellBoardComponent::Show(const char* name, Vector3 place, const std::string& picture,
                                  const char* otherwise, const Callback<bool, Icon>& tapped) {
    // A new name gets an empty entry, which is filled once. Later calls only show the icon again,
    // so their place, picture and callback have no effect.
    Icon& icon = dicIcons[name];
    bool isNet = !picture.empty();
    if (!icon) {
        auto anchor = Create<Node>(name, &ThisNode());
        anchor->SetLocalPosition(place);
        icon = ScreenUIIconSet2::Init(selement()->guid + name, anchor, &ThisNode(),
                                      isNet ? picture : otherwise, tapped, {.isNet = isNet});
    }
    icon->Group_Show();
}

void PlotSellBoardComponent::ShowLike() {
    const auto& home = m_plotSellSceneGroundData->home;
    if (!home)
        return;
    bool isLiked = home->is_stared == 1;
    const std::string picture = isLiked ? data->pointGoodSurePath : data->pointGoodCanclePath;
    const char* otherwise = isLiked ? "like-on" : "like";
    Show("goodIcon", data->pointGoodIconPos, picture, otherwise,
         {this, &PlotSellBoardComponent::ClickGoodEventHandle});
    // Show keeps the picture an icon was made with, so a changed like has to be drawn here.
    if (auto image = dicIcons["goodIcon"]->ThisNode().FindDeep("Image"))
        ScreenIcon::ScreenSprit(picture.empty() ? otherwise : picture, !picture.empty(), image);
}

void PlotSellBoardComponent::RefreshClickGoodNum(const Plot& plot) {
    // Other boards hear the event too. Without these checks the like icon would also appear at
    // boards the user has left.
    if (plot == m_plotSellSceneGroundData && isNear_)
        ShowLike();
}
void PlotSellBoardComponent::BuySurePlotSellEvent(const Plot& plot) {
    if (plot == m_plotSellSceneGroundData && isNear_)
        Play();
}

// -- Taps ------------------------------------------------------------------------------------------------------------

void PlotSellBoardComponent::OpenPlot(bool, const Icon&) {
    if (ScriptPages::MayOpen(GameCustomEvent::PlotSellView_Open))
        SendMessage(GameCustomEvent::PlotSellView_Open, Ref<PlotSellBoardComponent>(this));
}

void PlotSellBoardComponent::ClickGoodEventHandle(bool, const Icon&) {
    const auto home = m_plotSellSceneGroundData->home;
    // The home is checked first, so a plot without one doesn't raise the flag. Once it is up,
    // further taps are dropped until an answer lowers it.
    if (!home || std::exchange(stateClickHanld, true))
        return;
    // Holds the home and the plot themselves, so a late answer still updates them and reaches
    // other listeners when this board is gone.
    auto keep = [self = Ref(this), home, plot = m_plotSellSceneGroundData](bool likes) {
        if (self)
            self->stateClickHanld = false;
        home->is_stared = likes;
        // Never below 0: from 4 a like gives 5, and from 0 a withdrawn like stays at 0.
        home->zan_num = std::max(0, home->zan_num + (likes ? 1 : -1));
        Watcher::Dispatch(ClickGoodPlotSell, plot);
        return home->zan_num;
    };
    // Asks for the opposite of the present state. The last callback only lowers the flag and
    // leaves the home as it was.
    SceneLikes::Set(home->scene_id, home->is_stared != 1, keep,
                    {this, [this] { stateClickHanld = false; }});
}
