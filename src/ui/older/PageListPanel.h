// PageListPanel: a panel that grows page by page: near its end it asks for the next one.
#pragma once

#include "ui/older/BaseListPanel.h"

namespace engine {
class ScrollView;
}

class PageListPanel : public BaseListPanel {
    DESCRIBED(PageListPanel)

    void Init(const AnyList& data) override; // the first page
    void RefreshList(const AnyList& data, int page);

    Ref<engine::ScrollView> ScrollRect;
    Callback<> RefreshAction; // asks for the page after CurPageSize
    int CurPageSize = 1;

    void Created() override;
};
