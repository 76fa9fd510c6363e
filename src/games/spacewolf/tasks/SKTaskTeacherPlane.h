// SKTaskTeacherPlane: what one sees of a class that one teaches: the question, what somebody says to it, and the two buttons
// that judge it.
#pragma once

#include "engine/scene/Tween.h"

namespace engine {
class Label;
}

class SKTaskTeacherPlane final : public Behaviour {
    DESCRIBED(SKTaskTeacherPlane)

protected:
    void Created() override;

private:
    void Listen();
    void ShowQuestion(bool show, const std::string& question);
    void MoveQuestion();
    void ShowAnswerBtn(bool show);
    void ShowAnswerTip(bool show, bool isright);
    void ShowStart(bool show);
    void ShowAnswerContent(bool show, const std::string& text, Vector3 place);
    void ClickStart();
    void ClickAnswer(bool istrue);

    // From the template.
    Ref<Node> question, answer, answertip, answerwok, answernook, clickbg, answercontentnode;
    Ref<engine::Label> question_content, answercontenttext;

    engine::Tween movetwen, answertiptween, answercontenttween;
};
