/*
 * Edits the effects of an element and shows them on it as particles. DataSet reads the saved
 * records into entries shared with the effect library, whose changes come back through OnEffects;
 * Save writes the entries into the component data. InitPartical asks for a node, and OnPartical
 * places it and starts it after its delay. Since a node may arrive late, shown_ marks the current
 * round, and currentParticals pairs entries with the nodes that stand there.
 */
#include "editor/components/panels/BinderFXUI.h"

#include "components/framework/SceneElement.h"
#include "components/lighting/ParticalRTC.h"
#include "editor/components/DecComponentTotal.h"
#include "editor/components/RTCGizmoController.h"
#include "editor/components/libraries/FXListUI.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Particles.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(BinderFXUI, FoldingPanel,
         FIELDS(AddFx, Remarksong, LoopType, Delay, CountTrans_Text, Current, buttonFetters))

using AnimatorEditor::PersonList;

static FXListUI& Library() { return *DecComponentTotal::Instance()->fXListUI; }

std::vector<ComponentClass> BinderFXUI::Relations() const {
    return {ComponentClass::BoxExtendSave, ComponentClass::IconPositonSave};
}

void BinderFXUI::Created() {
    FoldingPanel::Created();
    AddFx->clicked.Add({this, [] { Library().List_But_Default->Click(); }});
    Remarksong->clicked.Add({this, [] { Library().List_But_real->Click(); }});
    buttonFetter.EventBut(this, buttonFetters);
    buttonFetter.callback = {this, [this](int type) { m_Componnetdata->playType = type; }};
    LoopType->changed.Add({this, [this](bool loops) {
                               m_Componnetdata->isloop = loops;
                               // Nodes take the flag when they are placed and it can only switch
                               // looping on, so fresh ones are needed to show that it is off.
                               ShowAll();
                           }});
    Delay->ended.Add({this, [this](const std::string& seconds) {
                          // Input of -2 becomes 0, so a delay is never negative.
                          current_data->times = std::max(engine::ToFloat(seconds), 0.f);
                          Save();
                      }});
}

void BinderFXUI::DataSet() {
    FlodUiBase::DataSet();
    const auto& data = *m_Componnetdata;
    effects_.Read(data.effectSubitems, [](const Saved& effect, PersonList& entry) {
        entry.info = effect.fxName;
        entry.desc = effect.fxDesc;
        entry.pathUrl = effect.fxIcon;
        entry.times = effect.fxdelayTime;
        entry.Fx_Position = effect.LocalPosition;
        entry.FX_Rotate = effect.LocalRotate;
        entry.Fx_Scale = effect.LocalScale;
    });
    // Nothing counts as touched after opening, so the ShowAll below gives no effect to the gizmo.
    current_data = nullptr;
    // A stored playType without a button picks the nearest one: 7 with three buttons gives index
    // 2.
    buttonFetter.SetCurrentBut(
        buttonFetters[std::size_t(std::clamp(data.playType, 0, int(buttonFetters.size()) - 1))]);
    LoopType->SetOnSilently(data.isloop);
    Library().AddDecType(effects_.All(), {this, &BinderFXUI::OnEffects});
    ShowAll();
    ShowState();
}

void BinderFXUI::Exit() {
    FlodUiBase::Exit();
    // Loads still under way become unwanted, and their nodes are destroyed on arrival instead of
    // showing up after the panel has closed.
    shown_.Next();
    for (const auto& [effect, node] : std::exchange(currentParticals, {}))
        DestroyNow(node); // at once, see EditMark::Remove
}

// An effect that was added or opened is loaded afresh and becomes the touched one; a removed one
// loses its node. Without an effect no single entry was touched, and the list is just saved.
void BinderFXUI::OnEffects(int, const Effect& effect, bool isRemoved) {
    if (effect) {
        Remove(effect);
        current_data = isRemoved ? nullptr : effect;
        if (!isRemoved)
            InitPartical(effect, true);
    }
    Save();
    ShowState();
}

void BinderFXUI::Save() {
    m_Componnetdata->effectSubitems = effects_.Write([](const PersonList& entry, Saved& effect) {
        // Unset on all three axes means that no node has arrived yet to take values from, so
        // neutral ones are saved: position and rotation zero, scale one.
        bool isPlaced = entry.Fx_Position != Vector3::One * PersonList::Unset;
        effect.fxName = entry.info;
        effect.fxDesc = entry.desc;
        effect.fxIcon = entry.pathUrl;
        effect.fxdelayTime = entry.times;
        effect.LocalPosition = isPlaced ? entry.Fx_Position : Vector3::Zero;
        effect.LocalRotate = isPlaced ? entry.FX_Rotate : Vector3::Zero;
        effect.LocalScale = isPlaced ? entry.Fx_Scale : Vector3::One;
    });
}

void BinderFXUI::ShowState() {
    CountTrans_Text->SetText(ToText(effects_.All()->size()));
    Current->SetActive(bool(current_data));
    if (current_data)
        Delay->SetTextSilently(ToText(current_data->times));
}

// -- At the thing ----------------------------------------------------------------------------------------------------

void BinderFXUI::ShowAll() {
    // Ends the round before, so that its late nodes are not taken for those asked for below.
    shown_.Next();
    for (const auto& [effect, node] : std::exchange(currentParticals, {}))
        Destroy(node);
    for (const Effect& effect : *effects_.All())
        InitPartical(effect, effect == current_data);
}

void BinderFXUI::Remove(const Effect& effect) {
    // The condition also destroys the node. erase_if tests each pair once, so no node is destroyed
    // twice.
    std::erase_if(currentParticals, [&](const auto& shown) {
        if (shown.first == effect)
            Destroy(shown.second);
        return shown.first == effect;
    });
}

void BinderFXUI::InitPartical(const Effect& effect, bool isChosen) {
    auto wanted = Create<Saved>();
    // The description is enough for loading; placement and delay are applied in OnPartical.
    wanted->fxDesc = effect->desc;
    auto take = [=, this, isWanted = shown_.StillWanted()](const Ref<Node>& node) {
        const auto& all = *effects_.All();
        // The effect may have been removed from the list, or the round may have ended, while its
        // node was loading. A missing resource is reported for the chosen effect alone, or
        // reopening a panel with several of them would pile up messages.
        if (!isWanted() || std::ranges::find(all, effect) == all.end())
            Destroy(node);
        else if (node)
            OnPartical(effect, node);
        else if (isChosen)
            Toast("特效资源不存在");
    };
    EffectBinderComponent::LoadParticle(wanted, &m_selement->ThisNode(), {this, take});
}

void BinderFXUI::OnPartical(const Effect& effect, const Ref<Node>& node) {
    Remove(effect); // asked for twice, it would stand there twice
    currentParticals.push_back({effect, node});
    // On its first arrival the effect takes the node's own angles and scale, at position zero, and
    // saves them. This has to happen before the entry's values are applied to the node below.
    if (effect->Fx_Position == Vector3::One * PersonList::Unset) {
        effect->Fx_Position = Vector3::Zero;
        effect->FX_Rotate = node->LocalAngles();
        effect->Fx_Scale = node->LocalScale();
        Save();
    }
    node->SetLocalPosition(effect->Fx_Position);
    node->SetLocalAngles(effect->FX_Rotate);
    node->SetLocalScale(effect->Fx_Scale);
    auto target = node->GetOrAdd<ParticalRTC>();
    // Moving the target changes the entry, and Save then carries it into the component data.
    target->Enter(effect, {this, &BinderFXUI::Save});
    node->SetActive(false);
    engine::CallLater(this, effect->times,
                      {node, [node, loops = m_Componnetdata->isloop] {
                           node->SetActive(true);
                           for (const auto& part : node->GetAllBelow<engine::Particles>()) {
                               // A part that loops by itself goes on looping when the flag is off.
                               part->loops |= loops;
                               part->Play();
                           }
                       }});
    if (effect == current_data) // another one may be chosen by now
        RTCGizmoController::GetInstance()->OnTargetObjectChanged(node);
}
