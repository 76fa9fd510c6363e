/*
 * Builds an instrument's keys from the config tables and tells its opener when it goes away.
 * SetData gathers the sounds, then lays them out as a piano keyboard or as a grid of buttons; both
 * ways copy a sample node through AddKey, which gives each copy its sound by index. Destroyed
 * calls the callback from SetAct and takes the avatar out of its playing pose.
 */
#include "games/singing/instruments/YueQiView.h"

#include "components/seats/SeatComponent.h"
#include "config/tables/CfgManager.h"
#include "engine/layout/GridLayout.h"
#include "engine/ui/Rectangle.h"
#include "games/singing/instruments/UIYueQiCtr.h"
#include "games/singing/instruments/YueQi.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"

DESCRIBE(YueQiView, Behaviour,
         FIELDS(obj_item, tran_par, m_gangqing_parent, m_itemgangqin_1, m_itemgangqin_2),
         METHODS(CloseView))

constexpr int WhiteKeys = 14;
constexpr const char* Piano = "1";

void YueQiView::SetData(const std::string& id) {
    const auto& tables = CfgManager::Instance();
    auto row = tables.dic_vantor_yueqi_button.Get(id);
    if (!row)
        return;
    // An id that the music table lacks is skipped, so the sounds after it move up one place.
    for (const std::string& sound : engine::Split((*row)->button_address, ","))
        if (auto found = tables.dic_vantor_yueqi_music.Get(sound))
            sounds_.push_back(*found);
    const bool isPiano = std::string((*row)->id) == Piano;
    tran_par->SetActive(!isPiano);
    m_gangqing_parent->SetActive(isPiano);
    if (isPiano)
        return AddKeys();
    const auto arrangement = engine::Split((*row)->button_arrange, ",");
    const int columns = engine::ToInt(arrangement.front()),
              rows = engine::ToInt(arrangement.back());
    if (columns <= 0 || rows <= 0)
        return Log::Warning("buttons without an arrangement: " + id);
    // This only ever cuts: an arrangement of "5,3" keeps at most 15 sounds, and fewer sounds leave
    // places empty. The product is taken in size_t, so that two large ints don't overflow.
    sounds_.resize(std::min(sounds_.size(), std::size_t(columns) * std::size_t(rows)));
    AddButtons(columns);
}

Ref<Node> YueQiView::AddKey(const Ref<Node>& sample, std::size_t sound) {
    auto key = sample->Copy(sample->Parent());
    key->SetActive(true);
    key->Get<YueQi>()->SetData(sounds_[sound]);
    return key;
}

void YueQiView::AddButtons(int columns) {
    tran_par->Get<engine::GridLayout>()->SetColumns(columns);
    for (std::size_t i = 0; i < sounds_.size(); ++i)
        AddKey(obj_item, i);
}

// From and to in white keys with the gap beside them, so that they follow the keyboard's size.
static void Put(Node& key, float from, float to, float left, float right, float length) {
    auto& place = key.Rectangle();
    place.SetAnchors({from / WhiteKeys, 1 - length}, {to / WhiteKeys, 1});
    place.SetOffsets({left, 0}, {right, 0});
}

void YueQiView::AddKeys() {
    // Each black key covers the gap and 0.354 of the visible white key on either side. For before
    // = 1 the middle is 2, so it runs from 1.646 to 2.354 white keys; the offsets of -2.584 and
    // -1.416 move its centre back by 2, to the middle of the gap of 4.
    constexpr float gap = 4, half = 0.354f, length = 0.588f;   // of a black key, in white ones
    constexpr int before[] = {0, 1, 2, 4, 5, 7, 8, 9, 11, 12}; // the white key on its left
    // The order of the sounds matters: 0 to 13 are the white keys from left to right, and the ones
    // from 14 on are the black keys.
    for (std::size_t i = 0; i < std::min<std::size_t>(sounds_.size(), WhiteKeys); ++i)
        Put(*AddKey(m_itemgangqin_1, i), float(i), float(i + 1), 0, -gap, 1);
    for (std::size_t i = 0; i < std::size(before) && WhiteKeys + i < sounds_.size(); ++i) {
        const float middle = float(before[i] + 1);
        Put(*AddKey(m_itemgangqin_2, WhiteKeys + i), middle - half, middle + half,
            -gap * (1 - half), -gap * half, length);
    }
}

void YueQiView::CloseView() { UIYueQiCtr::GetInstance()->OnCloseView(); }

void YueQiView::Destroyed() {
    // Comes before the early return, so that the opener hears of the end even when there is no
    // avatar to reset.
    endAct();
    auto player = OwnPlayer(); // its hands may still be on the instrument
    auto isPlaying = [&](const auto& sound) { return player->curClipname == sound->action_url; };
    // The player is tested first because isPlaying reads it. An avatar whose clip belongs to none
    // of these sounds is left as it is.
    if (!player || std::ranges::none_of(sounds_, isPlaying))
        return;
    if (auto set = OwnPlayerSet(); set && set->seat)
        set->seat->Pose();
    else
        player->Stand(0.2f);
}
