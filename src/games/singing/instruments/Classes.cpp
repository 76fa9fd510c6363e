/*
 * Makes the panel, its controller, the keys, the push command and the saved data of instruments
 * known to the engine, and ties YueQiComponent to its component class.
 */
#include "games/Classes.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "games/singing/instruments/RoomMusicPlayPushCommand.h"
#include "games/singing/instruments/UIYueQiCtr.h"
#include "games/singing/instruments/YueQi.h"
#include "games/singing/instruments/YueQiComponent.h"
#include "games/singing/instruments/YueQiView.h"

void GameClasses::Instruments() {
    engine::RegisterTypes<ObjComponentConfig::YueQiSaveData, RoomMusicPlayPushCommand, UIYueQiCtr,
                          UIYueQiView, YueQi, YueQiView>();
    PAEditorComponentExtension::Make<YueQiComponent>(ComponentClass::YueQiSave);
}
