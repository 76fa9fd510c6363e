#include "home/Classes.h"

#include "home/musicbox/MusicBoxBar.h"
#include "home/musicbox/MusicBoxBar3D.h"
#include "home/musicbox/MusicBoxController.h"
#include "home/musicbox/MusicBoxObject.h"
#include "home/musicbox/MusicBoxView.h"
#include "home/placed/LightObject.h"

void RegisterHomeClasses() {
    engine::RegisterTypes<EffectObject, LightObject, Mox_HL::MusicBoxBar, Mox_HL::MusicBoxBar3D,
                          Mox_HL::MusicBoxObject, Mox_HL::PointBtnBar, MusicBoxController,
                          MusicBoxForm, MusicBoxSong, MusicBoxView>();
}
