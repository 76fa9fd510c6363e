/*
 * Describes the match commands and handles the finish push, which calls RankListRocke on each
 * match area in the scene before the current one hears that the game has finished.
 */
#include "games/match/MatchCommads.h"

DESCRIBE(PaokuPrepareResponseCommand, ICommads)
DESCRIBE(PaokuPreparePushCommand, ICommads)
DESCRIBE(PaokuLeavePushCommand, ICommads)
DESCRIBE(PaokuGameStartPushCommand, ICommads)
DESCRIBE(PaokuPassPushCommand, ICommads)
DESCRIBE(PaokuGameFinishPushCommand, ICommads)

// Also for whoever only looks on.
void PaokuGameFinishPushCommand::Handle(const Protos::PaokuGameFinishPush& push) {
    for (const auto& area : Node::FindBehaviours<UniversalMatchComponent>())
        area->RankListRocke();
    if (auto area = UniversalMatchComponent::matchComponentInstance)
        area->PaokuGameFinishPush(push);
}
