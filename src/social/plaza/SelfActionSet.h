// SelfActionSet: the card on which the user chooses how to stand on the plaza of friends, and what they say there.
#pragma once

#include "core/util/Latest.h"

class PersonUserInfoItem;
class SelfGirdItem;
struct CFG_Vantor_State_Sys;
struct CFG_Vantor_State_Type;
namespace engine {
class Button;
class InputField;
class Label;
class Picture;
} // namespace engine

class SelfActionSet final : public Behaviour {
    DESCRIBED(SelfActionSet)

    void CheckSelfInfo(const Ref<PersonUserInfoItem>& own);      // opens it
    void CheckAction(const Shared<CFG_Vantor_State_Sys>& state); // tries this one
    void Save();
    double SavedAt() const { return savedAt_; }

private:
    void AddKinds();
    void ShowKind(const std::string& state_type_id);

    Ref<PersonUserInfoItem> own_;
    Latest opened_{this};
    double savedAt_ = -1;
    Shared<CFG_Vantor_State_Sys> chosen_;
    std::vector<Ref<SelfGirdItem>> cells_;
    Ref<Node> Kinds, States; // the first child of each is the template of the others
    Ref<engine::InputField> ContxetCheck;
    Ref<engine::Button> thisSure;
};

// One way to stand.
class SelfGirdItem final : public Behaviour {
    DESCRIBED(SelfGirdItem)

    void Show(const Shared<CFG_Vantor_State_Sys>& state, const Ref<SelfActionSet>& card);
    void MarkChosen(const Shared<CFG_Vantor_State_Sys>& chosen);
    void OnTap();

private:
    Shared<CFG_Vantor_State_Sys> state_;
    Ref<SelfActionSet> card_;
    Ref<engine::Picture> Thing;
    Ref<engine::Label> Name;
    Ref<Node> Chosen;
};
