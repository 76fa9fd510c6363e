/*
 * Shows the parts of a guide step over the screen: a hole to tap in, words, words with a button,
 * or a rising pop. Each setter turns its part on, keeps the action for it and brings the form to
 * the front; the template's click methods then run that action. Hiding goes by message: Hide sends
 * the close event, MaskGuideController hides the page, and MaskGuideView::OnDeactive calls
 * CloseForm. The page has to be open before a setter is of use, and SetMask comes before
 * SetGuildClick.
 */
#include "home/guide/MaskGuideForm.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(MaskGuideForm, MoxForm,
         FIELDS(guildclick, maskimg, bgimg, around, guildbtn, guildbtn2, holeimg, guildmessage,
                guildmessagestyle1, guildmessagestyle2, guildbtnmessage, guidepop, Next, Hand,
                btnmessagetext, guildmessagebtntext, guidepoptext),
         METHODS(OnClickGuild, OnClickGuildMessage, OnClickGuideBtnMessage, OnClickMessageCancel))
DESCRIBE(MaskGuideView, brask::uikit::BaseView)
DESCRIBE(MaskGuideController, PageController)

static void Hide() { SendMessage(GameCustomEvent::CLOSE_MASKGUIDE_VIEW); }

// -- Its life --------------------------------------------------------------------------------------------------------

void MaskGuideForm::OnAwake() {
    MoxForm::OnAwake();
    *instance = this;
}

// Without the base's turn of the screen, which the page below decides.
void MaskGuideForm::ShowForm(const Any&) { OpenForm(); }

// All four parts go off, so the next opening shows only what is set for it. The stored actions
// stay until a setter replaces them.
void MaskGuideForm::CloseForm() {
    HideForm();
    for (const auto& part :
         {guildclick, Ref<Node>(&guildmessage->ThisNode()), guildbtnmessage, guidepop})
        part->SetActive(false);
}

// The parent is what gets moved, as the form's own node is only ordered among the children of that
// parent.
void MaskGuideForm::ToFront() { ThisNode().Parent()->SetLastSibling(); }

// -- A hole ----------------------------------------------------------------------------------------------------------

void MaskGuideForm::SetMask(const Ref<engine::Texture>& texture, float width, float height, float x,
                            float y, bool showmask) {
    guildclick->SetActive(true);
    // Both buttons go off until SetGuildClick picks one, so calling SetMask after it would take
    // the tap away again.
    guildbtn->SetActive(false);
    guildbtn2->SetActive(false);
    bgimg->SetActive(showmask);
    around->SetActive(showmask);
    Hand->SetActive(true);
    holeimg->ThisNode().SetActive(bool(texture));
    holeimg->SetTexture(texture);
    MoveMask(width, height, x, y);
    ToFront();
}

void MaskGuideForm::MoveMask(float width, float height, float x, float y) {
    // x and y are a pixel of the screen, while the mask is placed in guildclick's own space.
    maskimg->SetLocalPosition(Vector3(engine::Canvas::ToLocal(*guildclick, {x, y})));
    maskimg->Rectangle().SetSize({width, height});
}

// Only the hole goes; words stay, and so does the page.
void MaskGuideForm::HideMask() { guildclick->SetActive(false); }

void MaskGuideForm::SetGuildClick(Pointer pointer, const Callback<>& action) {
    guildclickaction = action;
    guildclick->SetActive(true);
    // On even if SetMask left it off for a hole without darkness. The place and size stay those of
    // the last SetMask or MoveMask.
    around->SetActive(true);
    guildbtn->SetActive(pointer == Pointer::Hand);
    guildbtn2->SetActive(pointer == Pointer::None);
    Hand->SetActive(pointer == Pointer::Hand);
    ToFront();
}

void MaskGuideForm::OnClickGuild() {
    auto action = guildclickaction; // a copy: it may set the next one
    // Hidden before the action runs, since the action may open the guide again for its next step,
    // which a later Hide would close.
    Hide();
    action();
}

// -- Words -----------------------------------------------------------------------------------------------------------

// What was put near the top of a phone held sideways stays there on higher screens, and off the furniture.
static Vector2 OnHigherScreens(Vector2 offset, float height) {
    constexpr float Phone = 1080, NearTop = 200;
    // On a height of 1200, an offset of 300 becomes 420 and one of 150 stays. On 1000 the
    // difference is negative, so nothing is added.
    return {offset.x, offset.y + (offset.y > NearTop ? std::max(0.0f, height - Phone) : 0)};
}

void MaskGuideForm::SetGuildMessage(const Words& words, const Callback<>& action) {
    guildmessage->ThisNode().SetActive(true);
    // Clear rather than inactive: the words are children that must stay visible, and with
    // maskclick the unseen picture still takes taps.
    guildmessage->SetColour(words.showmask ? Colour::White : Colour::Clear);
    guildmessage->SetTakesPointer(words.showmask || words.maskclick);
    clickcloseguidemessage = words.clickclose;
    guildmessageaction = action;
    saidSince_ = Clock::SinceStart();
    auto shown = words.box == Box::Speech ? guildmessagestyle1 : guildmessagestyle2;
    for (const auto& box : {guildmessagestyle1, guildmessagestyle2})
        box->SetActive(box == shown);
    constexpr Vector2 overControls{0, -320}; // over the controls, not the new thing
    // In the dark the words have a fixed place, and words.offset isn't used.
    shown->Child(0)->Rectangle().SetAnchoredPosition(
        words.showmask
            ? overControls
            : OnHigherScreens(words.offset, guildmessage->ThisNode().Rectangle().Height()));
    ShowTranslated(shown->FindDeep("Text")->Get<engine::Label>(), words.message);
    Next->SetActive(words.clickclose); // only if a tap on the words leads on
    ToFront();
}

void MaskGuideForm::OnClickGuildMessage() {
    // A double tap isn't for words that came with its first tap.
    if (Clock::SinceStart() - saidSince_ < engine::Pointers::DoubleClickTime)
        return;
    auto action = guildmessageaction;
    // With clickclose off the words stay, and each further tap runs the action again.
    if (clickcloseguidemessage)
        Hide();
    action();
}

void MaskGuideForm::SetGuildBtnMessage(const std::string& message, Vector2 place,
                                       const Callback<>& action, const std::string& caption) {
    guildbtnmessage->SetActive(true);
    guildbtnmessage->Rectangle().SetAnchoredPosition(place);
    GuildBtnMessageaction = action;
    ShowTranslated(btnmessagetext, message);
    // Without a caption the button keeps the one it had, even from an earlier call.
    if (!caption.empty())
        ShowTranslated(guildmessagebtntext, caption);
    ToFront();
}

void MaskGuideForm::OnClickGuideBtnMessage() {
    auto action = GuildBtnMessageaction;
    Hide();
    action();
}

void MaskGuideForm::SetGuildPop(const std::string& message, Vector2 place, float duration,
                                const Callback<>& action) {
    constexpr float Top = 250;
    guidepop->SetActive(true);
    ShowTranslated(guidepoptext, message);
    ToFront();
    // The tween of an earlier pop would go on moving the same node and, at its end, hide the new
    // words.
    engine::KillTweens(guidepop);
    engine::StartTween(guidepop, duration, [pop = guidepop, place](float part) {
        // From place.y at the start to Top at the end: from 50, it is at 150 when part is 0.5.
        pop->Rectangle().SetAnchoredPosition({place.x, engine::Mix(place.y, Top, part)});
    }).OnComplete({this, [=, this] {
                       guidepop->SetActive(false);
                       // Without an action only the pop goes and the page stays open; with one,
                       // the page is hidden first.
                       if (!action)
                           return;
                       Hide();
                       action();
                   }});
}

// Leaves without running any stored action; whoever runs the guide learns of it from the event.
void MaskGuideForm::OnClickMessageCancel() {
    Hide();
    Watcher::Dispatch(MoxEventType::ClickMessageCancel);
}

// -- Its page --------------------------------------------------------------------------------------------------------

void MaskGuideView::OnCreate() {
    BaseView::OnCreate();
    // Looked up once here; OnActive then shows the same form each time the page opens.
    mview = Frame()->Get<MaskGuideForm>();
    mview->Init();
}
void MaskGuideView::OnActive() {
    BaseView::OnActive();
    mview->ShowForm();
}
void MaskGuideView::OnDeactive() {
    BaseView::OnDeactive();
    // The form may be gone by the time the page is put away.
    if (mview)
        mview->CloseForm();
}
