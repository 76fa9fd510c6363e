/*
 * Runs a class as a chain of steps that readygameTimer and mouseRay carry along. ComeIn takes the
 * questions and moves the camera, StartQuestion shows one, RandomHand lets hands go up, a tap
 * leads to AiShowAnswer, and JudgeAnswer compares the user's verdict with the answer given. A
 * right verdict goes to the task, a wrong one straight to the next question. Reset breaks the
 * chain at any step and clears the state that the steps share.
 */
#include "games/spacewolf/tasks/SKStudentCtr.h"

#include "assets/scenebundle/ABLoaderManager.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "games/spacewolf/SKCameraCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKStudent.h"
#include "games/spacewolf/tasks/SKTeacherTask.h"
#include "util/GameTool.h"

DESCRIBE(SKStudentCtr, CSingletion<SKStudentCtr>)

using M = SKmessages;

// -- Who is there -------------------------------------------------------------------------------------------------------

void SKStudentCtr::LoadStudent(const Callback<Ref<Node>>& made) {
    const std::string name = GameTool::Random(0, 2) == 0 ? "zombie02" : "zombie_girlA";
    // Whether the model is wanted is bound to the class at the time of loading. Reset moves class_
    // on, so one that comes later is destroyed instead of joining the next class.
    auto came = [=, isWanted = class_.StillWanted()](const Ref<Object>& model) {
        auto node = model.As<Node>();
        if (isWanted())
            made(node);
        else if (node) // the class is over
            Destroy(node);
    };
    ABLoaderManager::GetInstance()->LoadLocalResource(
        "sub2", "Assets/Artist/Charactor/SpecialCloth/" + name + ".prefab", {this, came});
}

void SKStudentCtr::AddStudent(Vector3 position, Vector3 angles) {
    LoadStudent({this, [=, this](const Ref<Node>& node) {
                     // A model that couldn't be loaded just leaves the class smaller; RandomHand
                     // deals with an empty one.
                     if (!node)
                         return;
                     sKStudents.push_back(node->Add<SKStudent>());
                     sKStudents.back()->Init(position, angles);
                 }});
}

bool SKStudentCtr::IsTaughtBy(const SKTeacherTask& task) const {
    return teacherTask && teacherTask.Get() == &task;
}

void SKStudentCtr::ComeIn(const Ref<SKTeacherTask>& task) {
    cFG_Vantor_QandAs = CfgManager::Instance().GetTaskQandA(task->qanda_type);
    // GetCFG_Vantor_QandA needs at least one question to draw from, so a type without any opens no
    // class.
    if (cFG_Vantor_QandAs.empty())
        return Reset();
    teacherTask = task;
    curstudent = nullptr;
    // Numbers left over from a longer list could point past the end of this one.
    randomindexs.clear();
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    Watcher::Dispatch(M::SKshowmovehandle, false);
    SKCameraCtr::Instance()->ToFristCamera();
    Watcher::Dispatch(M::SKshowstudentstart, true);
}

void SKStudentCtr::StudentTaskCom() {
    Watcher::Dispatch(M::SKshowmovehandle, true);
    SKCameraCtr::Instance()->ToPlayer();
    Reset();
}

void SKStudentCtr::Reset() {
    class_.Next();
    readygameTimer.Close();
    mouseRay.StopRay();
    Watcher::Dispatch(M::SKshowstudentquestion, false, "");
    Watcher::Dispatch(M::SKshowanswerbtn, false);
    Watcher::Dispatch(M::SKshowanswertip, false, false);
    Watcher::Dispatch(M::SKshowstudentstart, false);
    Watcher::Dispatch(M::SKshowanswercontent, false, "", Vector3());
    for (const auto& student : std::exchange(sKStudents, {}))
        if (student)
            Destroy(&student->ThisNode());
    curstudent = nullptr;
    teacherTask = nullptr;
    curqanda = nullptr;
    cFG_Vantor_QandAs.clear();
    randomindexs.clear();
    answerindex = trueanswerindex = 0;
}

// -- A question ---------------------------------------------------------------------------------------------------------

// All of them, before one comes again.
Shared<CFG_Vantor_QandA> SKStudentCtr::GetCFG_Vantor_QandA() {
    const int count = int(cFG_Vantor_QandAs.size());
    // Numbers are taken from the back: with three questions and the order 2, 0, 1, number 1 is
    // asked first, then 0, then 2, and the next call draws a new order.
    if (randomindexs.empty())
        randomindexs = GameTool::GetRandomSequence(count, count);
    const int next = randomindexs.back();
    randomindexs.pop_back();
    return cFG_Vantor_QandAs[std::size_t(next)];
}

void SKStudentCtr::StartQuestion() {
    // After Reset there is no task and no question to draw, so a late call ends here.
    if (!teacherTask)
        return;
    curqanda = GetCFG_Vantor_QandA();
    Watcher::Dispatch(M::SKshowstudentquestion, true, curqanda->qanda_content);
    Watcher::Dispatch(M::SKmovestudentquestion);
    readygameTimer.Start(1.5f, {this, &SKStudentCtr::RandomHand});
}

void SKStudentCtr::RandomHand() {
    Log::Info("举手答题");
    const int there = int(sKStudents.size());
    if (there == 0) { // nobody could be loaded
        Log::Warning("nobody came to class");
        // Kept before StudentTaskCom, whose Reset clears teacherTask; the task is told only when
        // the class has been cleared away.
        const auto task = teacherTask;
        StudentTaskCom();
        return task ? task->NobodyCame() : void();
    }
    // A class of five gets two raised hands, a class of one gets one.
    for (int who : GameTool::GetRandomSequence(there, std::min(there, 2)))
        sKStudents[std::size_t(who)]->PushHand();
    CheckClick();
}

void SKStudentCtr::CheckClick() {
    constexpr int PageBehind = 2; // fills the screen
    mouseRay.StartRay(PageBehind, {this, &SKStudentCtr::ClickTarget});
}

void SKStudentCtr::ClickTarget(const Ref<Node>& tapped) {
    // What was hit may be a part below the student's node, so the student is looked for above it.
    // A tap on anybody whose hand isn't up leaves the ray running for the next one.
    auto student = tapped->GetAbove<SKStudent>();
    if (!student || !student->IsHand())
        return;
    Log::Info("dati");
    mouseRay.StopRay();
    curstudent = student;
    AiShowAnswer(student);
}

void SKStudentCtr::AiShowAnswer(const Ref<SKStudent>& student) {
    for (const auto& each : sKStudents) {
        // This has to come before HandOver: it reads ishand to seat the one who raised a hand but
        // wasn't chosen, and HandOver clears that flag.
        each->PlayAnswerAni(each == student);
        each->HandOver();
    }
    const auto answers = engine::Split(curqanda->qanda_answer_list, ";");
    // Both numbers count the answers from 0. With the list "A;B;C" and qanda_answer "1", B is
    // right, and the student may give any of the three.
    trueanswerindex = engine::ToInt(curqanda->qanda_answer);
    answerindex = GameTool::Random(0, int(answers.size()));
    Watcher::Dispatch(M::SKshowanswercontent, true, answers[std::size_t(answerindex)],
                      student->ThisNode().Position() + Vector3::Up * 2);
    readygameTimer.Start(1, {this, [] {
                                 Watcher::Dispatch(M::SKshowanswercontent, false, "", Vector3());
                                 Watcher::Dispatch(M::SKshowanswerbtn, true);
                             }});
}

// -- What the user makes of it --------------------------------------------------------------------------------------------

void SKStudentCtr::JudgeAnswer(bool istrue) {
    auto student = std::exchange(curstudent, nullptr);
    if (!student) // the other thumb has judged it already
        return;
    const bool isTheAnswer = answerindex == trueanswerindex;
    student->AnswerRight(isTheAnswer);
    Watcher::Dispatch(M::SKshowstudentquestion, false, "");
    // The user is right when the verdict fits the answer. If the student gave A and B was right,
    // calling it wrong is false against false and counts as right, though the student still plays
    // the losing pose.
    const bool isright = isTheAnswer == istrue;
    Log::Info(isright ? "答对了" : "打错了");
    Watcher::Dispatch(M::SKshowanswertip, true, isright);
    if (!isright)
        SKCameraCtr::Instance()->CameraShake(0.5f);
    readygameTimer.Start(1, {this, [=, this] {
                                 Watcher::Dispatch(M::SKshowanswertip, false, false);
                                 ResultRequest(isright);
                             }});
}

void SKStudentCtr::ResultRequest(bool isright) {
    // The task is still there, as Reset, which clears it, also closes the timer that leads here.
    if (isright)
        teacherTask->TaskCom(); // the server's answer brings the next question
    else
        NextQuestion();
}
