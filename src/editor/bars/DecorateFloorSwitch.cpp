/*
 * Pages through floors with two tabs. curfloor counts from 1 and is the chosen floor, while
 * curindex counts from 0 and says what the lower tab shows, so paging leaves the choice alone.
 */
#include "editor/bars/DecorateFloorSwitch.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(DecorateFloorSwitch, Behaviour, FIELDS(leftswitchbtn, rightswitchbtn, leftbtn, rightbtn),
         METHODS(AddFloorCount, OnClickLeftBtn, OnClickRightBtn))
DESCRIBE(ScenehomeFloorSwitch, DecorateFloorSwitch)

static constexpr const char* numcn[] = {"一层", "二层", "三层", "四层", "五层",
                                        "六层", "七层", "八层", "九层", "十层"};

void DecorateFloorSwitch::Created() {
    int place = 0;
    for (const auto& tab : Tabs()) {
        // place is copied for each tab, as the loop goes on counting. With curindex 3, the upper
        // tab gives 3 + 1 + 1, floor 5.
        tab->changed.Add({this, [this, place](bool isOn) {
                              if (!isOn)
                                  return;
                              curfloor = curindex + place + 1;
                              changeflooraction(curfloor);
                          }});
        ++place;
    }
    Refresh();
}

void DecorateFloorSwitch::SetFloorCount(int count) {
    // Limited by the names there are: 0 becomes 1 and 12 becomes 10.
    floorcount = std::clamp(count, 1, int(std::size(numcn)));
    Page(0);
}

void DecorateFloorSwitch::AddFloorCount() { Toast("暂未开放", 1.5f); }

void DecorateFloorSwitch::SetFloor(int floor) {
    curfloor = floor;
    curindex = floor - 1; // so that its tab shows
    Page(0);
}

void DecorateFloorSwitch::OnClickLeftBtn() { Page(-1); }
void DecorateFloorSwitch::OnClickRightBtn() { Page(1); }

void DecorateFloorSwitch::Page(int by) {
    // The last start leaves both tabs filled. Of 5 floors, SetFloor(5) asks for index 4 and gets
    // 3, so floors 4 and 5 show.
    curindex = std::clamp(curindex + by, 0, std::max(floorcount - 2, 0));
    Refresh();
}

void DecorateFloorSwitch::Refresh() {
    leftbtn->SetActive(curindex > 0);
    rightbtn->SetActive(curindex + 2 < floorcount);
    ThisNode().Find("Name")->SetActive(floorcount <= 2); // with more floors an arrow stands there
    // The chosen floor may be on neither tab, and then both stay off.
    ThisNode().Get<engine::ToggleGroup>()->SetAllOff();
    int floor = curindex;
    for (const auto& tab : Tabs()) {
        tab->ThisNode().SetActive(floor < floorcount);
        if (floor < floorcount)
            ShowTranslated(tab->ThisNode().GetBelow<engine::Label>(Inactive::Include),
                           numcn[floor]);
        // Raising floor first makes it count from 1 like curfloor. Set silently, so that a refresh
        // doesn't call changeflooraction.
        if (++floor == curfloor)
            tab->SetOnSilently(true);
    }
}
