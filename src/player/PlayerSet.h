// PlayerSet: what an avatar leans on and holds. Seats, instruments and other people say where its limbs should
// be, and the whole figure bends for that:
//
//   set->AddHangPoint(false, action->allNodesData, &ThisNode());
//   ...
//   set->ClearIk();
#pragma once

#include "engine/animation/BodySolver.h"
#include "engine/scene/Tween.h"
#include "proto/records/TargetBindNode.h"

class FishingBinderComponent;
class SceneElement;
class SeatComponent;
class TakeRideComponent;
class TypedComponent;

class PlayerSet final : public Behaviour {
    DESCRIBED(PlayerSet)
    using BindNodes = List<Shared<TargetBindNode>>;

    // -- Limbs ---------------------------------------------------------------------------------------------------
    // Each has its target below `parent`, where avatars of others (`isAI`) have targets of their own.
    // The component editor gets marks there, to be dragged about.
    void AddHangPoint(bool isAI, const BindNodes& nodes, const Ref<Node>& parent,
                      bool isEditor = false);
    // The targets are there already, as children with the numbers of the limbs.
    void SetLaTargetPoint(const Ref<Node>& parent, const BindNodes& nodes);
    // As the avatar is now. None for a part that it lacks.
    Shared<TargetBindNode> CreatNode(AnimatorNodeType part, const Ref<Node>& parent);
    // None if it lacks one.
    static Ref<Node> PointOf(bool isAI, const Ref<Node>& parent, AnimatorNodeType part);
    static void RemovePoint(bool isAI, const Ref<Node>& parent, AnimatorNodeType part);
    void ClearIK(AnimatorNodeType part); // lets go of one
    void ClearIk();                      // lets go of all
    void TriggerClear() { ClearIk(); }

    // -- Things in its hands, by the place where they are held ------------------------------------------------------
    // What the user held there is put away first.
    void AddHold(int key, const Ref<TypedComponent>& thing, bool isAI);
    void RemoveHold(int key);
    List<std::string> RetHoldString() const;   // their guids
    std::string GetHoldObjGuid(int key) const; // "" for an empty place
    void ClearHold();
    static void FreeHands();    // the user's, for something else; spells go on
    static void PutPropsAway(); // only their firework, rod, toy gun or wand
    void AddHnadLight(bool on); // a lamp, for shows
    Ref<Node> HandLeftRoot() const;
    Ref<Node> HandRightRoot() const;
    Ref<Node> fishGame, FishModel;          // a fishing rod, and what was caught
    Ref<FishingBinderComponent> fishingRod; // the one that they belong to
    Ref<Node> fireworkBall;

    // -- What it has begun to use -----------------------------------------------------------------------------------
    void AddIPriorityLoad(const Ref<TypedComponent>& component);
    void RemoveIPriorityLoad(const Ref<TypedComponent>& component);
    void EndUseOf(const SceneElement& thing); // put down, say
    void EndAction();                         // ends all that, and lets go
    Listeners<> actionEnds;                   // called first by EndAction
    Ref<SeatComponent> seat;                  // where it sits
    Ref<TakeRideComponent> takecomponent;     // what the user rides on

protected:
    void Created() override;
    void Destroyed() override;

private:
    void SceneQuit();
    engine::BodySolver& Solver();
    void Bind(int part, const Ref<Node>& target, const NodeStructInfo& info);
    void BindHead(const Ref<Node>& target, const NodeStructInfo& info);
    void Fade(const Ref<Object>& owner, float& weight, float to, float seconds);

    Ref<engine::BodySolver> fullBodyBipedIK;      // made with the first target
    std::map<const float*, engine::Tween> tweens; // by the weight that each raises
    Map<int, Ref<TypedComponent>> dataHoldComponent;
    List<Ref<TypedComponent>> m_myselfComExetu;
};

Ref<PlayerSet> OwnPlayerSet(); // of the user's own avatar; none before that is made
