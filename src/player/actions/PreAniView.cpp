/*
 * Describes the panel's model, its proxy and its two views.
 */
#include "player/actions/PreAniView.h"

DESCRIBE(PreAniDataModel, brask::uikit::BaseModel)
DESCRIBE(PreAniProxy, brask::uikit::BaseProxy)
DESCRIBE(PreAniView, brask::uikit::BaseView)
DESCRIBE(PreAniLandScapeView, brask::uikit::BaseView)
