/*
 * Registers the result page as a BaseView and adds no behaviour.
 */
#include "games/spacewolf/panels/SKResultView.h"

DESCRIBE(SKResultView, brask::uikit::BaseView)
