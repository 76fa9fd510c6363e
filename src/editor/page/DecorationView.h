// DecorationView: the page of the scene editor, whose work DecorationForm does.
#pragma once

#include "ui/mvc/FormPages.h"

class DecorationView final : public FormView {
    DESCRIBED(DecorationView)
    DecorationView() : FormView({.mPrefabPath = "PersonCenter/DecorationView"}) {}
};
