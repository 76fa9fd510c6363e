/*
 * Keeps the garden's beds in step with what the server last said of them. LandObjectCreate numbers
 * a bed and lists it, making the manager if there is none; when the last bed goes, the manager is
 * cleared. Data comes in two ways, from the refresh every three seconds and from the answers to
 * what the user does, and both end in SetData, which hands each listed bed the plant with its
 * number. changes_ decides between them: a refresh counts only if no action was sent or answered
 * since it was asked for.
 */
#include "inventory/garden/GardenManager.h"

#include "assets/download/Fetch.h"
#include "inventory/garden/LandObject.h"
#include "net/http/SharedCall.h"
#include "player/StillFree.h"
#include "proto/records/seeddata.h"
#include "ui/dialogs/SayWhy.h"

#include <algorithm>

DESCRIBE(GardenManager, ManagerBase)

Ref<GardenManager> GardenManager::Instance() {
    if (!*instance) {
        *instance = Create<Node>("GardenManager")->Add<GardenManager>();
        (*instance)->Init();
    }
    return *instance;
}

void GardenManager::OnInit() {
    ManagerBase::OnInit();
    RefreshGarden();
    StartRoutine(ILoop());
}
void GardenManager::OnClear() {
    ManagerBase::OnClear();
    *instance = nullptr;
    Destroy(&ThisNode());
}

void GardenManager::LandObjectCreate(const Ref<LandObject>& land) {
    auto garden = Instance();
    // Before the bed is listed, or the search would find the bed itself and take its number for a
    // double.
    garden->Number(land);
    garden->lands_.push_back(land);
    // The data at hand goes out again, so the new bed, and one that was just renumbered, needn't
    // wait for the next refresh.
    garden->SetData(garden->garden_);
}
void GardenManager::LandObjectGone(const Ref<LandObject>& land) {
    // Not Instance(), which would make a new manager just to take a bed off it.
    auto garden = *instance;
    if (!garden)
        return;
    std::erase(garden->lands_, land);
    if (garden->lands_.empty())
        garden->Clear();
}

// From 1 on. What was saved with the home keeps its number; the others fill the gaps, and come in any order.
void GardenManager::Number(const Ref<LandObject>& land) const {
    auto of = [this](int id) {
        auto found = std::ranges::find_if(
            lands_, [id](const auto& other) { return other && other->curlandid() == id; });
        return found == lands_.end() ? nullptr : *found;
    };
    // The lowest free number: beds 1, 2 and 4 leave 3.
    int gap = 1;
    while (of(gap))
        ++gap;
    auto holder = of(land->curlandid());
    // A saved bed wins its number from one that only filled a gap. If a new bed took 1 and then
    // the saved bed 1 comes, the new one moves to 2. Between two saved beds the first keeps it.
    if (holder && !holder->wasSaved() && land->wasSaved())
        holder->SetNumber(gap);
    else if (holder || land->curlandid() == 0)
        land->SetNumber(gap);
}

// -- What the server says ------------------------------------------------------------------------------------------------

Routine GardenManager::ILoop() {
    while (true) {
        co_await Seconds(3);
        RefreshGarden();
    }
}

void GardenManager::RefreshGarden() {
    // The count is taken when asking. An answer that was under way while a bed changed may still
    // show the old state, and is dropped.
    auto take = [this, before = changes_](const Shared<GardenData>& garden) {
        if (before == changes_)
            SetData(garden);
    };
    SharedCall::Ask(PROTOCOLS::gardenFlush, {},
                    SharedCall::Read("garden_data", Callback<Shared<GardenData>>(this, take)),
                    &SharedCall::Ignore, Asking::Quiet | Asking::Regular);
}

void GardenManager::SetData(const Shared<GardenData>& garden) {
    garden_ = garden;
    // Over a copy, so that a bed that comes or goes during an update doesn't upset the loop.
    for (const auto& land : std::vector(lands_))
        Update(land);
}

void GardenManager::Update(const Ref<LandObject>& land) const {
    // Without data the beds keep what they show; that is not the same as an empty garden.
    if (!land || !garden_)
        return;
    for (const auto& plant : garden_->plant_arr)
        if (plant && plant->field_id == land->curlandid())
            return land->OnLandUpdate(plant);
    land->OnLandUpdate({});
}

// -- What the user does --------------------------------------------------------------------------------------------------

void GardenManager::Ask(const char* path, const Ref<LandObject>& land,
                        Map<std::string, std::string> form, const char* clip, const char* effect) {
    // Tests and marks in one step: a second tap before the answer does nothing. Both callbacks
    // below have to lift the mark again, or the bed would stay locked.
    if (!land || std::exchange(land->isBusy, true))
        return;
    form["field_id"] = ToText(land->curlandid());
    // clip and effect are kept as bare pointers until the answer comes, so they have to be
    // literals or live as long.
    auto done = [=, this, own = ++changes_, still = StillFree()](const Shared<GardenData>& garden) {
        if (land)
            land->isBusy = false;
        // With changes_ at 4, sowing bed A gets 5 and watering bed B gets 6. A's answer finds 6,
        // not 5, and asks afresh. The count goes up here, too, so that a refresh asked for before
        // this answer is dropped.
        if (own == changes_++)
            SetData(garden);
        else // another bed has changed since: the answer may be older
            RefreshGarden();
        if (still())
            PlayPlayerAction(clip);
        if (land)
            land->AddEffect(effect);
    };
    auto refused = [=, this](const Json& refusal) {
        if (land)
            land->isBusy = false;
        SayFailed(refusal, "获取错误");
        RefreshGarden(); // it may have worked, or somebody else was faster
    };
    SharedCall::Ask(path, form,
                    SharedCall::Read("garden_data", Callback<Shared<GardenData>>(this, done)),
                    {this, refused});
}

void GardenManager::GenerateCrop(const Ref<LandObject>& land, const Shared<seeddata>& seed) {
    Ask(PROTOCOLS::gardenSeedSow, land,
        {{"bag_id", seed->bag_id}, {"seed_id", ToText(seed->seed_id)}}, "sow", "3.16sowdone");
}
void GardenManager::ReapPlant(const Ref<LandObject>& land) {
    Ask(PROTOCOLS::gardenSeedHarvest, land, {}, "reap", "3.16sowdone");
}
void GardenManager::WaterPlant(const Ref<LandObject>& land) {
    Ask(PROTOCOLS::gardenSeedWatering, land, {{"uid", ""}}, "watering", "3.16recovery");
}
void GardenManager::WormPlant(const Ref<LandObject>& land) {
    Ask(PROTOCOLS::gardenSeedDisinsection, land, {{"uid", ""}}, "killinsect", "3.16recovery");
}

void GardenManager::PlayPlayerAction(const std::string& clip) {
    // Fetching the clip takes time as well, so whether the user is still free is asked once more
    // when it arrives.
    auto play = [still = StillFree()](const Shared<engine::Clip>& move) {
        if (move && still())
            PlayerController::GetInstance()->PlayerReserved(move);
    };
    FetchClip(clip, {this, play});
}
