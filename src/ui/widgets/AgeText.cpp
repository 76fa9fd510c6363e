/*
 * Writes a moment into a label as words, and once enabled starts a loop that writes it anew every
 * ten seconds. Show adds the component to the label's node if need be, so calling it again just
 * replaces the moment and the words.
 */
#include "ui/widgets/AgeText.h"

#include "config/account/MainAccountData.h"
#include "engine/ui/Label.h"
#include "util/GameTool.h"

DESCRIBE(AgeText, Behaviour)

std::string AgeText::Ago(long long since) {
    return GameTool::TimeOffsetShow(since, MainAccountData::Instance()->ServerTime());
}

void AgeText::Show(const Ref<engine::Label>& label, long long since, Words words) {
    auto text = label->ThisNode().GetOrAdd<AgeText>();
    text->since_ = since;
    text->words_ = words;
    text->Update();
}

void AgeText::Update() {
    if (since_) // unset until Show was called
        Get<engine::Label>()->SetText(*since_ > 0 ? words_(*since_) : "");
}

Routine AgeText::IEUpdate() {
    while (true) {
        Update();
        co_await RealSeconds(10);
    }
}

void AgeText::Enabled() { StartRoutine(IEUpdate()); }
