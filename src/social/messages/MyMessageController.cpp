/*
 * Publishes the shared instance in Init, then answers that and a page request with NotYetBuilt.
 */
#include "social/messages/MyMessageController.h"

DESCRIBE(MyMessageController, brask::uikit::BaseController)

void MyMessageController::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}

void MyMessageController::RefreshNextPage(int, int, int, MessagePageType, const Callback<Json>&) {
    NotYetBuilt();
}
