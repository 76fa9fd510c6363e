/*
 * Runs a row of tabs of which at most one is selected. Tabs come from the template, from the
 * children or from records through Build, and Take makes them report to this group. A click or
 * Press ends in OnClickBtn, which stores the selection, lets Tell inform the callbacks and switch
 * off the other tabs, and restarts the layout passes of PerFrame. Selecting the current tab again
 * deselects it, so the ways that start afresh clear curbtn first.
 */
#include "ui/older/SwitchBtnManager.h"

#include "engine/layout/Layout.h"
#include "engine/ui/Label.h"
#include "proto/records/ItemData.h"
#include "proto/records/SceneTypeData.h"
#include "proto/records/UGCGuideVideoData.h"
#include "ui/older/PoolManager.h"

DESCRIBE(SwitchBtnManager, Behaviour, FIELDS(mbtns, itemprefab, autoinit, defuatbtn, rebuildCount))

void SwitchBtnManager::Created() {
    if (itemprefab)
        itemprefab->ThisNode().SetActive(false);
    // Assigns the list to itself, but also gives the tabs from the template their group.
    Take(mbtns);
    if (autoinit)
        InitButtons(defuatbtn, true);
}

// Tabs that change their size with their look need some frames until the row is laid out.
void SwitchBtnManager::PerFrame() {
    // The test comes before the count, so after a click a rebuildCount of 3 gives four passes, for
    // curCount 0 to 3.
    if (curCount > rebuildCount)
        return;
    engine::RebuildLayout(ThisNode());
    ++curCount;
}

// -- Selecting ---------------------------------------------------------------------------------------

int SwitchBtnManager::IndexOf(const Ref<SwitchButton>& mbtn) const {
    auto place = std::ranges::find(mbtns, mbtn);
    return place == mbtns.end() ? -1 : int(place - mbtns.begin());
}

void SwitchBtnManager::OnClickBtn(const Ref<SwitchButton>& mbtn) {
    if (!canclick)
        return;
    if (curbtn && curbtn == mbtn) {
        // Cleared before the callbacks, so that they find no tab selected. They hear of it through
        // an empty Json and the index -1; the tab changes its look only if clickoff is set.
        curbtn = nullptr;
        mjsact(Json());
        mitemact(-1);
        if (mbtn->clickoff)
            mbtn->OnClickOff();
        return;
    }
    // Index and tab are stored before Tell, which reads curbtn and whose listeners may ask for
    // either.
    curbtnindex = IndexOf(mbtn);
    curbtn = mbtn;
    Tell();
    engine::RebuildLayout(ThisNode());
    curCount = 0;
}

// Tells the callbacks of the selected tab once more, without the deselecting that a second click
// would cause.
void SwitchBtnManager::RefreshButtons() {
    if (curbtn)
        Tell();
}

// Whoever hears of the tab may select another one, or build the tabs anew.
void SwitchBtnManager::Tell() {
    // Held in a local, as a callback may change curbtn halfway. OffOthers comes last and goes by
    // the curbtn of that moment, so a tab selected by a callback stays on.
    Ref<SwitchButton> mbtn = curbtn;
    mbtn->OnClickShow();
    mact(mbtn->mdata);
    mjsact(mbtn->mjsdata);
    mitemact(IndexOf(mbtn));
    mindexnameact(mbtn->text ? mbtn->text->Text() : "");
    OffOthers();
}

void SwitchBtnManager::OffOthers() {
    // Loops over a copy, because a tab that is switched off may lead to changes in mbtns.
    for (const auto& tab : Buttons(mbtns)) // some may have gone with their nodes
        if (tab && tab != curbtn)
            tab->OnClickOff();
}

// Selects a tab by its look alone: no callback hears of it. For the tab already selected it only
// forgets the selection.
void SwitchBtnManager::InitBtnState(const Ref<SwitchButton>& mbtn) {
    if (curbtn && curbtn == mbtn) {
        curbtn = nullptr;
        return;
    }
    curbtnindex = IndexOf(mbtn);
    curbtn = mbtn;
    mbtn->ClickShow();
    OffOthers();
}

void SwitchBtnManager::ChangeNext() { Press(curbtnindex); }

// With curbtn empty, OffOthers spares no tab. The callbacks are not told.
void SwitchBtnManager::OffAllButton() {
    curbtn = nullptr;
    OffOthers();
}

SwitchBtnManager::Buttons SwitchBtnManager::getshowbtns() const {
    Buttons shown;
    std::ranges::copy_if(mbtns, std::back_inserter(shown),
                         [](const auto& tab) { return tab && tab->getshow(); });
    return shown;
}

// -- With the tabs that are there --------------------------------------------------------------------

void SwitchBtnManager::Take(const Buttons& tabs) {
    mbtns = tabs;
    for (const auto& tab : mbtns)
        tab->group_ = this;
}

// An index out of range is ignored, so -1 serves to start with no tab selected.
void SwitchBtnManager::Press(int index) {
    if (index >= 0 && index < btncount())
        OnClickBtn(mbtns[index]);
}

void SwitchBtnManager::Begin(int index) {
    // Without this, starting on the tab that was selected before would deselect it.
    curbtn = nullptr;
    curbtnindex = index;
    Press(index);
}

void SwitchBtnManager::InitButtons(int index, bool) { Begin(index); }

void SwitchBtnManager::InitButtons(const Buttons& mitems, int index) {
    Take(mitems);
    Begin(index);
}

void SwitchBtnManager::InitButtons(const switchitemact& callback, int index) {
    mitemact = callback;
    Begin(index);
}

// Takes the children that are switched on and have a SwitchButton, so the indices count those tabs
// and not all children.
void SwitchBtnManager::InitChildButtons(const switchitemact& callback, int index) {
    Buttons tabs;
    for (Node* child : ThisNode().Children())
        if (auto tab = child->IsSwitchedOn() ? child->Get<SwitchButton>() : Ref<SwitchButton>())
            tabs.push_back(tab);
    Take(tabs);
    InitButtons(callback, index);
}

void SwitchBtnManager::SetButtons(const switchitemact& callback, int index, bool initbtn) {
    // A bad index leaves everything as it was, the former callback included.
    if (index < 0 || index >= btncount())
        return;
    SetButtons(callback);
    curbtnindex = index;
    // curbtn was just cleared, so either way selects. The click tells the callbacks; the other way
    // changes only the look.
    if (initbtn)
        OnClickBtn(mbtns[index]);
    else
        InitBtnState(mbtns[index]);
}

void SwitchBtnManager::SetButtons(const switchitemact& callback) {
    mitemact = callback;
    curbtn = nullptr;
}

// -- With new tabs -----------------------------------------------------------------------------------

void SwitchBtnManager::ClearButtons() {
    // mbtns is emptied first, so that nothing set off by Clear reaches the old tabs through it.
    for (const auto& tab : std::exchange(mbtns, {})) {
        if (!tab)
            continue;
        tab->ThisNode().SetActive(false); // until the frame ends, so that it takes no room
        tab->Clear();
    }
    mact = nullptr;
    mitemact = nullptr;
    curbtn = nullptr;
}

// Makes one tab for each record, in their order. `init` runs before Take, so a tab has no new
// group yet while it is filled; a pooled one may still hold an earlier one.
template <class Records, class Init>
void SwitchBtnManager::Build(const Records& records, Init init) {
    itemprefab->ThisNode().SetActive(false);
    Buttons tabs;
    for (const auto& record : records) {
        auto tab = PoolManager::GetGameObject<SwitchButton>(itemprefab);
        Node& node = tab->ThisNode();
        node.SetParent(&ThisNode(), Keep::LocalPlace);
        node.SetLocalScale(Vector3::One);
        node.SetLocalPosition({});
        init(*tab, record);
        tabs.push_back(tab);
    }
    Take(tabs);
}

void SwitchBtnManager::InitButtons(const std::vector<Shared<ItemData>>& mitems,
                                   const switchact& callback) {
    ClearButtons();
    // Set only after ClearButtons, which empties it, and before Press, which already reports the
    // first tab. The builders below that take a callback keep the same order.
    mact = callback;
    Build(mitems, [](SwitchButton& tab, const auto& record) { tab.Init(record); });
    Press(0);
}

void SwitchBtnManager::InitButtons(const std::vector<Shared<UGCGuideVideoData>>& mitems,
                                   const switchitemact& callback) {
    ClearButtons();
    mitemact = callback;
    Build(mitems, [](SwitchButton& tab, const auto& record) { tab.InitGuideVideoData(record); });
    Press(0);
}

void SwitchBtnManager::InitButtons(const std::vector<Any>& mitems, const switchitemact& callback) {
    ClearButtons();
    mitemact = callback;
    // The records only set the number of tabs; the callback gets the index and has to look up the
    // record itself.
    Build(mitems, [](SwitchButton&, const Any&) {});
    Press(0);
}

void SwitchBtnManager::InitTypeButtons(const Json& mitems, const switchjsact& callback,
                                       int _initindex) {
    ClearButtons();
    mjsact = callback;
    Build(mitems.Items(), [](SwitchButton& tab, const Json& row) { tab.InitType(row); });
    // An index out of range builds the tabs but selects none.
    Press(_initindex);
}

void SwitchBtnManager::InitSubTypeButtons(const Json& mitems, const switchjsact& callback,
                                          int _index, bool showicon) {
    ClearButtons();
    mjsact = callback;
    Build(mitems.Items(),
          [showicon](SwitchButton& tab, const Json& row) { tab.InitSubType(row, showicon); });
    // A negative index leaves the new tabs unselected.
    if (_index >= 0)
        Press(0);
}

// Takes no callback, and ClearButtons has emptied mact and mitemact, so neither hears of the first
// press.
void SwitchBtnManager::InitSceneTypeDataButtons(const std::vector<Shared<SceneTypeData>>& mdatas) {
    ClearButtons();
    Build(mdatas, [](SwitchButton& tab, const auto& record) { tab.InitSceneType(record); });
    Press(0);
}

void SwitchBtnManager::InitSceneStyleDataButtons(
    const std::vector<Shared<SceneStyleData>>& mdatas) {
    ClearButtons();
    Build(mdatas, [](SwitchButton& tab, const auto& record) { tab.InitSceneStyle(record); });
    Press(0);
}

// The callback gets the text of the tab's label, or an empty string if the tab has none.
void SwitchBtnManager::InitPhotoBgButtons(const std::vector<std::string>& mitems,
                                          const switchindexname& callback) {
    ClearButtons();
    mindexnameact = callback;
    Build(mitems, [](SwitchButton& tab, const std::string& name) { tab.InitName(name); });
    Press(0);
}
