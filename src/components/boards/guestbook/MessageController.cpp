/*
 * Describes the view and the controller; their settings stand in the header.
 */
#include "components/boards/guestbook/MessageController.h"

DESCRIBE(MessageView, FormView)
DESCRIBE(MessageController, PageController)
