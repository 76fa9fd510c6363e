// CropFarmComponent: a bed with plots that stands in a room: a farm. On a public one each bed belongs to somebody; in
// the user's own home the first one is theirs. While the user is near, an icon over each plot says what can be done there.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"
#include "core/world/Visit.h"
#include "inventory/garden/PublickFarmData.h"

class CropFarmSeedMode;

namespace ObjComponentConfig {
class CropFarmSaveData final : public ComponentData {
    DESCRIBED(CropFarmSaveData)
};
} // namespace ObjComponentConfig

class CropFarmComponent final : public ComponentUniBase<ObjComponentConfig::CropFarmSaveData> {
    DESCRIBED(CropFarmComponent)
    using Farm = Shared<PublickFarmData>;

    static void OnRoom();                     // the user is in one
    static void RevertInfo(bool isFarmScene); // asks for what grows in those of the scene
    // What was known turned out to be wrong. `then` runs once it is put right, or can't be.
    static void AskAgain(const Callback<>& then = {});
    static void NoteChange(); // the user has sown or picked something

    void InitComplete() override;
    void Play() override;
    void Stop() override;

    bool isPrivateScene() const { return m_isPrivateScene; }
    bool isFarmOwner() const { return m_isFarmOwner; }
    std::string OwnerId() const;
    const std::vector<Ref<CropFarmSeedMode>>& Plots() const { return dicCropMode; }

private:
    struct Farms; // of the scene, in the order of its document
    static PerVisit<Shared<Farms>> farms;
    static void Ask(const Shared<Farms>& asked, const Callback<>& then = {});
    static void Deal();
    void Show(const Farm& farm, bool isPrivate);

    std::vector<Ref<CropFarmSeedMode>> dicCropMode;
    bool m_isPrivateScene = false, m_isFarmOwner = false;
    Farm FarmDatas;
};
