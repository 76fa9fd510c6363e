// The ids of the pages that the older view stack shows, and its three roots.
#pragma once

ENUM(EUiId, HandleForm, LoadUi, InDoorLoad, AniUi, TriggerEditorUI, RefreshSceneSliderUi,
     RefreshSceneUi, LoadMaskUi, AlbumUi, PhotoUi, DecorationForm, PersonConterView, HomeUi,
     TshowUi, DongTaiUi)
ENUM(EUIRootType, Normal, TipUIRoot, TopUIRoot) // from the back to the front
