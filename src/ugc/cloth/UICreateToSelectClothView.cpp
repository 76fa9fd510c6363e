/*
 * Shows the garments that can be painted, from lists that are handed in. Types and clothes go on
 * to their own panels, while the third types become a row of toggles that is built here. Tapping
 * one of these only publishes it in UICreateClothDataModel as CurThirdType; the page itself loads
 * nothing and changes its clothes when ShowCloth is called.
 */
#include "ugc/cloth/UICreateToSelectClothView.h"

#include "assets/cache/ResourceUtility.h"
#include "avatar/record/MouldReplies.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "ugc/cloth/UICreateCharacterElementListPanel.h"
#include "ugc/cloth/UICreateCharacterElementTypePanel.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ugc/create/ElementReplies.h"
#include "ugc/create/UgcCreateForm.h"

DESCRIBE(UICreateToSelectClothView, brask::uikit::BaseView)

using VantaClient::UserElementSubTypeData, VantaClient::UserElementThirdTypeData;

void UICreateToSelectClothView::OnCreate() {
    BaseView::OnCreate();
    // Both panels are found even if they are inactive in the prefab.
    mCreateClothTypePanel =
        mFrameObj->GetBelow<UICreateCharacterElementTypePanel>(Inactive::Include);
    mCreateClothListPanel =
        mFrameObj->GetBelow<UICreateCharacterElementListPanel>(Inactive::Include);
    mClothSubTypeCell = mFrameObj->FindDeep("normalElementSubTypeCell");
    mFrameObj->Find("top/Back")
        ->Get<engine::Button>()
        ->clicked.Add({this, &UICreateToSelectClothView::BackToCreateMainView});
}

// Only what covers a body has room for a painting.
UICreateToSelectClothView::Types UICreateToSelectClothView::Paintable(const Types& all) {
    // Keeps the order of the given list. The ids are compared as numbers, so "7" stays and "8" is
    // dropped, and as no id occurs twice below, no type is added twice.
    Types paintable;
    for (const auto& type : all)
        for (const int id : {1, 2, 3, 7, 30})
            if (engine::ToInt(type->element_sub_type_id) == id)
                paintable.push_back(type);
    return paintable;
}

void UICreateToSelectClothView::ShowType(const Types& data) { mCreateClothTypePanel->Init(data); }

void UICreateToSelectClothView::ShowThirdType(
    const List<Shared<UserElementThirdTypeData>>& thirdtypelist) {
    auto content = mClothSubTypeCell->Parent();
    // The template sits among its own copies. The 1 spares the first child, so the template has to
    // stay first or there is nothing left to copy.
    VantaClient::ResourceUtility::ClearChildren(content, 1);
    const auto current =
        UICreateClothDataModel::Get()->Find<Shared<UserElementThirdTypeData>>("CurThirdType");
    for (const auto& type : thirdtypelist) {
        auto cell = mClothSubTypeCell->Copy(content);
        cell->SetActive(true);
        cell->FindDeep("Label")->Get<engine::Label>()->SetText(type->element_third_type_name);
        cell->FindDeep("New")->SetActive(type->new_num > 0);
        auto toggle = cell->Get<engine::Toggle>();
        // Compared by id, so the choice is found again in a newly loaded list with other objects.
        // It is set silently, since drawing the row is not a choice; with no current type all stay
        // off.
        toggle->SetOnSilently(current &&
                              current->element_third_type_id == type->element_third_type_id);
        // The toggle holds the type by a shared pointer, so it stays valid after the list is gone.
        toggle->changed.Add({this, [type](bool on) {
                                 if (on)
                                     UICreateClothDataModel::Get()->UpdateData(
                                         UICreateClothDataModel::CurThirdType, type);
                             }});
    }
}

void UICreateToSelectClothView::ShowCloth(const List<Shared<ElementData>>& data) {
    mCreateClothListPanel->Init(data);
}

void UICreateToSelectClothView::BackToCreateMainView() {
    Hide();
    Watcher::Dispatch(MoxEventType::OPEN_GUCCREATE_VIEW_ARGS, int(UgcTab::Clothing));
}
