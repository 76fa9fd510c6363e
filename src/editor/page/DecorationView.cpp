/*
 * Registers the page under FormView; it adds no behaviour here.
 */
#include "editor/page/DecorationView.h"

DESCRIBE(DecorationView, FormView)
