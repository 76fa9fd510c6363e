#include "games/stage/kinds/DANGameAreaBox.h"

#include "engine/draw/Renderer.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/DANSocketMain.h"

DESCRIBE(DANGameAreaBox, GameObjComponent)

void DANGameAreaBox::InitMaterial(const Ref<engine::Material>& red,
                                  const Ref<engine::Material>& blue) {
    redmaterial = red;
    bluematerial = blue;
    Init();
}

void DANGameAreaBox::TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {
    auto match = DANGame::DANGameMain::Instance();
    auto self = match && match->gamemodel ? match->gamemodel->getmainplayerdata() : nullptr;
    int team = self ? int(self->TeamId) : 0;
    if (team != 0 && team != teamid)
        DANGame::DANSocketMain::RequestCellOccupy(boxid, team, teamid == 0 ? 1 : 2);
}

void DANGameAreaBox::Occupy(int team) {
    teamid = team;
    for (const auto& part : ThisNode().GetAllBelow<engine::Renderer>())
        part->SetAllMaterials(team == 1 ? redmaterial : bluematerial);
}
