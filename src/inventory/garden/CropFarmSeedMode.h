// CropFarmSeedMode: a plot of a farm. Its owner sows it with a seed from the bag and picks what has become of that. Ripe
// plants of a public farm are kept for their owner for as long as they took to grow; then anybody may pick them.
#pragma once

#include "inventory/garden/PublickFarmData.h"

class BagList;
class CropFarmClick;
class CropFarmComponent;
struct CFG_Vantor_Seed;

class CropFarmSeedMode final : public Behaviour {
    DESCRIBED(CropFarmSeedMode)
    ENUM_INSIDE(CropFarmEnum, none, bozhong, grow, ownercaizhai, othecaizhai) // what it offers
    using enum CropFarmEnum;
    using Seed = Shared<FarmBranchSeed>;

    // Also when something else is known of it by now. None: nothing grows there.
    void CreatFram(const Ref<CropFarmComponent>& component, int fram_id, const Seed& seed);
    void RefreshSeedState();
    void ClickState();                             // its icon was tapped
    void GetSeedData(const Shared<BagList>& item); // to be sown here

    const Seed& vantor_Seed() const { return m_vantor_Seed; }
    const Ref<CropFarmClick>& cropFarmClick() const { return m_CropFarmClick; }
    const Ref<Node>& seedModel() const { return m_seedModel; }
    CropFarmEnum State() const { return m_current_CropFarmEnum; }
    bool isProtected() const; // ripe, but only for its owner

protected:
    void PerFrame() override;
    void Destroyed() override;

private:
    struct FarmGrowSegment {
        float time = 0; // its end, in seconds after sowing
        std::string path;
    };
    void Plant(const Seed& seed);
    CropFarmEnum StateNow() const;
    double RipeFor() const; // in seconds; below 0 while it grows
    void SegmentGrow();
    void ShowModel(const std::string& path);
    void WaitForSeed();
    bool WaitNoMore(); // whether it did
    void Picking();
    std::string OwnPlot() const;

    Seed m_vantor_Seed;
    Ref<CropFarmClick> m_CropFarmClick;
    Ref<CropFarmComponent> m_cropFarmComponent;
    Ref<Node> m_seedModel;
    int fram_id = 0;
    CropFarmEnum m_current_CropFarmEnum = none;
    std::vector<FarmGrowSegment> timeSegments;
    int totalGrowTime = 0;
    int segmentGrowIndex = -1; // whose model shows, or is on its way
    bool isGuarded_ = false;   // as its icon says
    bool isAsking_ = false;    // it is being sown or picked
};
