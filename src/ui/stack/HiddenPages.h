// HiddenPages: pages that make room while something takes the whole screen, and come back as they were.
#pragma once

#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/IView.h"

class HiddenPages {
public:
    void Hide(std::initializer_list<EnumUIView> but = {}); // all that show
    void Show();                                           // those of them that are still there

private:
    std::vector<Ref<brask::uikit::IView>> pages_;
};
