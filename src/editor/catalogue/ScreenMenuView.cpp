/*
 * Fills rows of filter buttons from JSON and sends what is marked in them as a ScreenData.
 * StartScreen reads the rows, keeps the marked buttons in confirmed_, sends the event and closes
 * the menu. Closing puts the marks back to confirmed_, so marks that weren't confirmed are lost.
 * The price and order rows aren't filled from data but use the buttons they have.
 */
#include "editor/catalogue/ScreenMenuView.h"

#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Label.h"
#include "ui/older/PoolManager.h"
#include "ui/older/SwitchBtnManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(ScreenMenuView, SidePanel,
         FIELDS(mrect, typeswitch, styleswitch, tagswitch, priceswitch, orderswitch, typebtn,
                stylebtn, tagbtn),
         METHODS(CloseForm, StartScreen, ResetScreen))
DESCRIBE(ScreenMenuView::ScreenData, Record, FIELDS(style_id, tag_ids, buy_type_id, order_type_id))

void ScreenMenuView::OnAwake() {
    // These are only the patterns that Fill copies, so they stay hidden themselves.
    for (const auto& button : {typebtn, stylebtn, tagbtn})
        button->ThisNode().SetActive(false);
    for (const auto& row : {typeswitch, styleswitch, tagswitch})
        row->canclick = false; // a tap turns its button about, and no other one
    for (const auto& row : {priceswitch, orderswitch}) {
        row->InitChildButtons({}, -1);
        row->OffAllButton();
    }
}

// -- What there is to choose -----------------------------------------------------------------------------------------

void ScreenMenuView::SetData(const Json&, const Json& styles, const Json& tags, const Json&,
                             const Json&) {
    RefreshStyles(styles);
    RefreshTags(tags);
    // Comes after both rows are filled, since their new buttons change how much room the content
    // takes.
    engine::RebuildLayout(*mrect->content);
}

void ScreenMenuView::RefreshStyles(const Json& styles) {
    Fill(styleswitch, stylebtn, styles, "element_style_name");
}
void ScreenMenuView::RefreshTags(const Json& tags) {
    Fill(tagswitch, tagbtn, tags, "element_tag_name");
}
void ScreenMenuView::RefreshTypes(const Json& subTypes) {
    Fill(typeswitch, typebtn, subTypes, "element_sub_type_name");
}

void ScreenMenuView::Fill(const Ref<SwitchBtnManager>& row, const Ref<SwitchButton>& button,
                          const Json& items, const std::string& name) {
    row->ClearButtons();
    std::vector<Ref<SwitchButton>> buttons;
    for (const Json& item : items.Items()) {
        // A button from the pool may have served before, so parent, data, mark and text are all
        // set anew.
        auto made = PoolManager::GetGameObject<SwitchButton>(button);
        made->ThisNode().SetParent(&row->ThisNode(), Keep::LocalPlace);
        // Chosen reads the ids back from here.
        made->mjsdata = item;
        made->OnClickOff();
        ConstantUtils::SetMultipleLanguageText(made->text, item[name].AsText());
        buttons.push_back(made);
    }
    row->InitButtons(buttons, -1);
}

// -- The choice ------------------------------------------------------------------------------------------------------

static std::string Chosen(const Ref<SwitchBtnManager>& row, const std::string& id) {
    // Marked buttons with the ids 3 and 8 give "3,8"; none give an empty string.
    std::vector<std::string> ids;
    for (const auto& button : row->getshowbtns())
        ids.push_back(button->mjsdata[id].AsText());
    return engine::Join(ids, ",");
}
std::string ScreenMenuView::GetStyleArgs() const { return Chosen(styleswitch, "element_style_id"); }
std::string ScreenMenuView::GetTagArgs() const { return Chosen(tagswitch, "element_tag_id"); }

void ScreenMenuView::StartScreen() {
    auto choice = Create<ScreenData>();
    choice->style_id = GetStyleArgs();
    choice->tag_ids = GetTagArgs();
    // Without a choice the field stays unset. The two rows number in opposite ways: the first
    // price is "2", the first order is "1".
    if (priceswitch->curbtn)
        choice->buy_type_id = priceswitch->curbtnindex == 0 ? "2" : "1";
    if (orderswitch->curbtn)
        choice->order_type_id = orderswitch->curbtnindex == 0 ? "1" : "2";
    Log::Info("screen: " + engine::ToJson(choice).Write());
    curscreendata = choice;
    // Has to be done before CloseForm, which restores the marks from this list and would otherwise
    // undo the choice just sent.
    confirmed_.clear();
    for (const auto& row : {styleswitch, tagswitch, priceswitch, orderswitch})
        for (const auto& button : row->getshowbtns())
            confirmed_.emplace_back(row, button);
    Watcher::Dispatch(MoxEventType::ElementScreen, choice);
    CloseForm();
}

// Changes the marks only; the catalogue hears of it through ResetScreen.
void ScreenMenuView::ClearChoice() {
    confirmed_.clear();
    ShowConfirmed();
}

void ScreenMenuView::ShowConfirmed() {
    for (const auto& row : {styleswitch, tagswitch, priceswitch, orderswitch})
        row->OffAllButton();
    // A button may be gone since it was confirmed, hence the test. Rows with canclick mark it
    // through the row, the others through the button itself.
    for (const auto& [row, button] : confirmed_)
        if (button)
            row->canclick ? row->InitBtnState(button) : button->ClickShow();
}

void ScreenMenuView::CloseForm() {
    SlideOut();
    ShowConfirmed();
}

void ScreenMenuView::ResetScreen() {
    // The event below carries a null ScreenData, which asks for everything. Unlike StartScreen,
    // this leaves the menu open.
    ClearChoice();
    priceswitch->InitButtons(0, true);
    orderswitch->InitButtons(0, true);
    Watcher::Dispatch(MoxEventType::ElementScreen, Shared<ScreenData>());
}
