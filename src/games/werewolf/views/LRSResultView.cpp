/*
 * Describes the page, with no fields or methods of its own.
 */
#include "games/werewolf/views/LRSResultView.h"

DESCRIBE(LRSResultView, brask::uikit::BaseView)
