/*
 * Makes the match types known to the engine and offers the current match area as a room service.
 */
#include "games/Classes.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "games/match/MatchCommads.h"
#include "games/match/UniversalMatchController.h"
#include "games/match/UniversalMatchMono.h"
#include "games/match/UniversalMatchView.h"

void GameClasses::Match() {
    engine::RegisterTypes<UniversalMatchController, UniversalMatchMono, UniversalMatchRankItem,
                          UniversalMatchView>();
    engine::RegisterTypes<PaokuPrepareResponseCommand, PaokuPreparePushCommand,
                          PaokuLeavePushCommand, PaokuGameStartPushCommand, PaokuPassPushCommand,
                          PaokuGameFinishPushCommand>();
    engine::RegisterTypes<ObjComponentConfig::UniversityMatchSaveData>();
    // No trigger is asked for here, as the component makes its own areas in InitComplete.
    PAEditorComponentExtension::Make<UniversalMatchComponent>(ComponentClass::UniversityMatchSave,
                                                              {.type = TriggerType::None});
    // Read at each call, because the instance changes when the user enters another area.
    RoomService::Register(
        []() -> Ref<RoomService> { return UniversalMatchComponent::matchComponentInstance; });
}
