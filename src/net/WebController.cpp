/*
 * Describes WebController as a CSingletion and defines its login request.
 */
#include "net/WebController.h"

DESCRIBE(WebController, CSingletion<WebController>)

void WebController::MainLogin(const Callback<>&, const Callback<std::string>&) { NotYetBuilt(); }
