// MaskGuideForm: leads a finger. It darkens the screen but for what is to be tapped, and says why; it hides with every tap,
// before whatever comes of that. MaskGuideController opens and hides it:
//
//   SendMessage(GameCustomEvent::OPEN_MASKGUIDE_VIEW);
//   MaskGuideForm::Instance()->SetMask({}, 300, 120, pixel.x, pixel.y, true);
//   MaskGuideForm::Instance()->SetGuildClick(MaskGuideForm::Pointer::Hand,
//                                            {this, &SceneHomeGuideMain::OnDelete});
//
// Not in use yet: SetGuildBtnMessage, SetGuildPop.
#pragma once

#include "core/module/MoxForm.h"
#include "ui/mvc/FormPages.h"

namespace engine {
class Button;
class Label;
class Picture;
class Texture;
} // namespace engine

class MaskGuideForm final : public MoxForm {
    DESCRIBED(MaskGuideForm)

    static Ref<MaskGuideForm> Instance() { return *instance; } // none before it was open once

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;

    // -- A hole. Its size is in the canvas's units, its middle a pixel of the screen ------------------------------------
    // Without SetGuildClick, what lies in it and around it answers taps as ever, unless the rest is dark.
    void SetMask(const Ref<engine::Texture>& texture, float width, float height, float x, float y,
                 bool showmask);
    void MoveMask(float width, float height, float x, float y); // what it shows may move
    enum class Pointer { Hand, None };
    void SetGuildClick(Pointer pointer, const Callback<>& action);
    void HideMask();

    // -- Words ---------------------------------------------------------------------------------------------------------
    enum class Box { Speech, Plain }; // somebody says it, or nobody
    struct Words {
        std::string message;
        Box box = Box::Speech;
        Vector2 offset = {};
        bool showmask = true;   // all else is dark
        bool clickclose = true; // a tap on them hides all
        bool maskclick = false; // so does one beside them, though nothing is dark
    };
    void SetGuildMessage(const Words& words, const Callback<>& action);
    void SetGuildBtnMessage(const std::string& message, Vector2 place, const Callback<>& action,
                            const std::string& caption = "");
    void SetGuildPop(const std::string& message, Vector2 place, float duration,
                     const Callback<>& action = {}); // rises, and is gone

    // -- For the template ----------------------------------------------------------------------------------------------
    void OnClickGuild();
    void OnClickGuildMessage();
    void OnClickGuideBtnMessage();
    void OnClickMessageCancel(); // out of the guide

protected:
    void OnAwake() override;

private:
    void ToFront();

    static inline PerWorld<Ref<MaskGuideForm>> instance;

    Callback<> guildclickaction, guildmessageaction, GuildBtnMessageaction;
    bool clickcloseguidemessage = false;
    double saidSince_ = 0;

    // From the template.
    Ref<Node> guildclick, maskimg, bgimg, around, guildbtn, guildbtn2;
    Ref<engine::Picture> holeimg;
    Ref<engine::Picture> guildmessage;
    Ref<Node> guildmessagestyle1, guildmessagestyle2, guildbtnmessage, guidepop, Next, Hand;
    Ref<engine::Label> btnmessagetext, guildmessagebtntext, guidepoptext;
};

class MaskGuideView final : public brask::uikit::BaseView {
    DESCRIBED(MaskGuideView)
    MaskGuideView()
        : BaseView(
              {.mPrefabPath = "PersonCenter/MaskGuideView", .mRootNodeLayer = UILayer::System}) {}

    void OnCreate() override;
    void OnActive() override;
    void OnDeactive() override;

protected:
    void InitUserGuideConfig() override {} // it is a guide itself

private:
    Ref<MaskGuideForm> mview;
};

class MaskGuideController final : public PageController {
    DESCRIBED(MaskGuideController)
    MaskGuideController()
        : PageController({EnumUIView::MaskGuideView, GameCustomEvent::OPEN_MASKGUIDE_VIEW,
                          GameCustomEvent::CLOSE_MASKGUIDE_VIEW, Hides}) {}
};
