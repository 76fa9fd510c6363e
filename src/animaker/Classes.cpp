/*
 * Makes the animation maker's classes known to the engine, and tells Whereabouts how to learn
 * whether the user is in the maker.
 */
#include "animaker/Classes.h"

#include "animaker/UIAnMakerControl.h"
#include "animaker/stage/AniRoBtn.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/LookChoice.h"
#include "animaker/view/AniKeyBtn.h"
#include "animaker/view/MakerCast.h"
#include "animaker/view/MakerClips.h"
#include "animaker/view/MakerLists.h"
#include "animaker/view/MakerMusic.h"
#include "animaker/view/MakerPlay.h"
#include "animaker/view/MakerPoses.h"
#include "animaker/view/MakerScenes.h"
#include "animaker/view/MakerTimeline.h"
#include "animaker/view/UIAnimationMaker.h"

void RegisterAnimakerClasses() {
    engine::RegisterTypes<AniRoBtn, AnimationControl, LookChoice, UIAnMakerControl, UIAniMakerModel,
                          UIAniProxy, UIAnimationMaker>();
    engine::RegisterTypes<AniKeyBtn, AniMoveKey, AniMusic, MakerCast, MakerClipLibrary, MakerClips,
                          MakerMusic, MakerPlay, MakerPoses, MakerRuler, MakerScenes, MakerTimeline,
                          MakerWave, ShowPlaceCell, UIAniClipPicMove, UIAniMusicPicMove>();
    // The finder looks when it is called, not when it is registered, so the controller may come
    // into being later. It gives null before Init has set the instance and while the page is
    // closed, and the controller itself while the page is open.
    Whereabouts::Register([]() -> Ref<Whereabouts> {
        auto maker = UIAnMakerControl::Instance();
        return maker && maker->IsOpen() ? maker : nullptr;
    });
}
