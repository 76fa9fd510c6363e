/*
 * Runs one plot: it turns a seed and the server's time into a state, an icon and a growing model,
 * and sends the user's sowing and picking to the server. CreatFram and the server's answers end in
 * Plant, which reads the seed's times and models from the table. From then on PerFrame compares
 * the clock with the last state and refreshes the icon and the model when something has changed. A
 * tap goes through ClickState to the bag or to Picking. One flag, isAsking_, keeps sowing and
 * picking from overlapping.
 */
#include "inventory/garden/CropFarmSeedMode.h"

#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoader.h"
#include "components/CLoadComponent.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "inventory/BagList.h"
#include "inventory/UIBagProxy.h"
#include "inventory/bag/UIBagCtr.h"
#include "inventory/bag/UIBagEnterCtr.h"
#include "inventory/garden/CropFarmClick.h"
#include "inventory/garden/CropFarmComponent.h"
#include "net/http/SharedCall.h"
#include "proto/records/RewardData.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(CropFarmSeedMode, Behaviour)

static double Now() { return MainAccountData::Instance()->ExactServerTime(); }

static Shared<CFG_Vantor_Seed> RowOf(const std::string& seedId) {
    const auto* row = CfgManager::Instance().dic_CFG_Vantor_Seed.Get(seedId);
    return row ? *row : nullptr;
}

void CropFarmSeedMode::CreatFram(const Ref<CropFarmComponent>& component, int place,
                                 const Seed& seed) {
    m_cropFarmComponent = component;
    fram_id = place;
    // CreatFram can be called again for the same plot, and the icon is made just once. It may be
    // missing, which is why its uses are checked.
    if (!m_CropFarmClick)
        m_CropFarmClick =
            CropFarmClick::Init(Format("{0}_{1}", component->OwnerId(), fram_id), &ThisNode(),
                                {this, &CropFarmSeedMode::ClickState}, CropFarmClick::Layer());
    Plant(seed);
}
// The icon hangs in the icon layer, not under the plot, so it wouldn't go away with it.
void CropFarmSeedMode::Destroyed() {
    if (m_CropFarmClick)
        Destroy(&m_CropFarmClick->ThisNode());
}

// -- What grows there ----------------------------------------------------------------------------------------------------

void CropFarmSeedMode::Plant(const Seed& seed) {
    // The time of sowing counts as well: the same kind sown anew has to start from its first
    // model.
    bool isSame = seed && m_vantor_Seed && seed->seed_id == m_vantor_Seed->seed_id &&
                  seed->st == m_vantor_Seed->st;
    if (!isSame) { // the same seed keeps its model
        // A seed_id of "0" means an empty plot, just as no seed does.
        m_vantor_Seed = seed && seed->seed_id != "0" ? seed : nullptr;
        Destroy(std::exchange(m_seedModel, nullptr));
        segmentGrowIndex = -1;
        timeSegments.clear();
    }
    // A seed missing from the table leaves timeSegments empty, and the other methods take that as
    // a plant they can't show.
    if (auto row = m_vantor_Seed ? RowOf(m_vantor_Seed->seed_id) : nullptr; row && !isSame) {
        totalGrowTime = engine::ToInt(std::string(row->seed_grow_time));
        // The table gives durations, the segments keep ends: 10, 20 and 30 seconds become 10, 30
        // and 60.
        float end = 0;
        for (const auto& [time, path] : {std::pair(&row->seed_grow_time_a, &row->seed_prefab_a),
                                         {&row->seed_grow_time_b, &row->seed_prefab_b},
                                         {&row->seed_grow_time_c, &row->seed_prefab_c}})
            timeSegments.push_back({end += engine::ToFloat(std::string(*time)), *path});
    }
    RefreshSeedState();
    SegmentGrow();
}

// Needs a seed. Sown at 1000 with 60 seconds to grow, it gives -15 at 1045 and 10 at 1070.
double CropFarmSeedMode::RipeFor() const { return Now() - m_vantor_Seed->st - totalGrowTime; }

// With 60 seconds to grow, others are kept off from second 60 to second 120 after sowing. The
// state is tested first, as it implies that there is a seed.
bool CropFarmSeedMode::isProtected() const {
    return m_current_CropFarmEnum == othecaizhai && RipeFor() < totalGrowTime;
}

CropFarmSeedMode::CropFarmEnum CropFarmSeedMode::StateNow() const {
    bool isOwner = m_cropFarmComponent->isFarmOwner();
    if (!m_vantor_Seed)
        return isOwner ? bozhong : none;
    if (timeSegments.empty()) // a plant that this client doesn't know yet
        return none;
    if (RipeFor() < 0)
        return grow;
    if (isOwner)
        return ownercaizhai;
    return m_cropFarmComponent->isPrivateScene() ? none : othecaizhai;
}

void CropFarmSeedMode::RefreshSeedState() {
    // Comes first, because isProtected() reads the stored state.
    m_current_CropFarmEnum = StateNow();
    if (!m_CropFarmClick)
        return;
    using enum CropFarmClick::Offer;
    // Indexed by CropFarmEnum, so the order here must follow that of its values. Both kinds of
    // ripe plants offer Pick.
    static constexpr CropFarmClick::Offer offers[] = {Nothing, Sow, Grow, Pick, Pick};
    m_CropFarmClick->Show(isProtected() ? Guarded : offers[int(m_current_CropFarmEnum)],
                          m_cropFarmComponent->isPlay());
}

void CropFarmSeedMode::PerFrame() {
    if (!m_cropFarmComponent || !m_vantor_Seed || timeSegments.empty())
        return;
    bool wasProtected = isGuarded_;
    // The end of the protection doesn't change the state, which stays othecaizhai; only this flag
    // notices it and has the icon refreshed.
    isGuarded_ = isProtected();
    if (StateNow() != m_current_CropFarmEnum || wasProtected != isGuarded_)
        RefreshSeedState();
    // The share of the wait that is over. With 60 seconds to grow, 45 seconds after sowing give 1
    // - 15/60 = 0.75; guarded and ripe for 15, it is 1 - 45/60 = 0.25. A total of 0 would divide
    // by zero.
    if (m_CropFarmClick && totalGrowTime > 0 && (isGuarded_ || m_current_CropFarmEnum == grow))
        m_CropFarmClick->PrograssFunc(
            float(1 + (isGuarded_ ? RipeFor() - totalGrowTime : RipeFor()) / totalGrowTime));
    SegmentGrow();
}

// Each segment has a model, which grows up to the segment's end.
void CropFarmSeedMode::SegmentGrow() {
    if (timeSegments.empty())
        return;
    double age = Now() - m_vantor_Seed->st;
    int last = int(timeSegments.size()) - 1, index = 0;
    // With ends at 10, 30 and 60, an age of 10 already belongs to the second segment. The last one
    // has no successor and stays for good.
    while (index < last && timeSegments[std::size_t(index)].time <= age)
        ++index;
    const FarmGrowSegment& segment = timeSegments[std::size_t(index)];
    // The index is stored before the model is asked for, so the next frames don't ask again.
    if (std::exchange(segmentGrowIndex, index) != index) {
        Log::Info(Format("生长阶段:  {0}  {1}", index, segment.path));
        ShowModel(segment.path);
    }
    constexpr double least = 0.1; // what was just sown can be seen
    // The age counts from sowing, not from the segment's start: at 15 seconds, a segment that ends
    // at 30 shows its model at half size. There may be no model while it loads.
    if (m_seedModel)
        m_seedModel->SetLocalScale(Vector3::One *
                                   float(RipeFor() >= 0 || segment.time <= 0
                                             ? 1
                                             : std::clamp(age / segment.time, least, 1.)));
}

void CropFarmSeedMode::ShowModel(const std::string& path) {
    // Without a path the model of the segment before stays and goes on being scaled.
    if (path.empty())
        return;
    auto show = [=, this, index = segmentGrowIndex, seed = m_vantor_Seed] {
        if (index != segmentGrowIndex || seed != m_vantor_Seed)
            return; // it has grown on, or was picked meanwhile
        // The old model goes only now that the new one can be loaded, so the plot isn't bare while
        // waiting.
        Destroy(std::exchange(m_seedModel, nullptr));
        m_seedModel = ResourceManager::GetInstance()->LoadPrefabByBundle(path, &ThisNode());
        // Gives the new model its size at once instead of a frame later.
        SegmentGrow();
    };
    ABLoader::WhenThere(path, {this, show});
}

// -- Sowing --------------------------------------------------------------------------------------------------------------

void CropFarmSeedMode::ClickState() {
    switch (m_current_CropFarmEnum) {
    case bozhong: return WaitForSeed();
    case othecaizhai:
        if (isProtected())
            return Toast("受保护中", 1);
        [[fallthrough]];
    case ownercaizhai: return Picking();
    default: return;
    }
}

void CropFarmSeedMode::WaitForSeed() {
    SendMessage(GameCustomEvent::OPEN_BAG_EXTRA_VIEW,
                UIBagCtr::Opening{ToText(BagKind::Seed), {this, &CropFarmSeedMode::WaitNoMore}});
    // The choice in the bag comes back through this one shared slot, so a plot that waits takes it
    // over from whoever waited before.
    CLoadComponent::GetInstance()->seedChosen = {this, &CropFarmSeedMode::GetSeedData};
    Watcher::Dispatch(MessageTypes::OpenBagHandle);
}

// Ends the waiting for a seed, or one that is tapped much later would be sown here.
bool CropFarmSeedMode::WaitNoMore() {
    auto& next = CLoadComponent::GetInstance()->seedChosen;
    // Clears the slot only if it still holds this plot's handler; another plot may have taken it
    // since.
    const bool waited = next == Callback<Shared<BagList>>(this, &CropFarmSeedMode::GetSeedData);
    if (waited)
        next = {};
    return waited;
}

// What the user names to the server is always their own plot; whose farm it is on is told beside it.
std::string CropFarmSeedMode::OwnPlot() const { return Format("{0}_{1}", OwnId(), fram_id); }

void CropFarmSeedMode::GetSeedData(const Shared<BagList>& item) {
    if (m_vantor_Seed) // an earlier request has worked, and its answer got lost
        return UIBagCtr::GetInstance()->Close();
    // The next seed is for this plot, too, until the answer comes.
    CLoadComponent::GetInstance()->seedChosen = {this, &CropFarmSeedMode::GetSeedData};
    auto row = RowOf(item->item_id);
    // The row is tested first: an unknown seed must not set the flag, as no answer would come to
    // clear it.
    if (!row || std::exchange(isAsking_, true))
        return;
    Watcher::Dispatch(UIBagEnterCtr::bagEnterTypeChange, true);
    auto sown = [this](const Seed& seed) {
        isAsking_ = false;
        // Counted before anything else is updated, so that an answer asked for earlier can't bring
        // the empty plot back.
        CropFarmComponent::NoteChange();
        UIBagProxy::ConsumeBagObject(BagKind::Seed);
        if (WaitNoMore()) // otherwise the bag was closed, or is open for something else
            if (auto bag = UIBagCtr::GetInstance())
                bag->Close();
        Plant(seed);
    };
    auto refused = [this](const Json& refusal) { // the user may try another seed
        isAsking_ = false;
        if (!WebManager::HasSaidWhy(refusal))
            Toast("播种失败");
        CropFarmComponent::AskAgain(); // it may have worked, and only the answer got lost
    };
    SharedCall::Ask(PROTOCOLS::userFarmSow, {{"farm_id", OwnPlot()}, {"seed_id", row->seed_id}},
                    SharedCall::Read("farm_info", Callback<Seed>(this, sown)), {this, refused});
}

// -- Picking -------------------------------------------------------------------------------------------------------------

// The plant stays until the server has said yes.
void CropFarmSeedMode::Picking() {
    // A second tap before the answer is ignored; both answers clear the flag.
    if (std::exchange(isAsking_, true))
        return;
    auto picked = [this](const Shared<RewardData>& reward) {
        isAsking_ = false;
        CropFarmComponent::NoteChange();
        Plant({});
        Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
    };
    auto refused = [this](const Json& reply) {
        constexpr const char* guarded = "110216"; // the server has said so
        isAsking_ = false;
        const bool hasSaidWhy = reply["code"].AsText() == guarded || WebManager::HasSaidWhy(reply);
        // Runs after the farms were asked for again. If the plant is gone by then, somebody else
        // has picked it; if it still stands, the picking itself failed.
        auto tell = [=, this] {
            if (!hasSaidWhy)
                Toast(m_vantor_Seed ? "获取错误" : "已经被摘走了");
        };
        CropFarmComponent::AskAgain({this, tell}); // somebody else may have been faster
    };
    SharedCall::Ask(PROTOCOLS::userFarmHarvest,
                    {{"farm_id", OwnPlot()}, {"uid", m_cropFarmComponent->OwnerId()}},
                    SharedCall::Read("reward", Callback<Shared<RewardData>>(this, picked)),
                    {this, refused});
}
