/*
 * Lists the offered paints, with a row of cells for each kind. AddMatList keeps the full set, Fill
 * narrows it to the user's own when the page's tab asks for that, and InitItem shows the result.
 * Rows and cells are reused, and surplus ones are hidden, not destroyed. Clear hides the rows but
 * keeps the paints, so that a later CheckHaved can show them again.
 */
#include "editor/cobuild/DecorTypeMatsScrollList.h"

#include "config/language/MultipleLanguageManager.h"
#include "editor/cobuild/CommonBuildSceneController.h"
#include "editor/cobuild/CommonBuildSceneView.h"
#include "editor/cobuild/MatInfo.h"
#include "editor/cobuild/MatsSubItem.h"
#include "engine/controls/ScrollView.h"
#include "engine/ui/Label.h"

DESCRIBE(DecorTypeItem, Behaviour, FIELDS(Layout, tip))
DESCRIBE(DecorTypeMatsScrollList, Behaviour, FIELDS(Rect))

// The nth copy of the first child, which never shows itself.
static Ref<Node> Nth(const Ref<Node>& parent, int number) {
    // Child 0 is the pattern, so callers count from 1. With three children, number 2 reuses the
    // last and number 3 makes a copy.
    auto copy =
        number < parent->ChildCount() ? parent->Child(number) : parent->Child(0)->Copy(parent);
    copy->SetActive(true);
    return copy;
}
static void HideFrom(const Ref<Node>& parent, int number) {
    for (int i = number; i < parent->ChildCount(); ++i)
        parent->Child(i)->SetActive(false);
}

void DecorTypeItem::Init(const std::string& content, const List<Shared<MatInfo>>& mats) {
    ShowTranslated(tip, content);
    tip->ThisNode().SetActive(!content.empty());
    int count = 0;
    for (const auto& paint : mats)
        Nth(Layout, ++count)->Get<MatsSubItem>()->Show(paint);
    // After two paints count is 2, so the cells from 3 on, left from a longer list, are hidden.
    HideFrom(Layout, count + 1);
}

void DecorTypeMatsScrollList::AddMatList(const Decors& decors) {
    AllDecorsMats = decors;
    CheckHaved();
}

static bool ShowsAll() {
    auto view = CommonBuildSceneController::Instance->commonBuildSceneView;
    return !view || view->allhaved;
}

void DecorTypeMatsScrollList::CheckHaved() {
    Rect->Stop();
    Rect->SetPosition({0, 1}); // its top
    Fill();
}

void DecorTypeMatsScrollList::Fill() {
    if (ShowsAll())
        return InitItem(AllDecorsMats);
    // A kind gets its entry only with its first owned paint, so no heading stands over an empty
    // row.
    Decors own;
    for (const auto& [kind, paints] : AllDecorsMats)
        for (const auto& paint : paints)
            if (paint->haved)
                own[kind].push_back(paint);
    InitItem(own);
}

// Where each kind has but one paint, they share rows without headings: the paint says its name.
static DecorTypeMatsScrollList::Decors InFewRows(const DecorTypeMatsScrollList::Decors& decors) {
    // A single kind with more than one paint keeps the headings for all. This is judged after the
    // narrowing: kinds of 4 and 3 paints share rows once the user's own list has one of each.
    List<Shared<MatInfo>> all;
    for (const auto& [kind, paints] : decors) {
        if (paints.size() != 1)
            return decors;
        all.push_back(paints[0]);
    }
    DecorTypeMatsScrollList::Decors joined;
    if (!all.empty())
        joined[""] = all;
    return joined;
}

void DecorTypeMatsScrollList::InitItem(const Decors& decors) {
    int count = 0;
    for (const auto& [kind, paints] : InFewRows(decors))
        Nth(Rect->content, ++count)->Get<DecorTypeItem>()->Init(kind, paints);
    HideFrom(Rect->content, count + 1);
}

void DecorTypeMatsScrollList::Clear() { HideFrom(Rect->content, 1); }

void DecorTypeMatsScrollList::Renew() {
    // With all paints listed, a purchase changes no rows, so refreshing the cells is enough. The
    // user's own list may gain a paint and is filled again, but without the jump to the top that
    // CheckHaved makes.
    if (!ShowsAll())
        return Fill();
    for (const auto& cell : ThisNode().GetAllBelow<MatsSubItem>())
        cell->Refresh();
}

void DecorTypeMatsScrollList::AddBugEvent(int jb, int zs) {
    jbCost += jb;
    zsCost += zs;
}
