/*
 * Drives the middle of the component editor for one chosen thing, dataElement. Enter hides the old
 * panels and opens one for each record with a known kind; later additions take the same path: a
 * check that the kind suits the thing, then the record into ComDataTotal, then the panel. Opening
 * a panel can add related kinds, so these calls nest. Panels are hidden rather than destroyed and
 * are reused by prefab name. Exit ends the open panels, the open window and the colour picker.
 */
#include "editor/components/DecComponentTotal.h"

#include "building/BuildObject.h"
#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/IconPositonSaveData.h"
#include "components/framework/SceneElement.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/components/AddComponentScrollView.h"
#include "editor/components/DecComponentBase.h"
#include "editor/components/OperationHandleUI.h"
#include "editor/components/RTCGizmoController.h"
#include "editor/components/WindowsInterface.h"
#include "editor/components/libraries/ActionListUI.h"
#include "editor/components/libraries/FXListUI.h"
#include "editor/components/libraries/GoodsListUI.h"
#include "editor/components/libraries/NPCListUI.h"
#include "editor/components/libraries/ScreenListUI.h"
#include "editor/components/libraries/SongListUI.h"
#include "editor/components/libraries/UniversalSingleListUI.h"
#include "editor/components/panels/LightComponentUI.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/draw/Light.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/ColourPicker.h"
#include "util/ConstantUtils.h"

#include <algorithm>

DESCRIBE(DecComponentTotal, Behaviour,
         FIELDS(m_ComponentViewParent_ScrollRect, content, m_addComponentScrollView,
                m_addComponnetView_but, operationHandleUI, colorPicker, fXListUI, songListUI,
                actionListUI, goodsListUI, nPCListUI, screenListUI, universalSingleListUI))

using ObjComponentConfig::ComponentConfig, ObjComponentConfig::ComponentData;

void DecComponentTotal::Created() {
    SingleModel::Created();
    colorPicker->ThisNode().SetActive(false);
    m_addComponnetView_but->clicked.Add(
        {m_addComponentScrollView.Get(), &AddComponentScrollView::OnClick});
}

// -- The chosen thing --------------------------------------------------------------------------------------------------

void DecComponentTotal::Enter(const Ref<SceneElement>& element) {
    // Entering the same thing again keeps the scroll position, because exchange hands back the old
    // one to compare.
    if (std::exchange(dataElement, element) != element) // its list begins at the top
        m_ComponentViewParent_ScrollRect->SetOffset({});
    decComponentViewBases.clear();
    // Hiding a panel also frees it for ShowPanel to use again. Children without a
    // DecComponentBase, such as the row with the add button, stay as they are.
    for (Node* panel : m_ComponentViewParent_ScrollRect->content->Children())
        if (panel->Get<DecComponentBase>())
            panel->SetActive(false);
    // This goes straight to ShowPanel, so the record is neither checked nor fitted, and it does
    // not enter ComDataTotal.
    if (element->elementData && element->elementData->islight()) // its own light is no component
        ShowPanel({.prefab = "LightBinderComponent",
                   .componentname = "灯光",
                   .data = LightComponentUI::DataOf(element)});
    const ComponentConfig kinds;
    // A record whose key is not in the configuration gets no panel but stays in the list. The
    // callback is empty because these records are stored already.
    for (const auto& record : List(element->ComDataTotal)) // a copy, since panels may add records
        if (const auto* kind = kinds.components.Find(record->componentkey))
            AddComponent(
                {.prefab = kind->prefab, .componentname = kind->componentname, .data = record}, {});
    // Does nothing when the loop above has already found such a record, and shows no message then.
    if (element->elementData && element->elementData->Is("101"))
        AddComponent(ComponentClass::MaterialBinderSave, false);
}

void DecComponentTotal::Exit() {
    // First the handle lets go: then the panels still write down what it moved.
    RTCGizmoController::GetInstance()->OnTargetObjectChanged({});
    // The list is emptied before the panels end, so none of them is still listed while its Exit
    // runs.
    for (const auto& panel : std::exchange(decComponentViewBases, {}))
        panel->Exit();
    PopWindows({});
    colorPicker->ThisNode().SetActive(false);
}

// Takes note of a window that its caller opens, and closes the one before. The same window again
// changes nothing. The new one is stored before the old one's Exit runs, so PreviousWindows no
// longer names the window that is closing.
void DecComponentTotal::PopWindows(const Ref<WindowsInterface>& window) {
    if (window == PreviousWindows)
        return;
    auto before = std::exchange(PreviousWindows, window);
    if (before)
        before->Exit();
}

// One picker serves all panels, so the latest caller takes it over from the one before.
void DecComponentTotal::ShowPickColor(const Callback<Colour>& callback, Colour from) {
    colorPicker->changed.Clear(); // another panel may have listened
    colorPicker->changed.Add(callback);
    colorPicker->ThisNode().SetActive(true);
    colorPicker->SetColour(from);
}

// -- Its components ----------------------------------------------------------------------------------------------------

static bool Has(const SceneElement& element, const std::string& kind) {
    // The whole key must match here, while AddLoadRelationComponent accepts a part of it.
    return std::ranges::any_of(element.ComDataTotal,
                               [&](const auto& record) { return record->componentkey == kind; });
}

// Adds a kind at most once. isHnit decides whether the user is told of a duplicate: false suits
// additions that the editor makes by itself.
void DecComponentTotal::AddComponent(ComponentClass comClass, bool isHnit) {
    if (Has(*dataElement, EnumName(comClass))) {
        if (isHnit)
            Toast("已存在");
        return;
    }
    const ComponentConfig kinds; // with records of its own
    const auto* kind = kinds.components.Find(EnumName(comClass));
    if (!kind)
        return;
    // The callback holds the record itself, so it outlives the local configuration. It stores the
    // record before the panel opens; a related kind that is added from there already finds this
    // one in the list, which keeps the nesting finite.
    AddComponent(*kind, {this, [this, data = kind->data](bool isAllowed) {
                             if (isAllowed)
                                 dataElement->ComDataTotal.push_back(data);
                         }});
}

// Puts a new box around the thing, so that people use it from next to it, and a new icon above it.
static void Fit(const SceneElement& element, const Shared<ComponentData>& data) {
    // All three are in metres: the room on each side of the box, the gap between thing and icon,
    // and the greatest height of an icon.
    constexpr float near = 1, above = 0.3f, highest = 2.2f;
    const Node& thing = element.ThisNode();
    const engine::Matrix4 toThing = thing.ToWorld().Inverse();
    // Starts with an empty box at the thing's origin. Without meshes the size stays 0 and the
    // centre stays at the origin, so a new box still gets its metre on each side.
    engine::Box size = engine::Box::Around({}, {});
    // Bounds are in the space of their own part: they go to the world first and from there into
    // the space of the thing, where the records keep their positions.
    for (const auto& part : thing.GetAllBelow<engine::MeshRenderer>())
        if (auto mesh = part->GetMesh())
            size.Add(mesh->Bounds().Placed(toThing * part->ThisNode().ToWorld()));
    // At scale 2 a metre is 0.5 units. The absolute value serves mirrored things, and the floor of
    // 0.01 keeps a flat one from dividing by 0: a metre is at most 100 units.
    auto unit = [](float scale) { return 1 / std::max(std::abs(scale), 0.01f); }; // a metre there
    const Vector3 scale = thing.Scale(), centre = size.Centre(),
                  metre{unit(scale.x), unit(scale.y), unit(scale.z)};
    if (auto box = data.As<ObjComponentConfig::BoxExtendSaveData>()) {
        box->LocalPosition = centre;
        // Twice `near`, since the size grows on both sides. A mesh 2 units wide at scale 2 gives 2
        // + 0.5 * 2 = 3 units, which is 6 metres: the thing's 4 and one on either side.
        box->LocalScale = size.Size() + metre * (2 * near);
    } else if (auto icon = data.As<ObjComponentConfig::IconPositonSaveData>()) {
        // At scale 1 a top at 1.5 puts the icon at 1.8, while a top at 3 would give 3.3 and is
        // held at 2.2, so that tall things keep their icon within sight.
        icon->LocalPosition = {centre.x, std::min(size.high.y + above * metre.y, highest * metre.y),
                               centre.z};
    }
}

void DecComponentTotal::AddComponent(const componentinfor& component,
                                     const Callback<bool>& callback) {
    const auto& records = dataElement->ComDataTotal;
    // A record that is not in the list yet is new and gets its first placement. Stored ones keep
    // what the user has set. This comes before the panel, which reads the record.
    if (std::ranges::find(records, component.data) == records.end())
        Fit(*dataElement, component.data);
    // The inner function refers to `component` and `callback` of this call. That works because
    // AddComponentDataEnable answers before it returns; an answer that came later would find them
    // gone.
    AddComponentDataEnable(component.data, {this, [&](bool isAllowed) {
                                                // The caller goes first, so the record is in the
                                                // list by the time its panel opens.
                                                callback(isAllowed);
                                                if (isAllowed)
                                                    ShowPanel(component);
                                                else
                                                    Toast("元素与组件并不匹配");
                                            }});
}

void DecComponentTotal::ShowPanel(const componentinfor& component) {
    auto list = m_ComponentViewParent_ScrollRect->content;
    // A panel that is free. A lamp needs two of the same: for its own light, and for switching it.
    Ref<Node> node;
    // Enter has switched all panels off, so the ones from the last thing are found here by name. A
    // panel that is already in use is passed over.
    for (Node* panel : list->Children())
        if (panel->Name() == component.prefab && !panel->IsSwitchedOn())
            node = panel;
    if (!node) {
        node = ConstantUtils::LoadResouces<Node>(
            ComponentConfig::ComponentAssetPath + component.prefab, list);
        // Without a prefab there is no panel, but a record that was just added stays with the
        // thing.
        if (!node)
            return;
        // The search above and GoTo compare this name with the prefab's, so both depend on it.
        node->SetName(component.prefab);
        // Done once per panel, when it is loaded; a reused one skips this.
        MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(node);
    }
    node->SetActive(true);
    if (auto panel = node->Get<DecComponentBase>()) {
        // Listed before Enter, since Enter may open panels of related kinds, which then follow
        // this one.
        decComponentViewBases.push_back(panel);
        panel->Enter(dataElement, component.data, component.componentname);
    }
    // New panels are appended to the list, so the attribute groups and then the row of the add
    // button are moved behind them again.
    content->SetLastSibling();
    m_addComponnetView_but->ThisNode().Parent()->SetLastSibling();
}

// With two open panels of the same prefab, the later one in the list is meant. Without an open one
// nothing happens.
void DecComponentTotal::GoTo(const componentinfor& component) {
    Ref<Node> last;
    for (Node* panel : m_ComponentViewParent_ScrollRect->content->Children())
        if (panel->Name() == component.prefab && panel->IsSwitchedOn())
            last = panel;
    if (last)
        StartRoutine(ScrollTo(last));
}
Routine DecComponentTotal::ScrollTo(Ref<Node> panel) {
    for (int layouts = 0; layouts < 2; ++layouts) // its own, and that of the list
        co_await NextFrame();
    // The panel may have been destroyed during the two frames.
    if (panel)
        m_ComponentViewParent_ScrollRect->ScrollTo(*panel, engine::ScrollView::Bring::ToStart);
}

// Tells whether a kind suits the thing. Kinds without a case suit everything. A thing without
// catalogue data has an empty path and so fails the tests on it.
static bool MayHave(SceneElement& element, ComponentClass kind) {
    const std::string path = DecComponentTotal::DecObjectSelect(Ref(&element));
    switch (kind) {
    case ComponentClass::WearClothSave: return path == "3_7_22";
    case ComponentClass::NpcBinderSave: return path == "3_8_1";
    case ComponentClass::VideoBinderSave: // the screen
        // Looks at direct children alone, not deeper.
        return std::ranges::any_of(element.ThisNode().Children(),
                                   [](const Node* part) { return part->Name() == "pm"; });
    case ComponentClass::LightBinderSave:
        // Includes inactive nodes, so a lamp that is switched off still counts.
        return bool(element.ThisNode().GetBelow<engine::Light>(Inactive::Include));
    // Part of the path is enough here: "3_10_2" passes, whereas clothes and people need their
    // exact path.
    case ComponentClass::EffectModelAttributeSave: return path.contains("3_10");
    case ComponentClass::MaterialBinderSave:
        return element.elementData && element.elementData->Is("101");
    default: return true;
    }
}

void DecComponentTotal::AddComponentDataEnable(const Shared<ComponentData>& data,
                                               const Callback<bool>& callback) {
    // A key that names no kind is refused like one that does not suit. The callback is called
    // once, before this returns.
    auto kind = ParseEnum<ComponentClass>(data->componentkey);
    callback(kind && MayHave(*dataElement, *kind));
}

// -- Kinds of things -----------------------------------------------------------------------------------------------------

std::string DecComponentTotal::DecObjectSelect(const Ref<SceneElement>& element) {
    // Any missing link gives an empty text instead of a failure, which MayHave relies on.
    return element && element->buildsData && element->elementData
               ? element->elementData->DecObjectSelect()
               : "";
}
std::string DecComponentTotal::DecObjectSelect(const Ref<BuildObject>& buildObject) {
    auto data = buildObject ? buildObject->mbuildata : nullptr;
    return data && data->elementData ? data->elementData->DecObjectSelect() : "";
}
