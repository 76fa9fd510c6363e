/*
 * Holds the voice in use, currentUserEffect, and passes what is to be heard to PersonalChatVoice
 * after each change. Sliders made from one table write into that voice; while Param1 is on, a
 * plain one is heard and the chosen one waits. A try records for some seconds and then plays the
 * recording, and try_ drops the steps of a try that has ended. Saving sends name and JSON, then
 * `saved` has the lists fetched again, and Recognise finds the new voice among them to give it its
 * ID.
 */
#include "chat/presets/VoicePresetEffect.h"

#include "chat/presets/PresetEffect2.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Slider.h"
#include "engine/controls/TimeRing.h"
#include "engine/controls/Toggle.h"
#include "engine/scene/Tween.h"
#include "engine/sound/Microphone.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/voice/MusicPlayer.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"

#include <variant>

DESCRIBE(VoicePresetEffect, Behaviour,
         FIELDS(param, thisCanvasGroup, Trybutton, SavePredataButton, SavePresetCanvas, Param1,
                SliderImage, PrestInput),
         METHODS(OnOriginal, Try, SavePredata, PresetCancel, PresetSure))

// -- What there is to change --------------------------------------------------------------------------------------

static constexpr struct {
    // Serves both as the name of the row's node and as the text to translate.
    const char* name;
    // Points to an int or a float member, so that one table and one slider handler do for both.
    // isWhole is about the slider's steps, not the type: Pitch is a float in whole steps.
    std::variant<int PresetEffect2::*, float PresetEffect2::*> field;
    float least, most;
    bool isWhole;
} Params[] = {
    {"频段", &PresetEffect2::pindai, 0, 9, true},
    {"增益", &PresetEffect2::zengyizhi, -15, 15, true},
    {"人声强度", &PresetEffect2::rensheng_qiangdu, -20, 10, true},
    {"信号强度", &PresetEffect2::xinhao_qiangdu, -20, 10, true},
    {"混响", &PresetEffect2::hunxiang, 0, 100, true},
    {"延迟长度", &PresetEffect2::delayLength, 0, 200, true},
    {"混响持续强度", &PresetEffect2::hunxiang_chixuqiangdu, 0, 100, true},
    {"音调", &PresetEffect2::Pitch, -12, 12, true},
    {"房间大小", &PresetEffect2::roomSize, 0, 100, false},
    {"回响", &PresetEffect2::reverberance, 0, 100, false},
    {"阻尼", &PresetEffect2::damping, 0, 100, true},
    {"低音", &PresetEffect2::toneLow, 0, 100, false},
    {"高音", &PresetEffect2::toneHigh, 0, 100, false},
    {"预延迟", &PresetEffect2::preDelay, 0, 200, true},
};

void VoicePresetEffect::Created() {
    // params_ gets the order of Params, and SetParam relies on it to pair slider and field by
    // index.
    for (const auto& one : Params) {
        auto row = param->CopyAs(one.name, param->Parent());
        row->SetActive(true);
        row->FindDeep("Name")->Get<engine::Label>()->SetText(Translated(one.name));
        auto slider = row->GetBelow<engine::Slider>(Inactive::Include);
        slider->SetRange(one.least, one.most);
        slider->SetWhole(one.isWhole);
        slider->changed.Add({this, [this, field = one.field](float value) {
                                 if (!currentUserEffect)
                                     return;
                                 if (currentUserEffect->IsSysytem) // now it is the user's own
                                     MakeOwn();
                                 std::visit(
                                     [&](auto member) {
                                         auto& kept = (*currentUserEffect).*member;
                                         // The slider gives a float; the cast turns 3.0 into 3 for
                                         // an int field and leaves a float field as it is.
                                         kept = std::remove_cvref_t<decltype(kept)>(value);
                                     },
                                     field);
                                 PersonalChatVoice::Instance()->SetVoiceChangerParam(Heard());
                             }});
        params_.push_back(slider);
    }
}

// The changed voice ends with the page.
void VoicePresetEffect::Destroyed() {
    PersonalChatVoice::Instance()->SetVoiceChangerParam(Create<PresetEffect2>());
}

// Silently, since `changed` would turn one of everybody's voices into the user's own by merely
// showing it.
void VoicePresetEffect::SetParam(const PresetEffect2& preset) {
    for (std::size_t i = 0; i < params_.size(); ++i)
        std::visit([&](auto member) { params_[i]->SetValueSilently(float(preset.*member)); },
                   Params[i].field);
}

// -- Which voice --------------------------------------------------------------------------------------------------

bool VoicePresetEffect::IsCurrent(const PresetEffect2& preset) const {
    // By ID, not by object: the lists are read anew after a save, and everybody's voices are used
    // as copies.
    return currentUserEffect && currentUserEffect->ID == preset.ID && !Param1->IsOn();
}

void VoicePresetEffect::Apply(const Shared<PresetEffect2>& preset) {
    // Only an own voice can be the same object here, as everybody's are copied below. With the
    // plain voice on, even the same one has to go on, to switch that off.
    if (preset == currentUserEffect && !Param1->IsOn())
        return;
    // A copy, so that everybody's voices sound as before when they are chosen again.
    currentUserEffect = preset->IsSysytem ? Create<PresetEffect2>(*preset) : preset;
    if (Param1->IsOn())
        Param1->SetOn(false); // see OnOriginal
    else
        PersonalChatVoice::Instance()->SetVoiceChangerParam(currentUserEffect);
}

// The plain voice is a new preset with default values each time, so nothing done to it reaches the
// chosen one.
Shared<PresetEffect2> VoicePresetEffect::Heard() const {
    return Param1->IsOn() || !currentUserEffect ? Create<PresetEffect2>() : currentUserEffect;
}

// Makes sure that the sliders have a voice to write to: without a choice it is a new one with the
// ID "-1", which can be saved.
void VoicePresetEffect::EnterCheckVolume() {
    if (!currentUserEffect)
        currentUserEffect = Create<PresetEffect2>();
    SetParam(*Heard());
    SavePredataButton->SetActive(!currentUserEffect->IsSysytem);
}

// Changes the copy that Apply made, so the voice in the list stays everybody's. The ID "-1" makes
// PresetSure save it as a new one.
void VoicePresetEffect::MakeOwn() {
    currentUserEffect->IsSysytem = false;
    currentUserEffect->ID = "-1";
    SavePredataButton->SetActive(true);
}

void VoicePresetEffect::OnOriginal(bool on) {
    SetParam(*Heard());
    PersonalChatVoice::Instance()->SetVoiceChangerParam(Heard());
    auto group = thisCanvasGroup->GetOrAdd<engine::CanvasGroup>();
    // While the plain voice is on, the sliders show its values, and moving one would write into
    // the chosen voice.
    group->SetInteractable(!on);
    group->SetAlpha(on ? 0.45f : 1);
}

// -- Trying it ----------------------------------------------------------------------------------------------------

void VoicePresetEffect::SetMayTry(bool may) {
    Trybutton->SetActive(may);
    SliderImage->ThisNode().Parent()->SetActive(may);
    if (!may)
        EndTry();
}

// Who doesn't see the page doesn't know that they are recorded.
void VoicePresetEffect::Disabled() { EndTry(); }
void VoicePresetEffect::AppPaused(bool isPaused) {
    if (isPaused && engine::Microphone::IsOn()) // off while the phone asks for it
        EndTry();
}

void VoicePresetEffect::EndTry() {
    // First of all, so that an OnTried or a playback still waiting doesn't come after the end.
    try_.Next();
    auto voice = PersonalChatVoice::Instance();
    // True just while recording, and player_ is set just once playback begins, so each is stopped
    // only if it was started. Both are cleared on the way, and a second EndTry does nothing to
    // them.
    if (std::exchange(CanPlayTry, false)) {
        voice->TestStopRecord();
        SliderImage->SetValue(0);
    }
    // A song may have the player by now.
    if (std::exchange(player_, nullptr) && voice->zeGoSDKConfig->isTestRecord)
        voice->MusicStop(true);
}

// A tap during the 8 seconds is ignored; one during playback starts over. OnTried comes through
// try_, so leaving the page in the fifth second ends the recording and nothing is played.
void VoicePresetEffect::Try() {
    constexpr int TestTime = 8;
    if (CanPlayTry)
        return;
    EndTry(); // ends the last try, which may still be heard
    CanPlayTry = true;
    auto voice = PersonalChatVoice::Instance();
    voice->SetVoiceChangerParam(Heard());
    voice->TestStartRecord(TestTime);
    SliderImage->RunOutInGame(TestTime);
    CallLater(this, TestTime, try_.IfWanted(this, &VoicePresetEffect::OnTried));
}

void VoicePresetEffect::OnTried() {
    // From here on EndTry has no recording to stop, just the playback, if it has begun.
    CanPlayTry = false;
    Toast("录制结束,播放录音~~~", 1.5f);
    auto voice = PersonalChatVoice::Instance();
    voice->TestStopRecord();
    auto play = [=, this](bool isThere) {
        if (!isThere) // no microphone, or no room for the file
            return Toast("没有录到声音，请再试一次");
        player_ = &voice->zeGoSDKConfig->zegoMediaPlayer();
        voice->MusicStart({}, " ", true);
    };
    // Loading may take until after the page is left, so this step goes through try_ as well.
    voice->LoadLocalResource(try_.IfWanted(play));
}

// -- Keeping it ---------------------------------------------------------------------------------------------------

void VoicePresetEffect::AskForName(bool asks) {
    // With asks, only SavePresetCanvas is active; without, everything but it.
    for (Node* part : ThisNode().Children()) // hides the rest, which would look out behind it
        part->SetActive((part == &*SavePresetCanvas) == asks);
}
void VoicePresetEffect::SavePredata() { AskForName(true); }
void VoicePresetEffect::PresetCancel() { AskForName(false); }

void VoicePresetEffect::PresetSure() {
    if (PrestInput->Text().empty())
        return Toast("请输入预设名");
    if (!currentUserEffect)
        return;
    // A voice saved here as "A" and now named "B" is sent without an ID and becomes a second one.
    // Any other voice that has an ID is updated, and the typed name gives way to its old one.
    if (currentUserEffect == new_.first && PrestInput->Text() != currentUserEffect->PresetName)
        currentUserEffect->ID = "-1"; // with another name it is another voice
    bool isNew = currentUserEffect->ID == "-1";
    if (!isNew) // a kept voice keeps its name
        PrestInput->SetText(currentUserEffect->PresetName);
    UpdatePresetEffect(!isNew);
}

void VoicePresetEffect::UpdatePresetEffect(bool isUpdate) {
    SharedCall::Form form = {{"voice_name", PrestInput->Text()},
                             {"voice_data", engine::ToJson(currentUserEffect).Write()}};
    if (isUpdate)
        form["voice_id"] = currentUserEffect->ID;
    // Keeps the voice that was sent, since the user may have chosen another before the answer
    // comes. new_ is set before `saved`, whose listener fetches the list that Recognise compares
    // with it.
    auto done = [=, this, preset = currentUserEffect](const Json&) {
        if (!isUpdate)
            new_ = {preset, form};
        PresetCancel();
        saved();
    };
    SharedCall::Ask(PROTOCOLS::roomKtvVoiceSave, form, Callback<Json>(this, done),
                    &SharedCall::Ignore);
}

// Both name and data must equal what was sent, not what the voice is now, so it is found even if
// the sliders have moved since. As long as nothing new was saved, preset is null and the form
// isn't looked at.
void VoicePresetEffect::Recognise(const Json& own) {
    const auto& [preset, form] = new_;
    for (const Json& row : own.Items())
        if (preset && row["voice_name"].AsText() == *form.Get("voice_name") &&
            row["voice_data"].AsText() == *form.Get("voice_data")) {
            preset->ID = row["voice_id"].AsText();
            preset->PresetName = row["voice_name"].AsText();
        }
}
