// HTMLLinkComponent: a thing that opens a game, which is a web page.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {

class HTMLLinkSaveData final : public ComponentData {
    DESCRIBED(HTMLLinkSaveData)

    int type = 0; // a TriggerType; each offers an icon, since no page covers the screen by itself
    Text linkPath;
    int workType = 0; // 0: it is played in landscape, else upright
};

} // namespace ObjComponentConfig

class HTMLLinkComponent final : public ComponentUniBase<ObjComponentConfig::HTMLLinkSaveData> {
    DESCRIBED(HTMLLinkComponent)

    void Play() override;
    void Destroyed() override; // the room is left

private:
    void CloseMINIGAME();

    bool isLandscape = false; // the screen, before the game
};
