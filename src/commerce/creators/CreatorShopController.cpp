/*
 * Opens and closes the page of one person's shop as messages ask for it, and closes it when the
 * user goes elsewhere. Init binds all this and sets `instance`, so it has to run first.
 */
#include "commerce/creators/CreatorShopController.h"

#include "commerce/creators/CreatorShopView.h"
#include "commerce/dialog/WhenElsewhere.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CreatorShopController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void CreatorShopController::Init() {
    BaseController::Init();
    instance = this;
    using C = CreatorShopController;
    BindMsg(GameCustomEvent::OPEN_CreatorShop_VIEW, {this, &C::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_CreatorShop_VIEW, {this, &C::OnCloseView});
    WhenElsewhere(this, {this, &C::OnCloseView});
}

void CreatorShopController::OnOpenView(const Any& userId) {
    // A message that carries no string counts as empty, and no page opens.
    const std::string whose = userId.TryAs<std::string>().value_or("");
    if (whose.empty())
        return;
    UIManager::Open(mView, EnumUIView::CreatorShopView);
    mView->OnShowList(whose);
}

void CreatorShopController::OnCloseView() { UIManager::Close(mView); }
