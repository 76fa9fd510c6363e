/*
 * Packs a question into a new record and sends it as a message, so callers need no controller;
 * cancelAction and neitherAction stay unset on this way.
 */
#include "hub/team/PlayMatePopPublic.h"

#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(PlayMatePopPublic, Record)

void PlayMatePopPublic::Show(const std::string& des, const std::string& confirmText,
                             const std::string& cancelText, const Callback<>& confirmAction) {
    auto question = Create<PlayMatePopPublic>();
    question->des = des;
    question->confirmText = confirmText;
    question->cancelText = cancelText;
    question->confirmAction = confirmAction;
    SendMessage(GameCustomEvent::OPEN_PlayMatePop_VIEW, question);
}
