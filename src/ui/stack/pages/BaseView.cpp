/*
 * Registers BaseView as a kind of Behaviour, with no fields listed.
 */
#include "ui/stack/pages/BaseView.h"

DESCRIBE(BaseView, Behaviour)
