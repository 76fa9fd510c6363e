/*
 * Describes the view's type; all its behaviour comes from BaseView.
 */
#include "scene/loading/LoadMaskView.h"

DESCRIBE(LoadMaskView, brask::uikit::BaseView)
