/*
 * Opens and closes the card in answer to messages. The controller checks the texts, closes the
 * card before and pushes a new page, which then gets the texts through SetData. A card can go in
 * several ways: by its own buttons, by the close message, by the next tip or when a load view
 * opens.
 */
#include "ui/dialogs/UITipsCtr.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UITipsCtr, brask::uikit::BaseController)
DESCRIBE(UITipsView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void UITipsCtr::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_UITips_VIEW, {this, &UITipsCtr::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_UITips_VIEW, {this, &UITipsCtr::OnCloseView});
    // When somebody calls the user to a room, the card closes.
    BindMsg(GameCustomEvent::OPEN_LOAD_VIEW, {this, [this](const Any&) { OnCloseView(); }});
}
void UITipsCtr::OnOpenView(const Any& thing) {
    auto texts = thing.As<std::vector<std::string>>();
    // The order counts as well: icon address, name, description. Anything but three is logged, and
    // a card that is open stays.
    if (texts.size() != 3)
        return Log::Warning("a tip without its three texts");
    // Comes before the push, which overwrites the reference to the older card.
    OnCloseView();
    uITipsView = UIManager::Inst()->PushView(EnumUIView::UITipsView).As<UITipsView>();
    // Empty if no page of this type came back; then there is nothing to fill.
    if (uITipsView)
        uITipsView->SetData(texts[0], texts[1], texts[2]);
}
void UITipsCtr::OnCloseView() { UIManager::Close(uITipsView); }

void UITipsView::OnCreate() {
    BaseView::OnCreate();
    // Both buttons close the page directly, without going through the controller.
    for (const char* name : {"Close", "Behind"})
        Frame()->FindDeep(name)->Get<engine::Button>()->clicked.Add(
            {this, [this] { UIManager::Inst()->CloseView(this); }});
}
// Name and description are translated, while the address goes to the loader as it is.
void UITipsView::SetData(const std::string& icon_url, const std::string& name,
                         const std::string& desc) {
    ShowTranslated(Frame()->FindDeep("name")->Get<engine::Label>(), name);
    ShowTranslated(Frame()->FindDeep("desc")->Get<engine::Label>(), desc);
    PictureLoader::Show(Frame()->FindDeep("icon")->Get<engine::Picture>(), icon_url,
                        DownType::Texture);
}
