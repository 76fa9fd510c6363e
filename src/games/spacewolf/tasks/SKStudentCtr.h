// SKStudentCtr: the class that the user teaches for a task on the ship. Two know the answer, one of them is asked, and the
// user says whether that was right. It goes on until the server has counted enough of what was judged well.
#pragma once

#include "core/Singleton.h"
#include "core/util/Latest.h"
#include "games/framework/StepTimer.h"
#include "games/werewolf/staging/LRSMouseRay.h"

class SKStudent;
class SKTeacherTask;
struct CFG_Vantor_QandA;

class SKStudentCtr final : public CSingletion<SKStudentCtr> {
    DESCRIBED(SKStudentCtr)

    void AddStudent(Vector3 position, Vector3 angles);
    void ComeIn(const Ref<SKTeacherTask>& task); // the user waits in front of them
    void StartQuestion();
    void NextQuestion() { StartQuestion(); }
    void JudgeAnswer(bool istrue);
    void StudentTaskCom(); // the user may go
    void Reset();          // the class goes, and something else moves the user

    bool IsTaughtBy(const SKTeacherTask& task) const;
    bool HasClass() const { return bool(teacherTask); }

private:
    void LoadStudent(const Callback<Ref<Node>>& made);
    Shared<CFG_Vantor_QandA> GetCFG_Vantor_QandA();
    void RandomHand();
    void CheckClick();
    void ClickTarget(const Ref<Node>& tapped);
    void AiShowAnswer(const Ref<SKStudent>& student);
    void ResultRequest(bool isright);

    List<Ref<SKStudent>> sKStudents;
    List<Shared<CFG_Vantor_QandA>> cFG_Vantor_QandAs;
    std::vector<int> randomindexs; // of questions that weren't asked yet
    Shared<CFG_Vantor_QandA> curqanda;
    Ref<SKTeacherTask> teacherTask; // none: there is no class
    Ref<SKStudent> curstudent;
    int answerindex = 0, trueanswerindex = 0;
    Latest class_{this};
    StepTimer readygameTimer;
    LRSMouseRay mouseRay;
};
