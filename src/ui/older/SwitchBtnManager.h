// SwitchBtnManager: a row of tabs, of which one at most is selected. A tap selects a tab, a second one
// deselects it.
//
//   mTabs->InitChildButtons({this, &ProfileView::ShowSection}, 0); // hears of section 0 at once
//
// Whatever selects a tab by its index selects none when there is no such tab; owners pass -1.
// Not in use yet: RefreshButtons, ChangeNext, InitTypeButtons, InitSubTypeButtons, InitSceneTypeDataButtons,
// InitSceneStyleDataButtons, InitPhotoBgButtons.
#pragma once

#include "ui/older/SwitchButton.h"

using switchact = Callback<Shared<ItemData>>;
using switchjsact = Callback<Json>;  // null when the tab is deselected
using switchitemact = Callback<int>; // -1 when the tab is deselected
using switchindexname = Callback<std::string>;

class SwitchBtnManager final : public Behaviour {
    DESCRIBED(SwitchBtnManager)
    using Buttons = std::vector<Ref<SwitchButton>>;

    void OnClickBtn(const Ref<SwitchButton>& mbtn);   // a tap
    void InitBtnState(const Ref<SwitchButton>& mbtn); // selects it and tells nobody
    void RefreshButtons();                            // tells of the selected tab once more
    void ChangeNext();                                // taps the tab at curbtnindex
    void OffAllButton();
    void ClearButtons();
    int btncount() const { return int(mbtns.size()); }
    Buttons getshowbtns() const;

    // -- With the tabs that are there --------------------------------------------------------------
    void InitButtons(int index, bool initindex);
    void InitButtons(const Buttons& mitems, int index);
    void InitButtons(const switchitemact& callback, int index);
    void InitChildButtons(const switchitemact& callback, int index); // those that are switched on
    void SetButtons(const switchitemact& callback, int index, bool initbtn);
    void SetButtons(const switchitemact& callback);

    // -- With new tabs, one for each record; the first one is selected unless an index says else -----
    void InitButtons(const std::vector<Shared<ItemData>>& mitems, const switchact& callback);
    void InitButtons(const std::vector<Shared<UGCGuideVideoData>>& mitems,
                     const switchitemact& callback);
    void InitButtons(const std::vector<Any>& mitems, const switchitemact& callback);
    void InitTypeButtons(const Json& mitems, const switchjsact& callback, int _initindex);
    void InitSubTypeButtons(const Json& mitems, const switchjsact& callback, int _index,
                            bool showicon); // the first one, or none below 0
    void InitSceneTypeDataButtons(const std::vector<Shared<SceneTypeData>>& mdatas);
    void InitSceneStyleDataButtons(const std::vector<Shared<SceneStyleData>>& mdatas);
    void InitPhotoBgButtons(const std::vector<std::string>& mitems,
                            const switchindexname& callback);

    void Created() override;
    void PerFrame() override;

    bool canclick = true;
    Ref<SwitchButton> curbtn; // the selected tab
    int curbtnindex = 0;      // the last one that was, or was asked for
    switchact mact;
    switchjsact mjsact;
    switchitemact mitemact;
    switchindexname mindexnameact;

private:
    int IndexOf(const Ref<SwitchButton>& mbtn) const; // -1 when it is none of them
    void Take(const Buttons& tabs);
    void Begin(int index);
    void Press(int index);
    void Tell();
    void OffOthers();
    template <class Records, class Init>
    void Build(const Records& records, Init init);

    Buttons mbtns;
    Ref<SwitchButton> itemprefab;
    bool autoinit = false;
    int defuatbtn = 0;
    int rebuildCount = 5;
    int curCount = 0;
};
