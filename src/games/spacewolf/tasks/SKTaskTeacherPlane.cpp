/*
 * Shows a class to the one who teaches it, driven by messages. ClickStart() hands over to
 * SKStudentCtr; the question is placed by ShowQuestion() and slid in by MoveQuestion(), and
 * ClickAnswer() passes the verdict on to SKStudentCtr. Each moving part has its own tween, which
 * is killed before the part is shown, hidden or moved anew.
 */
#include "games/spacewolf/tasks/SKTaskTeacherPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKStudentCtr.h"
#include "player/CameraController.h"
#include "util/ConstantUtils.h"

DESCRIBE(SKTaskTeacherPlane, Behaviour,
         FIELDS(question, answer, answertip, answerwok, answernook, clickbg, answercontentnode,
                question_content, answercontenttext),
         METHODS(ClickStart, ClickAnswer))

using M = SKmessages;

void SKTaskTeacherPlane::Created() {
    Listen();
    for (const auto& part : {question, answer, answertip, clickbg, answercontentnode})
        part->SetActive(false);
}

void SKTaskTeacherPlane::Listen() {
    Hearing hears(this);
    hears(M::SKshowstudentquestion, &SKTaskTeacherPlane::ShowQuestion);
    hears(M::SKmovestudentquestion, &SKTaskTeacherPlane::MoveQuestion);
    hears(M::SKshowanswerbtn, &SKTaskTeacherPlane::ShowAnswerBtn);
    hears(M::SKshowanswertip, &SKTaskTeacherPlane::ShowAnswerTip);
    hears(M::SKshowstudentstart, &SKTaskTeacherPlane::ShowStart);
    hears(M::SKshowanswercontent, &SKTaskTeacherPlane::ShowAnswerContent);
}

// To a place from where its template holds it.
static engine::Tween Slide(const Ref<Node>& node, Vector2 to, float seconds) {
    auto& place = node->Rectangle();
    // The start is read once, when the slide is made, so a caller has to put the node in its place
    // first. From 1400 to 300, a part of 0.5 gives 850.
    return engine::StartTween(node, seconds,
                              [&place, to, from = place.AnchoredPosition()](float part) {
                                  place.SetAnchoredPosition(engine::Mix(from, to, part));
                              });
}

// -- The question: rises from below -------------------------------------------------------------------------------------

void SKTaskTeacherPlane::ShowQuestion(bool show, const std::string& text) {
    // A slide still running would go on overwriting the position set below.
    movetwen.Kill();
    question->SetActive(show);
    if (!show)
        return;
    // With a height of 1080 it starts at 200 - 1080 = -880, and MoveQuestion() takes it from there
    // up to -214.
    question->Rectangle().SetAnchoredPosition({0, 200 - ThisNode().Rectangle().Height()});
    ShowTranslated(question_content, text);
}

void SKTaskTeacherPlane::MoveQuestion() {
    movetwen.Kill();
    movetwen = Slide(question, {0, -214}, 0.8f).SetEase(engine::Ease::InOutBack);
}

// -- The answer ---------------------------------------------------------------------------------------------------------

void SKTaskTeacherPlane::ShowAnswerContent(bool show, const std::string& text, Vector3 place) {
    answercontenttween.Kill();
    answercontentnode->SetActive(show);
    if (!show)
        return;
    // The place is a point in the world; it is turned into the parent's own coordinates once, so
    // the text doesn't follow if the speaker or the camera moves.
    answercontentnode->SetLocalPosition(Vector3(ConstantUtils::CalWorldPositionToLocalRect(
        answercontentnode->Parent(), place, CameraController::GetInstance()->GetCamera())));
    ShowTranslated(answercontenttext, text);
    // Starts at no size, so that the tween lets it grow to full size in half a second.
    answercontentnode->SetLocalScale({0, 0, 1});
    answercontenttween = engine::ScaleTo(answercontentnode, Vector3::One, 0.5f);
}

void SKTaskTeacherPlane::ShowAnswerBtn(bool show) { answer->SetActive(show); }

void SKTaskTeacherPlane::ClickAnswer(bool istrue) {
    // The buttons go before the verdict is passed on, so one answer can't be judged twice, and
    // buttons that JudgeAnswer() might bring up again aren't hidden afterwards.
    answer->SetActive(false);
    SKStudentCtr::Instance()->JudgeAnswer(istrue);
}

void SKTaskTeacherPlane::ShowAnswerTip(bool show, bool isright) {
    answertiptween.Kill();
    answertip->SetActive(show);
    if (!show)
        return;
    answerwok->SetActive(isright);
    answernook->SetActive(!isright);
    // Put back to the start each time: after an earlier tip it would still be at 300, and the
    // slide would go nowhere.
    answertip->Rectangle().SetAnchoredPosition({1400, 0});
    answertiptween = Slide(answertip, {300, 0}, 0.5f);
}

// -- The beginning ------------------------------------------------------------------------------------------------------

void SKTaskTeacherPlane::ShowStart(bool show) { clickbg->SetActive(show); }

void SKTaskTeacherPlane::ClickStart() {
    // Hidden first, so that a second click can't start the questions again.
    clickbg->SetActive(false);
    SKStudentCtr::Instance()->StartQuestion();
}
