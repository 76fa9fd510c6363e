/*
 * Describes the page component and names the methods that scripts may call.
 */
#include "games/drawguess/UIDrawGuessMatch.h"

#include "games/drawguess/DrawGuessMatchView.h"

DESCRIBE(UIDrawGuessMatch, Behaviour, METHODS(CloseBtnFun, Btn_ZhiDingFun))
