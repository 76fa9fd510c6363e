// FerrisWheelManager: the big wheels of a scene, and who rides in their cabins.
#pragma once

#include "components/rides/Carriers.h"
#include "core/Singleton.h"

class SceneElement;

namespace FerrisWheel {

class FerrisWheelManager final : public Singleton<FerrisWheelManager> {
    DESCRIBED(FerrisWheelManager)

    static void OnPlaced(SceneElement& element); // makes a wheel of it, if its tag says so

    bool SyncAiEnterTrafficSystem(const Ref<Node>& avatar, const std::string& trafficId);
    void SyncAiExitTrafficSystem(const Ref<Node>& avatar);
    void ExitRoomClearTraffic() { carriers_.Clear(); }

private:
    Carriers carriers_;
};

} // namespace FerrisWheel
