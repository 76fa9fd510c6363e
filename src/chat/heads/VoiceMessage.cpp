/*
 * Carries one bubble from its creation to its end. Add thins out the list and copies the sample to
 * its end, one of the Show methods fills it, Appear brings it in and sets the time for Dis, and
 * Dis fades it and destroys the node. The last child counts as the newest, which is the one
 * SetAside works on.
 */
#include "chat/heads/VoiceMessage.h"

#include "assets/download/DownLoadController.h"
#include "chat/messages/ChatText.h"
#include "engine/gfx/Texture.h"
#include "engine/layout/LayoutSize.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/MovingLetters.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(VoiceMessage, Behaviour, FIELDS(Tail, Talks, Name, Text, Says, Photo))

Ref<VoiceMessage> VoiceMessage::Add(const Ref<Node>& bubble, const Ref<Node>& list) {
    constexpr std::size_t Most = 2;
    auto older = list->Children();
    for (std::size_t i = 0; i < older.size(); ++i) {
        // Leaves room for the new one: of two older bubbles, the first is destroyed (2 - 0 is not
        // below 2) and the second stays without its tail and name.
        if (older.size() - i < Most)
            older[i]->Get<VoiceMessage>()->UpFun();
        else
            DestroyNow(older[i]);
    }
    auto said = bubble->CopyAs("said", list);
    said->SetActive(true);
    return said->Get<VoiceMessage>();
}

void VoiceMessage::SetAside(const Ref<Node>& list, float aside) {
    if (list->ChildCount() == 0)
        return;
    auto newest = list->Children().back()->Get<VoiceMessage>();
    constexpr float Corner = 48, Least = 4; // a single letter has a tail, too
    // A bubble 200 wide lets the tail go up to 52 from the middle. At 80 wide this is -8, and
    // Least takes over.
    const float reach = newest->ThisNode().Rectangle().Width() / 2 - Corner;
    newest->Tail->SetActive(std::abs(aside) < std::max(reach, Least));
    newest->Tail->Rectangle().SetAnchoredPosition({-aside, 0});
}

void VoiceMessage::SetText(const Ref<engine::Label>& label, const std::string& text) {
    constexpr float Widest = 376;
    label->SetText(text);
    // The text has to be set first, as the width is measured from it. Longer lines are held at
    // 376.
    label->ThisNode().GetOrAdd<engine::LayoutSize>()->SetPreferred(
        {std::min(label->PreferredWidth() + 1, Widest), -1});
}

// Never too dark to read what is in it.
void VoiceMessage::SetFill(Colour colour) {
    constexpr float Lightest = 1, Dark = 0.7f;
    float light = 0.3f * colour.r + 0.59f * colour.g + 0.11f * colour.b;
    // Mixes in just enough white to reach 0.7: a brightness of 0.4 takes a share of 0.3 / 0.6 =
    // 0.5, and 0.4 + 0.5 * 0.6 = 0.7.
    if (light < Dark)
        colour = engine::Mix(colour, Colour::White, (Dark - light) / (Lightest - light));
    Get<engine::Picture>()->SetFill(colour);
    Tail->Find("Point")->Get<engine::Picture>()->SetFill(colour);
}

void VoiceMessage::ShowMessage(const Ref<engine::Label>& name, const std::string& message,
                               bool talks, Colour colour) {
    SetFill(colour);
    Name->SetActive(name && !name->Text().empty());
    if (name) {
        SetText(Text, name->Text());
        engine::MovingLetters::Copy(name, Text);
    }
    Talks->SetActive(talks);
    SetText(Says, ChatText::Shown(message));
    // 40 bytes stay for 6 seconds, 120 or more for 10. The message as sent is counted, not the
    // text shown.
    Appear(std::min(4 + float(message.size()) / 20, 10.f)); // to read it
}
void VoiceMessage::ShowMessage_N(const std::string& message) {
    ShowMessage({}, message, false, Colour::White);
}

void VoiceMessage::ShowTexture(const std::string& address) {
    Name->SetActive(false);
    Says->ThisNode().SetActive(false);
    Photo->ThisNode().SetActive(true);
    ThisNode().SetActive(false);
    constexpr float Latest = 30; // seconds; the picture may never come
    CallLater(this, Latest, {this, &VoiceMessage::Dis});
    auto show = [this](const Ref<engine::Texture>& head) {
        // Without a picture the bubble stays hidden, but remains in the list until the call to Dis
        // set above.
        if (!head)
            return;
        Photo->SetTexture(head);
        ThisNode().SetActive(true);
        Appear(6);
    };
    DownLoadController::GetInstance()->HeadIconDown(address, {this, show});
}

void VoiceMessage::Appear(float seconds) {
    auto group = Get<engine::CanvasGroup>();
    group->SetAlpha(0);
    group->FadeTo(1, 0.16f);
    // With the pivot at the middle of the lower edge, the scaling below grows upwards from there.
    ThisNode().Rectangle().SetPivot({0.5f, 0}); // it comes out of the head
    engine::StartTween(this, 0.24f, [this](float t) {
        ThisNode().SetLocalScale(Vector3::One * engine::Mix(0.6f, 1.f, t));
    }).SetEase(engine::Ease::OutBack);
    CallLater(this, seconds, {this, &VoiceMessage::Dis});
}

void VoiceMessage::UpFun() {
    Tail->SetActive(false);
    Name->SetActive(false); // the newer bubble shows the name
}

void VoiceMessage::Dis() {
    Get<engine::CanvasGroup>()->FadeTo(0, 0.16f);
    // Waits as long as the fade takes; a shorter time would cut it off.
    CallLater(this, 0.16f, {this, [this] { Destroy(&ThisNode()); }});
}
