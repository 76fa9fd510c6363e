// SwitchButton: one tab of a SwitchBtnManager, which decides whether a tap selects it.
#pragma once

#include "engine/input/PointerEvent.h"
#include "engine/scene/Handler.h"
#include "ui/older/ListItem.h"

class SceneStyleData;
class SceneTypeData;
class SwitchBtnManager;
class UGCGuideVideoData;

// How a tab shows that it is selected:
//   TM            its text isn't faded
//   OL            no background
//   OVI           background, bold text
//   ICON          icon
//   Ol2           icon in the place of its text
//   DE            icon in the place of its background
//   BgAndTextColor, OV   background and another colour of text; OV is bold, too
ENUM(switchbtntype, TM, OL, OVI, ICON, Ol2, DE, BgAndTextColor, OV)

class SwitchButton final : public ListItem, public engine::PointerHandler {
    DESCRIBED(SwitchButton)
    SwitchButton();
    ~SwitchButton() override;

    void ClickShow();   // looks selected
    void OnClickOff();  // doesn't
    void OnClickShow(); // looks selected and tells its template
    void OnClick();     // turns about by itself, whatever the group says
    bool getshow() const { return show; }

    // -- What it stands for; names are translated ------------------------------------------------
    using ListItem::Init;
    void Init(const Shared<ItemData>& data);
    void InitType(const Json& jsdata);
    void InitSubType(const Json& jsdata, bool showicon); // null: the tab for all of them
    void InitSceneType(const Shared<SceneTypeData>& jsdata);
    void InitSceneStyle(const Shared<SceneStyleData>& jsdata);
    void InitGuideVideoData(const Shared<UGCGuideVideoData>& jsdata);
    void InitName(const std::string& switchname); // as it is

    void OnPointerClick(const engine::PointerEvent& event) override;

    Ref<engine::Label> text;
    bool clickoff = false; // also looks deselected when a second tap deselects it
    Shared<ItemData> mdata;
    Json mjsdata;
    Shared<SceneTypeData> scenetypedata;
    Shared<SceneStyleData> scenestyledata;
    Shared<UGCGuideVideoData> guidevideodata;

protected:
    void OnClear() override;

private:
    friend class SwitchBtnManager;
    void Show(bool selected);
    void InitRow(const Json& row, const std::string& kind);

    Colour textOnColor;
    Colour textOffColor;
    switchbtntype mtype = switchbtntype::TM;
    engine::Handler mclickevent;
    Ref<SwitchBtnManager> group_;
    bool show = false;
};
