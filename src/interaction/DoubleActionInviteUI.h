// DoubleActionInviteUI: the card with which somebody in the room asks for a hug or the like. Who doesn't answer
// in time says no.
#pragma once

#include "interaction/DoubleAction.h"

class Ai;
namespace engine {
class Label;
class Picture;
class TimeRing;
} // namespace engine

class DoubleActionInviteUI final : public Behaviour {
    DESCRIBED(DoubleActionInviteUI)

    // The answer comes once. A new question takes the place of one that is still open, which means no to that.
    static void Show(const Callback<bool>& callback, const Ref<Ai>& ai, DoubleAction kind);
    static void TakeBack(const std::string& userId); // they don't ask any more
    static void Hide();                              // with the room

    // -- People who may not ask any more, until the next start ------------------------------------------------
    static bool NoTadayHint(const std::string& uid);
    static void SaveNotadayy(const std::string& uid);
    static void ForgetMuted();

    void OnYes() { Answer(true); }
    void OnNotToday();
    void OnNo() { Answer(false); }

private:
    void Ask(const Callback<bool>& callback, const Ref<Ai>& ai, DoubleAction kind);
    void Answer(bool isYes);

    static inline PerWorld<Ref<DoubleActionInviteUI>> Instance;
    Callback<bool> OkOrFalse;
    std::string uid;
    Ref<engine::Label> textName, question;
    Ref<engine::Picture> m_phto_texture;
    Ref<engine::TimeRing> time;
};
