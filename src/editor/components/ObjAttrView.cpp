/*
 * Shows and edits the name, transform, colour and surfaces of the chosen thing, showbuild. OnOpen
 * fills the fields; a finished edit raises an event of AxisInput, and the matching Editor method
 * reads the fields back and passes the result to Put, which applies it and records a step.
 * RefreshOperatingStep fills the fields again while the panel is enabled. Choosing a surface swaps
 * the attributes for the texture view until that closes.
 */
#include "editor/components/ObjAttrView.h"

#include "building/LookStep.h"
#include "components/boards/drawing/MoxColorPick.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "editor/textures/Folding.h"
#include "editor/textures/colorinput.h"
#include "editor/textures/componentitem.h"
#include "editor/textures/materialinput.h"
#include "editor/textures/textureview.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/ToggleGroup.h"
#include "proto/records/ItemData.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"

#include <cmath>

DESCRIBE(AxisInput, Behaviour,
         FIELDS(posx, posy, posz, erotx, eroty, erotz, scalex, scaley, scalez))
DESCRIBE(ComponentView, Behaviour, FIELDS(mitem))
DESCRIBE(ObjAttrView, Behaviour,
         FIELDS(maxisinput, nameinput, mcolorinput, mmaterialinput, mcolorpick, componentview,
                objview, mtextureview),
         METHODS(OnClickClose, ClickColorPickBox))

using DecorateStep::StepType;

// -- Numbers -------------------------------------------------------------------------------------------------------------

static std::string Shown(float number) {
    // Rounds down to two decimals: 1.239 becomes 1.23, and -1.231 becomes -1.24.
    return ToText(std::floor(number * 100) / 100 + 0.f); // never -0
}

static void Show(const Ref<engine::InputField>& x, const Ref<engine::InputField>& y,
                 const Ref<engine::InputField>& z, Vector3 now) {
    for (const auto& [field, number] : {std::pair(x, now.x), {y, now.y}, {z, now.z}})
        if (!field->IsFocused()) // not while the user types there
            field->SetTextSilently(Shown(number));
}

// The field shows less than the thing has. If the text still equals the shown form, the exact
// value is kept: at 1.239 an untouched "1.23" gives 1.239, so editing y does not shift x.
static float Typed(const Ref<engine::InputField>& field, float now) {
    return field->Text() == Shown(now) ? now : engine::ToFloat(field->Text());
}

void AxisInput::Created() {
    // Three fields share one event, since the listener reads all three anyway. The pointers lead
    // to members of this object, so they are good for as long as it is.
    for (const auto& [fields, edited] : {std::pair(std::array{posx, posy, posz}, &posEdited),
                                         {std::array{erotx, eroty, erotz}, &erotEdited},
                                         {std::array{scalex, scaley, scalez}, &scaleEdited}})
        for (const auto& field : fields)
            field->ended.Add({this, [edited](const std::string&) { (*edited)(); }});
}

// The cur methods must read the same quantities as are shown here, scale being the local one, or
// Typed would take an untouched field for an edit.
void AxisInput::ShowAxisInfor(const Node& thing) {
    Show(posx, posy, posz, thing.Position());
    Show(erotx, eroty, erotz, thing.Angles());
    Show(scalex, scaley, scalez, thing.LocalScale());
}

Vector3 AxisInput::curpos(const Node& thing) const {
    const Vector3 now = thing.Position();
    return {Typed(posx, now.x), Typed(posy, now.y), Typed(posz, now.z)};
}
Vector3 AxisInput::curerot(const Node& thing) const {
    const Vector3 now = thing.Angles();
    return {Typed(erotx, now.x), Typed(eroty, now.y), Typed(erotz, now.z)};
}
Vector3 AxisInput::curscale(const Node& thing) const {
    const Vector3 now = thing.LocalScale();
    return {Typed(scalex, now.x), Typed(scaley, now.y), Typed(scalez, now.z)};
}

// -- Parts ---------------------------------------------------------------------------------------------------------------

void ComponentView::ShowBuildInfor(const Ref<BuildObject>& build) {
    // The rows are built anew for each thing. The list is emptied first, so it holds no destroyed
    // rows.
    for (const auto& old : std::exchange(mitems, {}))
        Destroy(&old->ThisNode());
    // This item is the pattern for the rows and stays hidden; its copies are therefore switched on
    // one by one.
    mitem->ThisNode().SetActive(false);
    for (int i = 0; build && i < int(build->Surfaces().size()); ++i) {
        auto item = mitem->ThisNode().Copy(mitem->ThisNode().Parent())->Get<componentitem>();
        item->ThisNode().SetActive(true);
        // The row keeps the index of its surface and hands it back through `chosen`, which is how
        // EditorTexture learns the part.
        item->Init(i);
        item->chosen.Add({this, [this](int part) { chosen(part); }});
        mitems.push_back(item);
    }
}

// -- The panel -----------------------------------------------------------------------------------------------------------

void ObjAttrView::Created() {
    nameinput->ended.Add({this, [this](const std::string&) { EditorName(); }});
    maxisinput->posEdited.Add({this, &ObjAttrView::EditorPos});
    maxisinput->erotEdited.Add({this, &ObjAttrView::EditorErot});
    maxisinput->scaleEdited.Add({this, &ObjAttrView::EditorScale});
    componentview->chosen.Add({this, &ObjAttrView::EditorTexture});
    // Undoes what EditorTexture did, and clears the mark so that no surface looks chosen.
    mtextureview->closed.Add({this, [this] {
                                  objview->SetActive(true);
                                  componentview->Get<engine::ToggleGroup>()->SetAllOff();
                              }});
    mcolorpick->changed.Add({this, [this](Colour colour) {
                                 // Other things have no main colour to save, so a pick changes
                                 // nothing for them.
                                 if (auto build = showbuild.As<BuildObject>())
                                     LookStep::Take({build}, [&] { build->SaveMaterial(colour); });
                             }});
}

void ObjAttrView::Enabled() {
    Watcher::On(MoxEventType::RefreshOperatingStep, {this, &ObjAttrView::RefreshAxisInfor});
}
void ObjAttrView::Disabled() {
    // Names the same object and method as in Enabled, so that the listener is taken off again
    // while the panel is hidden.
    Watcher::Off(MoxEventType::RefreshOperatingStep, {this, &ObjAttrView::RefreshAxisInfor});
}

// Until somebody gives it one, it is called as in the catalogue, not as its model.
static std::string NameOf(const Ref<HGObject>& thing) {
    auto build = thing.As<BuildObject>();
    const auto data = build ? build->mbuildata : nullptr;
    const bool isNamed = data && data->elementbuilddata && !data->elementbuilddata->name.empty();
    // The node's own name counts once a name is saved, and also where there is no catalogue entry
    // to take one from.
    return !data || !data->elementData || isNamed
               ? thing->ThisNode().Name()
               : Translated(std::string(data->elementData->element_name));
}

void ObjAttrView::OnOpen(const Ref<HGObject>& thing) {
    // A different thing starts at the top of the list; opening the same one again keeps the place.
    if (std::exchange(showbuild, thing) != thing)
        objview->Find("List")->Get<engine::ScrollView>()->SetOffset({});
    ThisNode().SetActive(true);
    // The attributes may still be hidden from choosing a surface.
    objview->SetActive(true);
    // Set silently, so that filling the field does not count as an edit.
    nameinput->SetTextSilently(NameOf(thing));
    RefreshAxisInfor();
    mmaterialinput->Init(thing);
    componentview->ShowBuildInfor(thing.As<BuildObject>());
}

void ObjAttrView::RefreshAxisInfor() {
    if (!showbuild)
        return;
    maxisinput->ShowAxisInfor(showbuild->ThisNode());
    mcolorinput->Init(showbuild);
    // A thing that was not coloured yet shows the picker's first colour.
    if (auto build = showbuild.As<BuildObject>())
        mcolorpick->SetColour(build->maincolor.value_or(ColourPicker::AtFirst));
}

// Does not raise `closed`, unlike OnClickClose, so code that closes the panel itself is not called
// back.
void ObjAttrView::Close() {
    mtextureview->CloseForm();
    ThisNode().SetActive(false);
}
void ObjAttrView::OnClickClose() {
    Close();
    closed();
}

// It is saved with the scene.
void ObjAttrView::EditorName() {
    // Comparing with NameOf matters for a thing without a name: merely leaving the field would
    // otherwise save the translated catalogue name as its own, and it would no longer follow the
    // language.
    if (!showbuild || nameinput->Text().empty() || nameinput->Text() == NameOf(showbuild))
        return;
    showbuild->ThisNode().SetName(nameinput->Text());
    auto build = showbuild.As<BuildObject>();
    // The saved name is also what tells NameOf that the thing has been named; from then on it
    // returns the node's name set above.
    if (auto saved = build && build->mbuildata ? build->mbuildata->elementbuilddata : nullptr)
        saved->name = nameinput->Text();
}
void ObjAttrView::EditorPos() {
    if (showbuild)
        Put(StepType::move, maxisinput->curpos(showbuild->ThisNode()));
}
void ObjAttrView::EditorErot() {
    if (showbuild)
        Put(StepType::rot, maxisinput->curerot(showbuild->ThisNode()));
}
void ObjAttrView::EditorScale() {
    if (!showbuild)
        return;
    const Vector3 now = maxisinput->curscale(showbuild->ThisNode());
    // The smallest axis decides: 1, 0, 1 is refused, as is any negative size, and the fields
    // return to the present values.
    if (std::min({now.x, now.y, now.z}) > 0)
        Put(StepType::sca, now);
    else
        RefreshAxisInfor(); // at size 0 nobody could see the thing, or choose it again
}

// As a step that can be undone. A field that was only left changes nothing.
void ObjAttrView::Put(StepType how, Vector3 now) {
    Node& thing = showbuild->ThisNode();
    // Must be read before the change, since it is what undoing returns to.
    const Vector3 before = how == StepType::move  ? thing.Position()
                           : how == StepType::rot ? thing.Angles()
                                                  : thing.LocalScale();
    // An exact comparison is enough, because Typed returns untouched numbers unrounded.
    if (now == before)
        return;
    if (how == StepType::move)
        thing.SetPosition(now);
    else if (how == StepType::rot)
        thing.SetAngles(now);
    else
        thing.SetLocalScale(now);
    // Goes out for every kind of thing, even where no step is recorded below.
    Watcher::Dispatch(MoxEventType::RefreshBuildTransform, Ref<Node>(&thing));
    // Steps are kept for a BuildObject alone. Moving x from 1.5 to 2 records 1.5 to go back to and
    // 2 to repeat.
    if (auto build = showbuild.As<BuildObject>()) {
        auto step = Create<DecorateStep::OperatingStepsData>(build, how);
        step->SetRevokeData(before);
        step->SetStepData(now);
        OperatingStepManager::AddSteps(step);
    }
}

void ObjAttrView::EditorTexture(int part) {
    // Hidden, not closed: the listener on mtextureview's `closed` brings it back.
    objview->SetActive(false);
    mtextureview->ShowElementBuild(showbuild.As<BuildObject>(), part);
}

void ObjAttrView::ClickColorPickBox() { FoldPart(mcolorpick->ThisNode()); }
