/*
 * Finds the farms among the things of a scene, asks the server what grows on them and hands the
 * answers out by position. OnRoom leads through RevertInfo to Ask; its answer goes through Deal to
 * Show, which sets up the plots of one bed. The record in `farms` is shared by the beds of a
 * visit: it keeps their guids, the last answer and a count of the user's changes, by which
 * outdated answers are told apart. A bed that is completed after the answer gets its share through
 * InitComplete.
 */
#include "inventory/garden/CropFarmComponent.h"

#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "inventory/garden/CropFarmSeedMode.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/document/ElementManager.h"

#include <algorithm>

DESCRIBE(CropFarmComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(CropFarmSaveData, ComponentData)
}

struct CropFarmComponent::Farms final : Record {
    std::vector<std::string> guids;
    bool isPublic = false;
    List<Farm> dealt; // to these, once the server has answered
    int changes = 0;  // by the user
};
PerVisit<Shared<CropFarmComponent::Farms>> CropFarmComponent::farms;

// -- The farms of a scene ----------------------------------------------------------------------------------------------

static bool IsFarm(const Json& settings) {
    return settings["componentkey"].AsText() == EnumName(ComponentClass::CropFarmSave);
}
// The thing's own settings are looked at first, then those of its element in the catalogue. An
// unknown element counts as an empty list.
static bool IsFarm(const BuildsData& thing) {
    for (const Text& text : thing.objcomponents)
        if (auto settings = Json::Parse(text); settings && IsFarm(*settings))
            return true;
    auto entry = ElementManager::Instance()->GetElement(thing.id);
    auto common = Json::Parse(entry ? std::string(entry->model_components) : "[]");
    return common && std::ranges::any_of(common->Items(),
                                         [](const Json& settings) { return IsFarm(settings); });
}
static void FindFarms(const List<Shared<BuildsData>>& things, std::vector<std::string>& guids) {
    for (const auto& thing : things)
        if (thing) {
            if (IsFarm(*thing))
                guids.push_back(thing->guid);
            // Parents come before what they contain. This order decides which farm a bed gets, so
            // changing the walk would give beds other farms.
            FindFarms(thing->buildsDatas, guids);
        }
}

void CropFarmComponent::OnRoom() {
    if (auto room = RoomSync::GetInstance()->GetRoomData())
        RevertInfo(MSceneType(room->room_type) == MSceneType::CorpFarm);
}

// Things come in any order, but everybody is to see the same farm in the same place.
void CropFarmComponent::RevertInfo(bool isFarmScene) {
    if (!isFarmScene && !RoomSync::GetInstance()->IsAtHome())
        return;
    auto scene = Node::FindBehaviour<RefreshSceneSpawn>();
    auto found = Create<Farms>();
    found->isPublic = isFarmScene;
    if (scene && scene->sceneData() && scene->sceneData()->scene_data)
        for (const auto& floor : scene->sceneData()->scene_data->mbuilds)
            FindFarms(floor, found->guids);
    if (found->guids.empty())
        return;
    Log::Info(Format("isFarmScene{0}", isFarmScene));
    // The new record replaces the old one before the request goes out, so an answer meant for the
    // old one no longer matches in Ask.
    Ask(*farms = found);
}

void CropFarmComponent::NoteChange() {
    if (*farms)
        ++(*farms)->changes;
}

// With no farms known there is nothing to ask, but `then` still runs, as callers rely on it.
void CropFarmComponent::AskAgain(const Callback<>& then) {
    if (!*farms)
        return then();
    Ask(*farms, then);
}

// The scene may have changed by the time of the answer.
void CropFarmComponent::Ask(const Shared<Farms>& asked, const Callback<>& then) {
    // The count is kept as it was when asking. If it was 2 then and is 3 when the answer comes,
    // the user has sown or picked in between, and the question is put once more.
    auto take = [asked, then, before = asked->changes](const List<Farm>& dealt) {
        if (asked != *farms)
            return then();
        if (asked->changes != before)
            return AskAgain(then); // the user changed something since: the answer is older
        asked->dealt = dealt;
        Deal();
        then();
    };
    // A refusal leaves the last answer in place and still runs `then`.
    auto refused = [then](const Json&) { then(); };
    if (asked->isPublic)
        return SharedCall::Ask("farm/publicFarm", {{"count", asked->guids.size()}},
                               SharedCall::Read("farm_list", Callback<List<Farm>>(take)), refused,
                               Asking::Quiet);
    // At home the server sends bare seeds, not farms. They are wrapped into a list of one farm, so
    // that Deal can treat both cases alike.
    auto takeOwn = [take](const List<Shared<FarmBranchSeed>>& seeds) {
        auto own = Create<PublickFarmData>();
        own->farm_list = seeds;
        take({own});
    };
    SharedCall::Ask("farm/userFarm", {},
                    SharedCall::Read("farm_list", Callback<List<Shared<FarmBranchSeed>>>(takeOwn)),
                    refused, Asking::Quiet);
}

void CropFarmComponent::Deal() {
    const Farms& all = **farms;
    // The shorter list sets the end: with three beds at home and one farm, only bed 0 is dealt
    // with. Before the first answer `dealt` is empty and nothing happens.
    for (std::size_t i = 0; i < std::min(all.guids.size(), all.dealt.size()); ++i) {
        auto element = SceneElement::Find(all.guids[i]);
        auto component = element ? element->Get<CropFarmComponent>() : nullptr;
        // A bed that isn't there yet is passed over; it calls Deal itself later.
        if (component && all.dealt[i] && all.dealt[i]->farm_list.IsSet())
            component->Show(all.dealt[i], !all.isPublic);
    }
}

// -- One of them -------------------------------------------------------------------------------------------------------

void CropFarmComponent::InitComplete() {
    if (*farms) // this bed came after the others
        Deal();
}

std::string CropFarmComponent::OwnerId() const {
    return m_isFarmOwner                    ? OwnId()
           : FarmDatas && FarmDatas->master ? std::string(FarmDatas->master->user_id)
                                            : "";
}

// May run again for the same bed: plots that exist are kept and told their present seed, or that
// they are empty.
void CropFarmComponent::Show(const Farm& farm, bool isPrivate) {
    FarmDatas = farm;
    m_isPrivateScene = isPrivate;
    m_isFarmOwner = isPrivate || (farm->master && farm->master->user_id == OwnId());
    auto places = ThisNode().Find("plant_pos");
    for (int i = 0; places && i < places->ChildCount(); ++i) {
        // Seeds are matched by their plot number, not by their position in the list, which may
        // have gaps.
        auto sown = std::ranges::find_if(
            farm->farm_list, [i](const auto& seed) { return seed && seed->Plot() == i; });
        auto seed = sown == farm->farm_list.end() ? nullptr : *sown;
        auto plot = places->Child(i)->Get<CropFarmSeedMode>();
        // An empty place on somebody else's farm offers nothing, so it gets no plot. One that
        // exists already must go on, or a picked plant would stay.
        if (!plot && !seed && !m_isFarmOwner)
            continue;
        if (!plot)
            dicCropMode.push_back(plot = places->Child(i)->Add<CropFarmSeedMode>());
        plot->CreatFram(this, i, seed);
    }
}

void CropFarmComponent::Play() {
    // Set before the loop, since each plot asks isPlay() while it refreshes.
    m_isPlay = true;
    for (const auto& plot : dicCropMode)
        plot->RefreshSeedState();
}

void CropFarmComponent::Stop() {
    m_isPlay = false;
    for (const auto& plot : dicCropMode)
        plot->RefreshSeedState();
}
