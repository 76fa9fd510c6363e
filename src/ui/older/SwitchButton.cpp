/*
 * Draws a tab as selected or not and fills it from one record. A tap goes through OnPointerClick
 * to the group, and nothing here changes the look on that path. Within this class the look and
 * `show` change together, in Show. The methods that take a record keep it and write its name
 * through Write, which translates it, while InitName writes its string untouched.
 */
#include "ui/older/SwitchButton.h"

#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "proto/records/ItemData.h"
#include "proto/records/SceneTypeData.h"
#include "proto/records/UGCGuideVideoData.h"
#include "ui/older/SwitchBtnManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(SwitchButton, ListItem,
         FIELDS(text, textOnColor, textOffColor, mtype, clickoff, mclickevent), METHODS(OnClick))

SwitchButton::SwitchButton() = default;
SwitchButton::~SwitchButton() = default;

// -- Looks -------------------------------------------------------------------------------------------

// A tab may lack any of its parts.
static void Enable(const Ref<engine::Picture>& picture, bool enabled) {
    if (picture)
        picture->SetEnabled(enabled);
}

// Switches the part's whole node, with whatever hangs below it; Enable above turns off the picture
// alone.
template <class T>
static void SwitchOn(const Ref<T>& part, bool on) {
    if (part)
        part->ThisNode().SetActive(on);
}

static void SetBold(const Ref<engine::Label>& label, bool bold) {
    if (!label)
        return;
    // Changed on a copy, so the rest of the label's style stays as it was.
    engine::TypeStyle style = label->Style();
    style.bold = bold;
    label->SetStyle(style);
}

// `show` is set whatever parts the tab has. Parts that the tab's type doesn't name are left as the
// template has them: Ol2, for one, never touches bg.
void SwitchButton::Show(bool selected) {
    show = selected;
    switch (mtype) {
    case switchbtntype::TM:
        if (text)
            text->SetColour(text->Colour().WithAlpha(selected ? 1 : 0.65f));
        break;
    case switchbtntype::OL: Enable(bg, !selected); break;
    case switchbtntype::OVI:
        Enable(bg, selected);
        SetBold(text, selected);
        break;
    case switchbtntype::ICON: Enable(mrawicon, selected); break;
    case switchbtntype::Ol2:
        SwitchOn(mrawicon, selected);
        SwitchOn(text, !selected);
        break;
    case switchbtntype::DE:
        SwitchOn(bg, !selected);
        SwitchOn(mrawicon, selected);
        break;
    case switchbtntype::BgAndTextColor:
    case switchbtntype::OV:
        Enable(bg, selected);
        if (mtype == switchbtntype::OV)
            SetBold(text, selected);
        if (text)
            text->SetColour(selected ? textOnColor : textOffColor);
        break;
    }
}

void SwitchButton::ClickShow() {
    Log::Info("mytyp->" + EnumName(mtype));
    Show(true);
}

void SwitchButton::OnClickOff() { Show(false); }

// The look comes first, so whoever hears mclickevent already gets true from getshow().
void SwitchButton::OnClickShow() {
    ClickShow();
    mclickevent();
}

// Goes by `show` alone and tells neither the group nor mclickevent, so the group's curbtn doesn't
// follow.
void SwitchButton::OnClick() {
    if (show)
        OnClickOff();
    else
        ClickShow();
}

void SwitchButton::OnPointerClick(const engine::PointerEvent&) {
    auto button = ThisNode().Get<engine::Button>();
    // A tab without a Button can be tapped; one whose Button isn't interactable swallows the tap,
    // as does a tab without a group.
    if (group_ && (!button || button->IsInteractable()))
        group_->OnClickBtn(this);
}

// -- What it stands for --------------------------------------------------------------------------------

static void Write(const Ref<engine::Label>& label, const std::string& name) {
    if (label)
        ConstantUtils::SetMultipleLanguageText(label, name);
}

void SwitchButton::Init(const Shared<ItemData>& data) {
    mdata = data;
    Write(text, data->name);
}

void SwitchButton::InitType(const Json& jsdata) { InitRow(jsdata, "element_sub_type"); }

void SwitchButton::InitSubType(const Json& jsdata, bool showicon) {
    // There is no row to read, so the icon is left alone whatever showicon says.
    if (jsdata.IsNull()) {
        Write(text, "全部");
        return;
    }
    // Has to come first: it sets the checkicon that is loaded below.
    InitRow(jsdata, "element_third_type");
    if (showicon)
        ListItem::Init(checkicon); // shows it as soon as it is there
}

// `kind` is the start of the keys: "element_sub_type" reads element_sub_type_icon and
// element_sub_type_name.
void SwitchButton::InitRow(const Json& row, const std::string& kind) {
    mjsdata = row;
    checkicon = row[kind + "_icon"].AsText();
    std::string name = row[kind + "_name"].AsText();
    Write(text, name);
    // Ol2 hides the text while selected, so a label below the icon, if there is one, bears the
    // name too.
    if (mrawicon)
        Write(mrawicon->ThisNode().GetBelow<engine::Label>(), name);
}

void SwitchButton::InitSceneType(const Shared<SceneTypeData>& jsdata) {
    scenetypedata = jsdata;
    Write(text, jsdata->scene_sub_type_name);
}

void SwitchButton::InitSceneStyle(const Shared<SceneStyleData>& jsdata) {
    scenestyledata = jsdata;
    Write(text, jsdata->scene_style_name);
}

void SwitchButton::InitGuideVideoData(const Shared<UGCGuideVideoData>& jsdata) {
    guidevideodata = jsdata;
    Write(text, jsdata->category_name);
}

void SwitchButton::InitName(const std::string& switchname) {
    if (text)
        text->SetText(switchname);
    if (mnum)
        mnum->SetText(switchname);
}

void SwitchButton::OnClear() {
    ListItem::OnClear();
    mdata = nullptr;
}
