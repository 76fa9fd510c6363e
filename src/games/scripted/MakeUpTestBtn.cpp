/*
 * A click on the button has the scripts create MakeUpGame once the screen is turned upright,
 * provided that the version is the developers' one.
 */
#include "games/scripted/MakeUpTestBtn.h"

#include "config/GameDefine.h"
#include "engine/controls/Button.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/HotUpdateScripts.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(MakeUpTestBtn, Behaviour)

void MakeUpTestBtn::Created() {
    Get<engine::Button>()->clicked.Add(&MakeUpTestBtn::StartMakeUpGame);
}

void MakeUpTestBtn::StartMakeUpGame() {
    constexpr const char* Developers = "0.0.1";
    if (GameDefine::version != Developers)
        return Toast("Not Yet Open");
    // wasWide is read before the turn, so that a failed start can put the screen back as it was.
    LandScapeChange::ScreenOrientation(false, [wasWide = *LandScapeChange::isLandscape] {
        if (brask::uikit::HotUpdateScripts::CreateObject("MakeUpGame"))
            return;
        Toast("Not Yet Open"); // the scripts don't have it
        LandScapeChange::ScreenOrientation(wasWide, {});
    });
}
