// InteractionFurnitureBase: furniture that people use: they sit, lie, bathe. Its template says how:
//
//   /Use:
//     BoxCollider: {size: [2, 2, 2], isTrigger: true} # who comes in here gets the button
//     CommonInter: {interactionType: Chair, OnCompleteAnimation: sitdown}
//     /movepoint: {position: [0, 0, 0.8]} # where one walks to first, and stands up again
//     /seat: {position: [0, 0.08, 0.1]}   # the floor below one's hips; without it, one stays where one walked to
//     /uiPoint1: {position: [0, 1, 0]}    # the button
//
// It gives its thing a seat (SingPersonActionComponent), through which everybody sees who is there.
#pragma once

#include "components/furniture/InteractionBase.h"

class PlayerSet;
class SceneElement;
class SingPersonActionComponent;
namespace ObjComponentConfig {
class UniversityActionData;
}

ENUM(InteractionFurniture, Chair, Door, Bed, Tv, BathRoom, Closestool, Decorate, Swimming,
     EatAction, DrinkAction)

class InteractionFurnitureBase : public InteractionBase {
    DESCRIBED(InteractionFurnitureBase)

    virtual void AnimatorEnter(); // the user begins
    virtual void AnimatorExit();  // the user ends

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

protected:
    void Created() override;
    void FirstRun() override;
    void PerFrame() override;
    void Disabled() override;

    virtual std::string Clip() const = 0; // what one does there
    // Anybody, the user too.
    virtual void OnBegin(PlayerSet&) {}
    virtual void OnEnd() {}
    bool IsUsedBy(const Ref<PlayerSet>& avatar) const { return avatar && who_ == avatar; }

    Shared<ObjComponentConfig::UniversityActionData> action; // of the seat

private:
    Routine AwaitPlace();
    void MakeSeat(const Ref<SceneElement>& element); // the one of its thing
    void OnSeat(const Ref<PlayerSet>& avatar, bool begins);
    bool IsOwn() const; // the user is there
    void UIStatue();    // the button, as things are now
    void ShowUI(bool status, const std::string& icon);
    void OnButton(bool, const Ref<ScreenUIIconSet2>&);

    InteractionFurniture interactionType = InteractionFurniture::Chair;
    Ref<Node> PointStart;             // the child "uiPoint1"
    Text EventFunc, Parame, ClipName; // a call that the clip makes, if any
    float LenthTime = 0;              // when: a share of the clip's length
    bool uiStatus = false;            // the user is near
    bool isBusy_ = false;             // the user's hands aren't free
    Ref<SingPersonActionComponent> seat_;
    Ref<PlayerSet> who_;
    bool isUsed_ = false;
};
