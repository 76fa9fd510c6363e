/*
 * Runs two banks of pads and the list of sounds that fills one of them. While the list is folded,
 * a tap on a pad plays its sound to the room; while it is open, the tap marks the pad, and Choose
 * puts the next sound from the list there. Both banks start with the same sounds, and only the
 * custom one changes.
 */
#include "games/singing/booth/DJPads.h"

#include "engine/controls/Toggle.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "games/singing/booth/DJSound.h"
#include "util/GameTool.h"

DESCRIBE(PreviewItem, Behaviour, FIELDS(MusicName, IndexIcon), METHODS(Tap))
DESCRIBE(DJPads, Behaviour,
         FIELDS(defualtEffect_but, Fold, presetEffects, openScroll, m_PreviewScrollView,
                PreviewItemNode),
         METHODS(ShowBank, openScrollView, PresetMouseClick))

void PreviewItem::SetItemData(const Shared<DJMusicData>& sound, int pad) {
    itemData = sound;
    MusicName->SetText(sound->music_name);
    // Pad 0 shows A and pad 7 shows H.
    IndexIcon->SetText(pad < 0 ? "" : std::string(1, char('A' + pad)));
    IndexIcon->ThisNode().SetActive(pad >= 0);
}

void DJPads::Created() {
    if (auto controller = DJFuncController::Instance) // none in a picture of the page alone
        controller->soundsCame.Add({this, &DJPads::ShowPreset});
}

void DJPads::ShowPreset() {
    const auto& all = DJFuncController::Instance->dJMusicDatas;
    // The banks are filled once, so a panel that opens again keeps what the user put on the pads.
    // If no sounds have come yet, they stay empty and a later call fills them.
    if (defualeffrcts.empty())
        for (std::size_t i = 0; i < std::min(Count, all.size()); ++i) {
            defualeffrcts.push_back(all[i]);
            customEffecteffrcts.push_back(all[i]);
        }
    defualtEffect_but->SetOn(true);
    ShowBank(true);
}

void DJPads::ShowBank(const bool& isPreset) {
    isPreset_ = isPreset;
    // The preset bank can't be changed, so an open list is folded before that bank shows.
    if (isPreset && isListOpen_)
        openScrollView();
    openScroll->SetActive(!isPreset);
    ShowNames();
}

void DJPads::openScrollView() {
    isListOpen_ = !isListOpen_;
    // A pad marked earlier is forgotten whenever the list opens or folds.
    chosen_ = -1;
    Fold->SetIcon(isListOpen_ ? "down" : "up");
    m_PreviewScrollView->SetActive(isListOpen_);
    RefreshAudioEffectScrollView();
    ShowNames();
}

void DJPads::PresetMouseClick(int pad) {
    const auto& bank = isPreset_ ? defualeffrcts : customEffecteffrcts;
    // There may be fewer sounds than pads: with 5 sounds, pads 5 to 7 do nothing.
    if (pad < 0 || std::size_t(pad) >= bank.size())
        return;
    if (!isListOpen_)
        return DJSound::Play(*bank[std::size_t(pad)], DJSound::For::Room);
    chosen_ = pad;
    ShowNames();
}

void DJPads::ShowNames() {
    const auto& bank = isPreset_ ? defualeffrcts : customEffecteffrcts;
    // The loop runs over the pads, not the sounds, so that those past the end of the bank lose
    // their old names.
    for (int i = 0; i < presetEffects->ChildCount(); ++i) {
        auto pad = presetEffects->Child(i);
        const bool isThere = std::size_t(i) < bank.size();
        pad->Find("Name")->Get<engine::Label>()->SetText(
            isThere ? std::string(bank[std::size_t(i)]->music_name) : "");
        pad->Find("animator")->SetActive(i == chosen_);
    }
}

// -- The list --------------------------------------------------------------------------------------------------------

int DJPads::FindPresetIndex(const DJMusicData& sound) const {
    auto found = std::ranges::find_if(
        customEffecteffrcts, [&](const auto& one) { return one->music_url == sound.music_url; });
    return found == customEffecteffrcts.end() ? -1 : int(found - customEffecteffrcts.begin());
}

void DJPads::RefreshAudioEffectScrollView() {
    const auto& all = DJFuncController::Instance->dJMusicDatas;
    auto list = PreviewItemNode->Parent();
    // With 3 sounds, copies are added until there are 4 children. A later refresh with the same
    // number adds none, so no item gets a second listener.
    while (list->ChildCount() <= int(all.size())) { // the first one is the sample
        auto item = PreviewItemNode->Copy(list);
        item->SetActive(true);
        item->Get<PreviewItem>()->chosen.Add({this, &DJPads::Choose});
    }
    for (std::size_t i = 0; i < all.size(); ++i)
        list->Child(int(i) + 1)->Get<PreviewItem>()->SetItemData(all[i], FindPresetIndex(*all[i]));
}

void DJPads::Choose(const Shared<DJMusicData>& sound) {
    DJSound::Play(*sound, DJSound::For::User);
    // The sound has been played to the user by now, even if no pad is marked. One that is already
    // on a custom pad isn't put on another.
    if (chosen_ < 0 || FindPresetIndex(*sound) >= 0)
        return;
    customEffecteffrcts[std::size_t(chosen_)] = sound;
    ShowNames();
    // The letters change as well: the replaced sound loses its own, and the new one gets it.
    RefreshAudioEffectScrollView();
}
