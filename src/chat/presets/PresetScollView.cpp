/*
 * Fetches two lists of voices, turns them into presets and builds a toggle for each. A toggle
 * hands its preset to VoicePresetEffect, which decides what is heard and tells which toggle is on.
 * When that one has saved a voice, the lists are fetched again.
 */
#include "chat/presets/PresetScollView.h"

#include "chat/presets/PresetEffect2.h"
#include "chat/presets/VoicePresetEffect.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"

DESCRIBE(PresetScollView, Behaviour,
         FIELDS(RecommendItem, MyItem, mine, Waiting, voicePresetEffect))

void PresetScollView::Created() {
    voicePresetEffect->saved.Add({this, &PresetScollView::GetPresetList});
    GetPresetList();
}

void PresetScollView::GetPresetList() {
    presets_.Ask("room/roomKtvVoiceList", {}, Callback<Json>(this, &PresetScollView::OnPresets));
}

static PresetScollView::Presets Read(const Json& rows, bool isSystem) {
    PresetScollView::Presets presets;
    for (const Json& row : rows.Items()) {
        auto data = Json::Parse(row["voice_data"].AsText());
        auto preset = data ? engine::FromJson<PresetEffect2>(*data) : nullptr;
        // A row that can't be read is left out, and the others still show.
        if (!preset) {
            Log::Warning("a voice can't be read");
            continue;
        }
        // The row's own columns win over what the JSON says: a new voice was written with the ID
        // "-1", before it had one.
        preset->ID = row["voice_id"].AsText();
        preset->PresetName = row["voice_name"].AsText();
        preset->IsSysytem = isSystem;
        presets.push_back(preset);
    }
    return presets;
}

void PresetScollView::OnPresets(const Json& reply) {
    Waiting->SetActive(false);
    RecommendList = Read(reply["voice_sys"], true);
    MyList = Read(reply["voice_user"], false);
    // Before Click, because the toggles are marked by ID, and a voice just saved gets its ID here.
    voicePresetEffect->Recognise(reply["voice_user"]);
    Click();
}

void PresetScollView::Click() {
    Refesh(RecommendItem, RecommendList);
    Refesh(MyItem, MyList);
    mine->SetActive(!MyList.empty());
}

void PresetScollView::Refesh(const Ref<Node>& sample, const Presets& presets) {
    auto parent = sample->Parent();
    // Goes through a copy of the children, as destroying one changes the list itself. The sample
    // stays, for the next copies.
    for (Node* old : std::vector(parent->Children()))
        if (old != &*sample)
            DestroyNow(old);
    for (const auto& preset : presets) {
        auto button = sample->CopyAs(preset->ID, parent);
        button->SetActive(true);
        button->GetBelow<engine::Label>(Inactive::Include)
            ->SetText(engine::PeersText(preset->PresetName));
        auto toggle = button->Get<engine::Toggle>();
        // Silently, or marking the current voice would apply it.
        toggle->SetOnSilently(voicePresetEffect->IsCurrent(*preset));
        toggle->changed.Add({this, [=, this](bool isOn) {
                                 if (isOn)
                                     voicePresetEffect->Apply(preset);
                             }});
        // A second tap on one of everybody's voices takes a fresh copy and so drops what the
        // sliders changed.
        toggle->tappedAgain.Add({this, [=, this] { voicePresetEffect->Apply(preset); }});
    }
}
