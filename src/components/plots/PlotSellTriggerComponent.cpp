/*
 * Asks for the plots of the current room, keeps them for the boards and puts the homes' models in
 * place. Play sends the request, and its answer goes through InitMdoel plot by plot before
 * OfferAll calls the boards, which read the list with GetGroundData. The event
 * refreshModelPlotSell runs InitMdoel again for a single plot. `models` remembers the look wanted
 * on a plot, so that loads which come too late can be told apart.
 */
#include "components/plots/PlotSellTriggerComponent.h"

#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoader.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "net/http/SharedCall.h"
#include "room/RoomSync.h"

DESCRIBE(PlotSellSceneGroundHomeData, Record,
         FIELDS(master, room_id, room_name, room_icon, room_desc, scene_id, zan_num, visit_num,
                is_stared, expire, facade_id, facade_model))
DESCRIBE(PlotSellSceneGroundData, Record,
         FIELDS(ground_id, scene_id, ground_name, ground_icon, ground_desc, ground_pos, sell_jb,
                sell_jb_origin, sell_zs, sell_zs_origin, sold, home))
DESCRIBE(PlotSellTriggerComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(PlotSellTriggerSaveData, ComponentData)
}

bool PlotSellTriggerComponent::InitObject(const SavedComponent& saved) {
    return saved.box &&
           PAEditorComponentExtension::InitObject<PlotSellTriggerComponent>(
               ComponentClass::PlotSellTriggerSave, saved, {.type = TriggerType::Enter});
}

void PlotSellTriggerComponent::InitComplete() {
    Watcher::On(refreshModelPlotSell, {this, &PlotSellTriggerComponent::InitMdoel});
}
void PlotSellTriggerComponent::Destroyed() { Destroy(homes_); }

List<PlotSellTriggerComponent::Plot> PlotSellTriggerComponent::GetGroundData() {
    auto owners = SceneElement::WithComponent(ComponentClass::PlotSellTriggerSave);
    auto owner = owners.empty() ? nullptr : owners[0]->Get<PlotSellTriggerComponent>();
    return owner ? owner->plotSells : List<Plot>();
}

void PlotSellTriggerComponent::Play() {
    std::string room = RoomSync::GetInstance()->curroomid;
    // An empty room id returns before the flag is raised, so a later visit can still ask.
    if (room.empty() || std::exchange(isHttp, true))
        return;
    auto take = [this](const List<Plot>& plots) {
        // Stored before OfferAll, since boards look for their plot in this list.
        plotSells = plots;
        for (const Plot& plot : plots)
            InitMdoel(plot);
        TriggerExtendComponent::OfferAll(); // the user may stand at a board
    };
    SharedCall::Ask("sceneground/sceneGround", {{"room_id", room}},
                    SharedCall::Read("ground_list", Callback<List<Plot>>(this, take)),
                    {this, [this](const Json&) { isHttp = false; }}); // the next visitor asks again
}

void PlotSellTriggerComponent::InitMdoel(const Plot& plot) {
    if (!plot->home || plot->home->facade_model.empty())
        return;
    Facade& facade = models[plot->ground_id];
    const std::string wears = Format("{0} {1}", plot->home->facade_id, plot->home->facade_model);
    // The same look already stands there or is on its way. A change of either the id or the model
    // makes a new text.
    if (facade.wears == wears)
        return;
    // Empties the whole entry, so if the place can't be read below, `wears` stays "" and a later
    // call tries again.
    Destroy(std::exchange(facade, {}).model);
    auto place = Vector3::Parse(plot->ground_pos);
    if (!place)
        return Log::Warning("a plot without a place: " + std::string(plot->ground_id));
    // Set before the load is asked for, because `came` compares against it.
    facade.wears = wears;
    auto came = [this, ground = std::string(plot->ground_id), wears,
                 name = std::string(plot->home->facade_model), place = *place] {
        Facade& wanted = models[ground];
        // The look may have changed meanwhile. If A, then B, then A again are asked for, B's
        // answer no longer matches, and the second answer for A finds the model already there.
        if (wanted.wears != wears || wanted.model)
            return;
        if (!homes_)
            homes_ = Create<Node>("FaceModel");
        wanted.model = ResourceManager::GetInstance()->LoadPrefabByBundle(name, homes_);
        if (wanted.model)
            wanted.model->SetPosition(place);
    };
    ABLoader::WhenThere(plot->home->facade_model, {this, came});
}
