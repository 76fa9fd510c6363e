/*
 * Asks for a floor cell when the user steps onto it, and paints it once Occupy is called. The step
 * itself changes neither teamid nor colour.
 */
#include "games/stage/kinds/DANGameAreaBox.h"

#include "engine/draw/Renderer.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/DANGameStage.h"
#include "games/stage/DANSocketMain.h"

DESCRIBE(DANGameAreaBox, GameObjComponent)

using enum Mox_HL::DANGameStage::Team;

void DANGameAreaBox::InitMaterial(const Ref<engine::Material>& red,
                                  const Ref<engine::Material>& blue) {
    redmaterial = red;
    bluematerial = blue;
    Init();
}

void DANGameAreaBox::TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {
    auto match = DANGame::DANGameMain::Instance();
    auto self = match && match->gamemodel ? match->gamemodel->getmainplayerdata() : nullptr;
    // Without a match or the user's data this is Nobody, and nothing is asked.
    int team = self ? int(self->TeamId) : Nobody;
    if (team != Nobody && team != teamid)
        DANGame::DANSocketMain::RequestCellOccupy(boxid, team, teamid == Nobody ? 1 : 2);
}

void DANGameAreaBox::Occupy(int team) {
    teamid = team;
    for (const auto& part : ThisNode().GetAllBelow<engine::Renderer>())
        part->SetAllMaterials(team == Red ? redmaterial : bluematerial);
}
