/*
 * Lists both fields by name, so that a template can fill them.
 */
#include "ui/widgets/Attach.h"

DESCRIBE(Attach, Behaviour, FIELDS(objs, sprites))
