#include "chat/heads/VoiceMessage.h"

#include "chat/messages/ChatText.h"
#include "engine/layout/LayoutSize.h"
#include "engine/text/PeersText.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"

DESCRIBE(VoiceMessage, Behaviour, FIELDS(Tail, Talks, Name, Text, Says))

void VoiceMessage::ShowMessage(const std::string& name, const std::string& message, bool talks) {
    constexpr float Widest = 376;
    Text->SetText(name);
    Talks->SetActive(talks);
    Says->SetText(ChatText::Shown(message));
    auto size = Says->ThisNode().GetOrAdd<engine::LayoutSize>();
    size->SetPreferred({std::min(Says->PreferredWidth() + 1, Widest), -1});

    auto group = Get<engine::CanvasGroup>();
    group->SetAlpha(0);
    group->FadeTo(1, 0.16f);
    float seconds = std::min(4 + float(message.size()) / 20, 10.f); // to read it
    CallLater(this, seconds, {this, &VoiceMessage::Dis});
}

void VoiceMessage::UpFun() {
    if (std::exchange(isup, true))
        return;
    Tail->SetActive(false);
    Name->SetActive(false); // the newer one has it
}

void VoiceMessage::Dis() {
    if (std::exchange(isGoing_, true))
        return;
    Get<engine::CanvasGroup>()->FadeTo(0, 0.16f);
    CallLater(this, 0.16f, {this, [this] { Destroy(&ThisNode()); }});
}
