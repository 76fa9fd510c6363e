/*
 * Registers the controller, model, proxy, view and page component of draw-and-guess with the
 * engine in one call.
 */
#include "games/Classes.h"

#include "games/drawguess/DrawGuessMatchController.h"
#include "games/drawguess/DrawGuessMatchView.h"
#include "games/drawguess/UIDrawGuessMatch.h"

void GameClasses::DrawGuess() {
    engine::RegisterTypes<DrawGuessMatchController, DrawGuessMatchDataModel, DrawGuessMatchPexoy,
                          DrawGuessMatchView, UIDrawGuessMatch>();
}
