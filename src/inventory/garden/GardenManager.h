// GardenManager: the garden at the user's home. It knows what the server says of it, and asks for what the user does with
// its beds, the LandObjects. It is there as long as one of them is.
// Not in use yet: curgardendata.
#pragma once

#include "core/module/ManagerBase.h"
#include "inventory/garden/GardenData.h"

class LandObject;
class seeddata;
enum class Asking;

class GardenManager final : public ManagerBase {
    DESCRIBED(GardenManager)

    static Ref<GardenManager> Instance();                      // made when it is asked for
    static void LandObjectCreate(const Ref<LandObject>& land); // a bed stands there
    static void LandObjectGone(const Ref<LandObject>& land);

    void RefreshGarden();
    void SetData(const Shared<GardenData>& garden);
    const Shared<GardenData>& curgardendata() const { return garden_; }

    // -- With the bed at which the user stands. Each bed does one thing at a time ------------------------------------
    void GenerateCrop(const Ref<LandObject>& land, const Shared<seeddata>& seed);
    void ReapPlant(const Ref<LandObject>& land);
    void WaterPlant(const Ref<LandObject>& land);
    void WormPlant(const Ref<LandObject>& land);

protected:
    void OnInit() override;
    void OnClear() override;

private:
    Routine ILoop();
    void Ask(const char* path, const Ref<LandObject>& land, Map<std::string, std::string> form,
             const char* clip, const char* effect);
    void PlayPlayerAction(const std::string& clip);
    void Update(const Ref<LandObject>& land) const;
    void Number(const Ref<LandObject>& land) const;

    static inline PerWorld<Ref<GardenManager>> instance;
    std::vector<Ref<LandObject>> lands_;
    Shared<GardenData> garden_;
    int changes_ = 0; // an older answer doesn't count after them
};
