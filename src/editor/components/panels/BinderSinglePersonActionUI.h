// BinderSinglePersonActionUI: the places at a thing where people sit or do something else, each with a pose and what hands
// and feet hold on to. A place for two has three: of who comes first, of who joins, and of the first one from then on.
#pragma once

#include "components/animation/UniversityActionData.h"
#include "editor/components/FlodUiBase.h"
#include "proto/records/PersonList.h"

class PlayerSet;
class PTCMoveGameBase;
namespace engine {
class Button;
class Label;
class Toggle;
} // namespace engine

class BinderSinglePersonActionUI final : public FoldingPanel {
    DESCRIBED(BinderSinglePersonActionUI)
    using Action = Shared<ObjComponentConfig::UniversityActionData>;

    void DataSet() override;
    void Exit() override;

protected:
    void Created() override;
    std::vector<ComponentClass> Relations() const override;
    Shared<ObjComponentConfig::ComponentData> NewData() const override;

private:
    enum { Alone, Second, Together }; // the places for two

    // -- The places
    void ReadPlaces();
    void AddPlace();
    void RemovePlace();
    void ShowChips();
    bool IsForTwo() const;

    // -- Who is seen there
    void PlayAction(int place); // the chosen one
    Ref<PlayerSet> ShowPerson(const Action& action, bool isSecond);
    void MoveAndRotate(const Action& action, Vector3 place, Vector3 angles);
    void Clear();
    void OnAction(const Shared<AnimatorEditor::PersonList>& pose);

    // -- What they hold on to
    void ButClick(AnimatorNodeType part, bool on);
    void ClearPoints();
    void FindNodePoint(); // moves the next one
    void ShowState();

    std::vector<Action> places_;
    int place_ = 0;
    Ref<Node> preview_; // all that stands at the thing
    Ref<PlayerSet> FirstPerson, SecondPreson;
    int point_ = 0; // that was moved last

    // From the template.
    Ref<engine::Button> singAction_But, singAction_close_But, PersonPosition_But, hangPoint_But,
        clear_But, AddPlace_But;
    Ref<engine::Label> ActionName;
    Ref<Node> Place;                 // the sample of their chips
    List<Ref<engine::Toggle>> Parts; // by AnimatorNodeType, from Body on
};
