/*
 * Leads a seller's talk from the introduction to the offer and on to the shop. Play picks the
 * first talk, DialogRequst fetches it or finds it in talkdatas, and OpenTalkViewUI shows it and
 * hangs the next step on the view's onClose. m_isPlay and played_ decide whether a late answer
 * still counts, and End closes a run however it went.
 */
#include "npc/people/NpcSellComponent.h"

#include "components/shopping/GeneralBuyComponent.h"
#include "npc/people/NPCSellView.h"
#include "npc/timeline/TalkView.h"

DESCRIBE(NpcSellComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(NpcSellSaveData, ComponentData,
         FIELDS(introduce_dialogue_ID, introduce_dialogue_count, prepositive_dialogue_id,
                triggerBuyUiOption))
} // namespace ObjComponentConfig

void NpcSellComponent::Play() {
    if (m_isPlay)
        return;
    m_isPlay = true;
    played_.Next();
    // With introduce_dialogue_count 2, the first two introductions raise the counter from 0 to 2,
    // and the third Play goes straight to the offer.
    if (showdialogCount >= data->introduce_dialogue_count)
        return OpenPreDialog();
    DialogRequst(data->introduce_dialogue_ID,
                 {this, [this](const Talk& talks) {
                      ++showdialogCount;
                      OpenTalkViewUI(talks, {this, [this](const std::string&) { OpenPreDialog(); }},
                                     Then::GoesOn);
                  }});
}

void NpcSellComponent::OpenPreDialog() {
    DialogRequst(data->prepositive_dialogue_id,
                 {this, [this](const Talk& talks) {
                      OpenTalkViewUI(talks, {this, &NpcSellComponent::OnOffer}, Then::Ends);
                  }});
}

void NpcSellComponent::DialogRequst(const std::string& id, const Callback<Talk>& callback) {
    if (const Talk* known = talkdatas.Get(id))
        return callback(*known);
    auto known = [=, this, isWanted = played_.StillWanted()](const Talk& talks) {
        // Kept even if this run is over, so that the next one needn't ask again.
        if (talks)
            talkdatas[id] = talks;
        if (isWanted() && m_isPlay)
            talks ? callback(talks) : End();
    };
    TalksData::Ask(id, {this, known});
}

void NpcSellComponent::OpenTalkViewUI(const Talk& talks, const Callback<std::string>& callback,
                                      Then then) {
    talkView = TalkView::Show(talks, {}, then == Then::GoesOn);
    // Without End here m_isPlay would stay set, and each later Play would return at once.
    if (!talkView)
        return End();
    talkView->onClose = callback;
    if (then == Then::Ends) // the last talk is the offer
        NPCSellView::Show(&talkView->ThisNode());
}

void NpcSellComponent::OnOffer(const std::string& end) {
    End();
    auto parts = engine::Split(end, ",");
    // An end such as "12,1" is a line's id and the chosen answer. One without an answer has no
    // comma, gives one part and opens nothing.
    if (parts.size() != 2 || engine::ParseInteger(parts[1]) != data->triggerBuyUiOption)
        return;
    if (auto goods = Get<GeneralBuyComponent>())
        goods->Play();
}

// Ends the talk, gives back what it has taken, and shows the icon again.
void NpcSellComponent::End() {
    if (talkView)
        talkView->Destroy();
    // The exchange makes a second End in the same run do nothing here.
    if (std::exchange(m_isPlay, false))
        EnterClickTriggerExit();
}

void NpcSellComponent::Stop() {
    played_.Next();
    End();
}
