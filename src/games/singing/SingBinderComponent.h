// SingBinderComponent: a place to sing in somebody's room. The tap on its icon opens the songs; while the user sings, it
// ends theirs.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {

class SingSaveData final : public ComponentData {
    DESCRIBED(SingSaveData)

    Vector3 LocalPosition; // of who sings
    Vector3 LocalRotate;   // only its y counts
};

} // namespace ObjComponentConfig

class SingBinderComponent final : public ComponentUniBase<ObjComponentConfig::SingSaveData> {
    DESCRIBED(SingBinderComponent)

    static bool InitObject(const SavedComponent& saved);

    void Play() override;
    void Stop() override { Play(); } // every second tap
    void MovePerson();               // the user, to where one sings

private:
    void OpenSongs();
};
