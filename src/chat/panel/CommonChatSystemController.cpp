#include "chat/panel/CommonChatSystemController.h"

DESCRIBE(CommonChatSystemController, brask::uikit::BaseController)

void CommonChatSystemController::SetBottomState(bool) { NotYetBuilt(); }
