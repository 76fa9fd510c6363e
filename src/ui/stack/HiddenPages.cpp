#include "ui/stack/HiddenPages.h"

#include "ui/mvc/BaseView.h"
#include "ui/mvc/Emvc.h"

void HiddenPages::Hide(std::initializer_list<EnumUIView> but) {
    for (const auto& [id, name] : NamesOf(EnumUIView()).Values()) {
        auto page =
            brask::uikit::Emvc::Inst()->ViewMgr()->GetView(int(id)).As<brask::uikit::BaseView>();
        if (!page || !page->IsShow() || page->ViewCfgData().mRootNodeLayer == UILayer::System ||
            EnumUIView(id) == EnumUIView::LoadView ||
            std::ranges::find(but, EnumUIView(id)) != but.end())
            continue;
        page->Hide();
        pages_.push_back(page);
    }
    std::erase_if(pages_, [](const auto& page) { return !page; }); // closed since
    std::ranges::sort(pages_, {}, [](const auto& page) {
        return page->ParentHolder() ? page->ParentHolder()->SiblingIndex() : 0;
    });
}

void HiddenPages::Show() {
    auto pages = std::exchange(pages_, {});
    std::erase_if(pages, [](const auto& page) { return !page; });
    for (const auto& page : pages)
        page->Show();
    for (const auto& page : pages) // some, like the hub's tabs, come over all others when they show
        if (page && page->ParentHolder())
            page->ParentHolder()->SetLastSibling();
}
